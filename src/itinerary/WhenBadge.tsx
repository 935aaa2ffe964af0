import { StyleSheet, View } from 'react-native';

import { timeTexts } from '@/core/texts/timeTexts';
import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { DayItinerary } from '@/records/trip';
import { placesOfDay } from '@/trips/copies/tripBundle';
import { dateAfter } from '@/trips/facts/tripDates';
import { useLocalToday } from '@/trips/timing/useLocalToday';

/** Today's day and tomorrow's, by the calendar of its places. Null on any other date. */
export function useWhen(
  date: string | null,
  day: DayItinerary | undefined,
): 'today' | 'tomorrow' | null {
  const there = day && placesOfDay(day).find(({ timezone }) => timezone);
  const today = useLocalToday(there?.timezone);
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
