/*
 * Shows a single month with arrows and a swipe gesture to turn it. The month in view is the only
 * state here; the range and the picked day belong to the caller. Arrows and swipe both go through
 * `turn`, which steps from the latest month.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { scheduleOnRN } from 'react-native-worklets';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';

import { IconButton } from '../IconButton';
import { readingDx } from '../readingOrder';
import { space } from '../scale';
import { Text } from '../Text';
import { type DayRange, DAY_HEIGHT } from './CalendarDay';
import { monthTitle } from './calendarWords';
import { MonthDays } from './MonthDays';
import { monthOf, movedBy } from './monthGrid';
import { WeekdayNames } from './WeekdayNames';

/**
 * A swipe has to go further than this; one of exactly 40 turns nothing.
 */
const SWIPE = 40;

type Props = {
  /** The day whose month is shown first. Another one needs another `key`. */
  opensOn: string;
  today: string;
  /** What is marked. */
  range: DayRange | null;
  onPick: (day: string) => void;
};

/** One month at a time, turned by its arrows or a swipe. Days are "YYYY-MM-DD". */
export function MonthCalendar({ opensOn, today, range, onPick }: Props) {
  const locale = useLocale();
  const t = useTexts(commonTexts);
  // Read on the first render only, so a later `opensOn` doesn't move a calendar that is already
  // open.
  const [month, setMonth] = useState(() => monthOf(opensOn));
  // The updater form lets quick presses add up, as each one starts from the month the last one
  // set.
  const turn = (months: number) => setMonth((shown) => movedBy(shown, months));
  // The sign is taken in reading direction: a negative distance goes to the next month, a positive
  // one to the previous.
  const turnBySwipe = (dx: number) => turn(readingDx(dx) < 0 ? 1 : -1);
  // The pan starts after 16 sideways but gives up after 12 up or down, which leaves vertical
  // scrolling to the page around it.
  const swipe = Gesture.Pan()
    .activeOffsetX([-16, 16])
    .failOffsetY([-12, 12])
    .onEnd(({ translationX }) => {
      // Gesture callbacks may run on the UI thread, while React state has to be set on the JS
      // thread.
      if (Math.abs(translationX) > SWIPE) scheduleOnRN(turnBySwipe, translationX);
    });
  return (
    <GestureDetector gesture={swipe}>
      <View>
        <View style={styles.header}>
          <IconButton icon="chevron-back" label={t('common.previous')} onPress={() => turn(-1)} />
          <Text weight="bold" align="center" heading aria-live="polite" style={styles.title}>
            {monthTitle(locale, month)}
          </Text>
          <IconButton icon="chevron-forward" label={t('common.next')} onPress={() => turn(1)} />
        </View>
        <WeekdayNames />
        {/* Every month takes the room of six weeks, so that nothing below it jumps. */}
        <View style={{ height: 6 * DAY_HEIGHT }}>
          <MonthDays month={month} today={today} range={range} onPick={onPick} />
        </View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', marginBottom: space.xs },
  title: { flex: 1 },
});
