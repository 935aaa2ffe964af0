/*
 * Draws one day as a row that can be pressed, with its number, title and date. From the trip's
 * start and the day's index comes a calendar date, which is compared with the device's idea of
 * today. Today and tomorrow get a coloured border and a badge, and other days a plain arrow.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import type { DayItinerary } from '@/records/trip';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { clock } from '@/core/tools/clock';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { DaySummary } from '@/trips/route/DaySummary';
import { addDays, parseLocalDate, toLocalDateString } from '@/trips/store/tripDates';
import { dayNumberOf, getDateForDayIndex } from '@/trips/store/tripStructure';

import { overviewTexts } from '../overviewTexts';

type Props = {
  day: DayItinerary;
  fromDate?: string | null;
  dayBase: number;
  isOwner: boolean;
  onPress: () => void;
};

/** A day of a chapter. The traveller's own says when it is today's. */
export function ChapterDay({ day, fromDate, dayBase, isOwner, onPress }: Props) {
  const t = useTexts(overviewTexts, commonTexts);
  const { colors } = useColors();
  // Without a date neither comparison below can match, so a trip of somebody else gets no badge
  // and no border.
  const date = isOwner ? getDateForDayIndex(fromDate, day.day_index, dayBase) : null;
  const today = clock.today();
  // Compared as date strings, since two Date objects are equal only when they are the same object.
  const isToday = date === toLocalDateString(today);
  const isTomorrow = date === toLocalDateString(addDays(today, 1));
  // Takes effect for today and tomorrow only; on other days the border is transparent and no badge
  // is drawn.
  const color = isToday ? 'primary' : 'info';
  // The day's own number goes first. Else it is counted from `dayBase`, so index 3 is day 4 with
  // base 0 and day 3 with base 1.
  const number = dayNumberOf(day) ?? (day.day_index ?? 0) - dayBase + 1;
  // While a translation is pending, a notice takes the place of the name, for screen readers too.
  const title = day.translation_pending ? t('trip.section_translating') : day.name;
  const count = t('trip.day_count', { current: number });
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title ? `${count}: ${title}` : count}
      onPress={onPress}
      style={({ pressed }) => [
        styles.day,
        { borderColor: isToday || isTomorrow ? colors[color] : 'transparent' },
        pressed && { backgroundColor: colors.primaryLight },
      ]}
    >
      <DaySummary
        day={day}
        number={number}
        title={title ?? undefined}
        date={parseLocalDate(date)}
        end={
          isToday || isTomorrow ? (
            <View style={[styles.badge, { backgroundColor: colors[color] }]}>
              <Text size="caption" weight="bold" color="buttonText" style={styles.capitals}>
                {t(isToday ? 'trip.today' : 'trip.tomorrow')}
              </Text>
            </View>
          ) : (
            <Icon name="chevron-forward" size={16} color="textSecondary" />
          )
        }
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  day: {
    marginHorizontal: space.s,
    padding: space.s,
    paddingVertical: space.m,
    borderWidth: 1,
    borderRadius: radius.m,
  },
  badge: { paddingHorizontal: space.s, borderRadius: radius.round },
  capitals: { textTransform: 'uppercase' },
});
