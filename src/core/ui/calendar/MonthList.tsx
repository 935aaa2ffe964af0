/*
 * Lists months in a virtualized scroll view that opens at a given one. The months are fixed on the
 * first render, and each one's height is worked out beforehand from its number of weeks, which
 * lets the list jump to its first position without measuring. Each month gets the range only if it
 * overlaps it.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';

import { space } from '../scale';
import { Text } from '../Text';
import { type DayRange, DAY_HEIGHT } from './CalendarDay';
import { calendarWindow } from './calendarWindow';
import { monthTitle } from './calendarWords';
import { MonthDays } from './MonthDays';
import { type Month, monthGrid } from './monthGrid';
import { WeekdayNames } from './WeekdayNames';

/**
 * Used for both the title's style and the reckoned heights, which must agree or the list scrolls
 * to wrong places.
 */
const TITLE_HEIGHT = 56;

type Props = {
  /** The day whose month is shown first. */
  opensOn: string | null;
  today: string;
  earliest: string | null;
  /** What is marked. */
  range: DayRange | null;
  onPick: (day: string) => void;
};

/** The months of a year and more, one below the other. Days are "YYYY-MM-DD". */
export function MonthList({ opensOn, today, earliest, range, onPick }: Props) {
  const locale = useLocale();
  // There is no setter: later changes of `opensOn`, `today` or `earliest` don't alter which months
  // are listed.
  const [{ months, opensAt }] = useState(() =>
    calendarWindow({ today, earliest, selected: opensOn }),
  );
  // A month of five weeks takes 56 + 5 * 44 = 276. The locale matters, as the grid depends on it.
  const heights = months.map(
    (month) => TITLE_HEIGHT + monthGrid(month, locale).length * DAY_HEIGHT,
  );
  // Sums the heights before `index`, so the first month begins at 0.
  const offsetOf = (index: number) => heights.slice(0, index).reduce((sum, one) => sum + one, 0);
  return (
    <View style={styles.calendar}>
      <WeekdayNames />
      <FlatList
        data={months}
        keyExtractor={({ year, month }) => `${year}-${month}`}
        renderItem={({ item }) => (
          <ListedMonth
            month={item}
            today={today}
            earliest={earliest}
            range={range && touches(item, range) ? range : null}
            onPick={onPick}
          />
        )}
        getItemLayout={(_, index) => ({ index, length: heights[index], offset: offsetOf(index) })}
        initialScrollIndex={opensAt}
        initialNumToRender={2}
        windowSize={3}
        showsVerticalScrollIndicator={false}
      />
    </View>
  );
}

/** Months that a range passes by aren't drawn anew when it changes. */
function touches({ year, month }: Month, { from, to }: DayRange): boolean {
  // `month` counts from 0, so March is 2 and becomes "03". The padding keeps text order equal to
  // date order.
  const name = `${year}-${String(month + 1).padStart(2, '0')}`;
  // A range from 2025-03-28 to 2025-05-02 touches April too, though neither end lies in it.
  return from.slice(0, 7) <= name && name <= to.slice(0, 7);
}

type ListedMonthProps = Omit<Props, 'opensOn'> & { month: Month };

function ListedMonth({ month, ...days }: ListedMonthProps) {
  const locale = useLocale();
  return (
    <View>
      <View style={styles.title}>
        <Text weight="bold" heading maxFontSizeMultiplier={1.4}>
          {monthTitle(locale, month)}
        </Text>
      </View>
      <MonthDays month={month} {...days} />
    </View>
  );
}

const styles = StyleSheet.create({
  calendar: { flexShrink: 1 },
  title: {
    height: TITLE_HEIGHT,
    justifyContent: 'flex-end',
    paddingHorizontal: space.m,
    paddingBottom: space.s,
  },
});
