/*
 * Shows the name of the place for the night in a card with a badge, below a heading of its own. It
 * does not check whether there is such a place: the list of blocks does that before drawing it, so
 * any other use has to make the same check first.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TonightBadge } from '@/trips/route/RouteBadge';
import { sleepPlaceNameOf } from '@/trips/store/sleepPlace';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';

/** Where one sleeps, as the plain days of a planned trip know it. */
export function SleepPlace({ page: { day } }: { page: DayPage }) {
  const t = useTexts(dayTexts);
  return (
    <View style={styles.block}>
      <Text heading size="title" weight="bold">
        {t('trip.overnight_stay')}
      </Text>
      <Card style={styles.row}>
        <TonightBadge size={36} />
        <Text weight="medium" style={styles.name}>
          {sleepPlaceNameOf(day.location_for_sleep)}
        </Text>
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.m },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  name: { flex: 1 },
});
