import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DayItinerary, RoutePoint } from '@/records/trip';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { formatDay } from '@/trips/words/formatDay';

import { type DayFrame, DaySummary } from './DaySummary';
import { AtSeaBadge, RouteBadge } from './RouteBadge';
import { routeIcon } from './routeIcons';
import { RouteRow, RowEnd } from './RouteRow';
import { atSeaTexts } from '@/trips/words/atSeaTexts';
import { routeTexts } from './routeTexts';
import { daySleepTitle } from './stayView';
import { useWhen, WhenBadge } from './WhenBadge';

type Props = {
  point: RoutePoint;
  /** Of the day, as people count. */
  number: number;
  /** The day that the point stands for, where there is one. */
  day?: DayItinerary;
  date: string | null;
  fill: string;
  pictures: boolean;
  frame?: DayFrame;
  isEditing: boolean;
  leadsOn: boolean;
  onPress?: () => void;
  below?: ReactNode;
};

/** One point of a whole trip's way, which is mostly one day. */
export function DayRouteRow({
  point,
  number,
  day,
  date,
  fill,
  pictures,
  frame,
  isEditing,
  ...row
}: Props) {
  const t = useTexts(routeTexts, atSeaTexts, commonTexts);
  const atSea = !!point.is_at_sea;
  const when = useWhen(date, day);
  const count = formatDay(useLocale(), number);
  // Written by the backend for a route that is one long stay.
  const isWholeStay = /Day 1 to Day/.test(point.name ?? '');
  const title = isWholeStay
    ? point.name!
    : day
      ? daySleepTitle(t, day.name || count, day)
      : t('trip.day_at_location', { current: number, location: point.name });
  const end = <RowEnd isEditing={isEditing} opens={!!row.onPress} />;
  return (
    <RouteRow
      {...row}
      title={
        day?.name && !isWholeStay ? t('common.labelled', { label: count, text: title }) : title
      }
      atSea={atSea}
      badge={atSea ? <AtSeaBadge /> : <RouteBadge fill={fill} icon={routeIcon(point.icon_name)} />}
    >
      {day && !isWholeStay ? (
        <DaySummary
          day={day}
          number={number}
          date={date}
          pictures={pictures}
          frame={frame}
          end={
            <>
              {when && <WhenBadge when={when} />}
              {end}
            </>
          }
        />
      ) : (
        <View style={styles.line}>
          <Text weight="bold" numberOfLines={2} style={styles.title}>
            {title}
          </Text>
          {end}
        </View>
      )}
      {atSea ? (
        <Text size="small" color="textSecondary">
          {t('at_sea.badge')}
        </Text>
      ) : (
        !day &&
        !!point.place_name && (
          <Text size="small" color="textSecondary" numberOfLines={1}>
            {point.place_name}
          </Text>
        )
      )}
    </RouteRow>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
});
