/*
 * Lays out a month as rows of weeks. Places in the grid without a day get an empty cell of equal
 * width, so that the days stay in their columns.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';

import { CalendarDay, type DayRange } from './CalendarDay';
import { type Month, monthGrid } from './monthGrid';

type Props = {
  month: Month;
  today: string;
  /** Days before it can't be chosen. */
  earliest?: string | null;
  range: DayRange | null;
  onPick: (day: string) => void;
};

/**
 * `earliest` itself can be chosen: with "2025-03-10", the 9th is disabled and the 10th is not.
 * Null or left out, no day is disabled.
 */
export function MonthDays({ month, today, earliest, range, onPick }: Props) {
  return monthGrid(month, useLocale()).map((week, i) => (
    <View key={i} style={styles.week}>
      {week.map((day, j) =>
        day ? (
          <CalendarDay
            key={day}
            day={day}
            isToday={day === today}
            range={range}
            disabled={!!earliest && day < earliest}
            onPress={onPick}
          />
        ) : (
          <View key={j} style={styles.noDay} />
        ),
      )}
    </View>
  ));
}

const styles = StyleSheet.create({ week: { flexDirection: 'row' }, noDay: { flex: 1 } });
