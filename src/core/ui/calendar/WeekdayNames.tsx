/*
 * Draws a row of weekday names in the locale's order. It is hidden from screen readers, and its
 * font growth is capped at 1.4.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';

import { Text } from '../Text';
import { weekdayName } from './calendarWords';
import { weekdaysOf } from './monthGrid';

/** Stands over the days of a month. Each day says its weekday itself. */
export function WeekdayNames() {
  const locale = useLocale();
  return (
    <View style={styles.week} aria-hidden>
      {weekdaysOf(locale).map((weekday) => (
        <Text
          key={weekday}
          size="caption"
          color="textSecondary"
          align="center"
          maxFontSizeMultiplier={1.4}
          style={styles.weekday}
        >
          {weekdayName(locale, weekday)}
        </Text>
      ))}
    </View>
  );
}

/**
 * Equal shares of the width, like the day cells, put each name over its column.
 */
const styles = StyleSheet.create({
  week: { flexDirection: 'row' },
  weekday: { flex: 1 },
});
