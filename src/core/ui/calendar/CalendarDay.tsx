/*
 * Draws one day of a month as a pressable cell. A marked range is pieced together from its cells:
 * each draws its own stretch of the band, and the two ends add a filled disc. Days are
 * "YYYY-MM-DD" strings throughout, which sort by date when compared as text.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';

import { chosenState } from '../chosenState';
import { radius } from '../scale';
import { Text } from '../Text';
import { useColors } from '../useColors';
import { dayLabel } from './calendarWords';

/**
 * Exported because the calendars reckon their heights from it.
 */
export const DAY_HEIGHT = 44;
/**
 * Band and disc share this height, which leaves (44 - 38) / 2 = 3 above and below the band.
 */
const MARK = 38;

/** Both ends belong to it. */
export interface DayRange {
  from: string;
  to: string;
}

type Props = {
  /**
   * Must be zero-padded: the number shown is cut from the ninth character on, so "2025-03-07"
   * gives "07" and then 7.
   */
  day: string;
  isToday: boolean;
  range: DayRange | null;
  disabled?: boolean;
  onPress: (day: string) => void;
};

export function CalendarDay({ day, isToday, range, disabled = false, onPress }: Props) {
  const { colors } = useColors();
  const locale = useLocale();
  // Without a range this compares with undefined and is false. When `from` equals `to`, the day is
  // start and end at once: the band shrinks to no width and only the disc is seen.
  const isStart = day === range?.from;
  const isEnd = day === range?.to;
  const isMarked = !!range && range.from <= day && day <= range.to;
  const isEdge = isStart || isEnd;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={dayLabel(locale, day)}
      {...chosenState(isMarked)}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => onPress(day)}
      style={styles.cell}
    >
      {isMarked && (
        <View
          style={[
            styles.band,
            { backgroundColor: colors.primaryLight },
            isStart && styles.fromHere,
            isEnd && styles.untilHere,
          ]}
        />
      )}
      <View style={[styles.mark, isEdge && { backgroundColor: colors.primary }]}>
        <Text
          tinted={isMarked}
          weight={isEdge || isToday ? 'bold' : 'regular'}
          color={isEdge ? 'buttonText' : isToday ? 'primary' : disabled ? 'textMuted' : 'text'}
          align="center"
        >
          {Number(day.slice(8))}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cell: { flex: 1, height: DAY_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  band: {
    position: 'absolute',
    start: 0,
    end: 0,
    top: (DAY_HEIGHT - MARK) / 2,
    height: MARK,
  },
  fromHere: { start: '50%' },
  untilHere: { end: '50%' },
  mark: { width: MARK, height: MARK, borderRadius: radius.round, justifyContent: 'center' },
});
