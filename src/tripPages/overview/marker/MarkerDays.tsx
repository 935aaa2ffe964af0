import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { DayItinerary } from '@/records/trip';
import type { SeaDayFound } from '@/trips/facts/markerStops';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';
import { formatDay } from '@/trips/words/formatDay';

import type { Overview } from '../overview.types';
import { DayHere } from './DayHere';
import { markerTexts } from './markerTexts';

interface Props {
  page: Overview;
  /** At least one. */
  days: DayItinerary[];
  placeName?: string | null;
  seaDay: SeaDayFound | null;
  onOpenDay: Overview['openDay'];
}

/** The days that pass a place, to choose from where there are several, and the stops of one. */
export function MarkerDays({ page, days, placeName, seaDay, onOpenDay }: Props) {
  const t = useTexts(markerTexts);
  const locale = useLocale();
  const [picked, pick] = useState<DayItinerary | null>(null);
  const day = days.length === 1 ? days[0] : picked;
  const numberOf = (one: DayItinerary) => dayNumberOf(one, allDaysOf(page.trip)) ?? 1;

  if (day)
    return (
      <View>
        {days.length > 1 && (
          <View style={styles.back}>
            <Button
              kind="quiet"
              small
              icon="chevron-back"
              title={t('marker_stop_sheet.back_to_days', { count: days.length })}
              onPress={() => pick(null)}
            />
          </View>
        )}
        <DayHere
          key={day.id}
          page={page}
          day={day}
          number={numberOf(day)}
          ports={seaDay && (seaDay.dayId ?? day.id) === day.id ? seaDay : null}
          onOpenDay={onOpenDay}
        />
      </View>
    );
  return (
    <View style={styles.choice}>
      <View style={styles.words}>
        {!!placeName && (
          <Text heading size="title" weight="bold" numberOfLines={2}>
            {placeName}
          </Text>
        )}
        <Text size="small" color="textSecondary">
          {t('marker_stop_sheet.pick_day', { count: days.length })}
        </Text>
      </View>
      <RowGroup>
        {days.map((one) => (
          <Row
            key={one.id}
            title={formatDay(locale, numberOf(one))}
            text={one.name ?? undefined}
            opens
            onPress={() => pick(one)}
          />
        ))}
      </RowGroup>
    </View>
  );
}

const styles = StyleSheet.create({
  back: { alignSelf: 'flex-start' },
  choice: { gap: space.l, paddingBottom: space.s },
  words: { gap: space.xs },
});
