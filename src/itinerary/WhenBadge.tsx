/*
 * Tells whether a date is today or tomorrow where the day takes place, and draws the badge for it.
 * `useWhen` may give null, which `WhenBadge` doesn't accept, so the caller leaves the badge out
 * then.
 */
import { StyleSheet, View } from 'react-native';

import { timeTexts } from '@/core/texts/timeTexts';
import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary } from '@/records/trip';
import { placesOfDay } from '@/trips/copies/tripBundle';
import { dateAfter } from '@/trips/facts/tripDates';
import { tripClock } from '@/trips/timing/tripClock';

/**
 * Today's day and tomorrow's, by the calendar of its places. Null on any other date. On a day that
 * leads to another time zone, one is where the phone shows the time.
 */
export function useWhen(
  date: string | null,
  day: DayItinerary | undefined,
): 'today' | 'tomorrow' | null {
  // Places without a time zone are dropped, and each zone is asked once. The zone whose minutes
  // match the phone's wins, then the first zone, then the phone itself. With the phone at 23:30 on
  // the 4th and the only zone at 08:30 on the 5th, today is the 5th.
  const today = useNow(() => {
    const phone = tripClock(clock.today());
    const zones = day ? placesOfDay(day).flatMap(({ timezone }) => timezone || []) : [];
    const there = [...new Set(zones)].map((zone) => tripClock(clock.today(), zone));
    return (there.find(({ minutes }) => minutes === phone.minutes) ?? there[0] ?? phone).date;
  });
  // Stands after `useNow` because hooks must run on every render, with a date or without.
  if (!date) return null;
  return date === today ? 'today' : date === dateAfter(today, 1) ? 'tomorrow' : null;
}

export function WhenBadge({ when }: { when: 'today' | 'tomorrow' }) {
  const t = useTexts(timeTexts);
  const { colors } = useColors();
  return (
    <View
      style={[styles.badge, { backgroundColor: colors[when === 'today' ? 'primary' : 'info'] }]}
    >
      <Text size="caption" weight="bold" color="buttonText" style={styles.text}>
        {t(`time.${when}`)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { paddingHorizontal: space.s, borderRadius: radius.round },
  text: { textTransform: 'uppercase' },
});
