/*
 * Draws one row of a trip's route. From the point and its day it works out the badge, the title
 * and a second line, and hands them to RouteRow together with a list of facts in words. The body
 * is a DaySummary where there is a day, and a plain title line where there is none or where the
 * point is one whole stay.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DayItinerary, RoutePoint } from '@/records/trip';
import { commonTexts } from '@/core/texts/commonTexts';
import { timeTexts } from '@/core/texts/timeTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { formatDay } from '@/trips/words/formatDay';

import { dayDate, type DayFrame, DaySummary } from './DaySummary';
import { AtSeaBadge, RouteBadge } from './RouteBadge';
import { routeIcon } from './routeIcons';
import { RouteRow, RowEnd } from './RouteRow';
import { atSeaTexts } from '@/trips/words/atSeaTexts';
import { getPinIcon } from '@/trips/words/pinIcons';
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
  /** Of a place of the traveller's own: which stop it is near to. */
  near: string | null;
  fill: string;
  pictures: boolean;
  frame?: DayFrame;
  leadsOn: boolean;
  onPress: () => void;
  below?: ReactNode;
};

/** One point of a whole trip's way, which is mostly one day. */
export function DayRouteRow({
  point,
  number,
  day,
  date,
  near,
  fill,
  pictures,
  frame,
  ...row
}: Props) {
  const t = useTexts(routeTexts, atSeaTexts, commonTexts, timeTexts);
  const locale = useLocale();
  const isPinned = point.stop_kind === 'custom';
  // A place of the traveller's own goes before the sea: a custom point that is also marked as at
  // sea keeps its pin and its own name.
  const atSea = !!point.is_at_sea && !isPinned;
  // Goes into the facts for both kinds of body, but is drawn as a badge only beside a DaySummary.
  const when = useWhen(date, day);
  // Put before the title for RouteRow only if the day has a name, as in "Day 1: Old town". For a
  // day without one it already serves as the name below, and would be said twice.
  const count = formatDay(locale, number);
  // Written by the backend for a route that is one long stay.
  const isWholeStay = /Day 1 to Day/.test(point.name ?? '');
  // A whole stay keeps the name it came with, even if there is a day; the pattern can only have
  // matched a name that is there. Otherwise the day gives the title, and without a day the number
  // and the name of the point do.
  const title = isWholeStay
    ? point.name!
    : day
      ? daySleepTitle(t, day.name || count, day)
      : t('trip.day_at_location', { current: number, location: point.name });
  const end = <RowEnd />;
  const badge = () => {
    if (atSea) return <AtSeaBadge />;
    if (!isPinned) return <RouteBadge fill={fill} icon={routeIcon(point.icon_name)} />;
    return <RouteBadge fill={fill} emoji={getPinIcon(point.icon_key).emoji} />;
  };
  // For an own place either part may be missing, and the dot stands only between two. An ordinary
  // point adds its place name only without a day, since DaySummary draws what belongs to the day.
  // When nothing comes back, the second line is left out.
  const subtitle = () => {
    if (atSea) return t('at_sea.badge');
    if (isPinned) return [point.name, near].filter(Boolean).join(' · ');
    return day ? null : point.place_name;
  };
  const line = subtitle();
  return (
    <RouteRow
      {...row}
      title={
        day?.name && !isWholeStay ? t('common.labelled', { label: count, text: title }) : title
      }
      facts={[
        dayDate(locale, date),
        when && t(`time.${when}`),
        isPinned && t('pinned_place_rows.pinned_place_a11y'),
        line,
      ]}
      atSea={atSea}
      badge={badge()}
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
      {!!line && (
        <Text size="small" color="textSecondary" numberOfLines={isPinned ? 2 : 1}>
          {line}
        </Text>
      )}
    </RouteRow>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
});
