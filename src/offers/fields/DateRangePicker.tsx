/*
 * Lets the traveller choose one day or a range in a list of months. The choice lives here as a
 * draft: each press changes it, and `finish` hands it over and closes, in that order. For a single
 * day the first press finishes. For a range, the summary shows both days and the button finishes.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { MonthList } from '@/core/ui/calendar/MonthList';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { localToday } from '@/trips/facts/tripDates';
import { formatDate } from '@/trips/words/formatDate';

import { type DateRange, markedDays, withDay } from './dateRange';
import { dateTexts } from './dateTexts';

type Props = {
  range: DateRange;
  oneWay: boolean;
  /** The first press moves the end of the range and leaves its start. */
  asksForEnd: boolean;
  /**
   * Undefined means from today on, null means no limit. The two must not be merged with `??`.
   */
  earliest?: string | null;
  startLabel: string;
  endLabel: string;
  onChange: (range: DateRange) => void;
  onClose: () => void;
};

/** The calendar in which the days are chosen. Nothing is told before the traveller is done. */
export function DateRangePicker({ range, oneWay, asksForEnd, onChange, onClose, ...props }: Props) {
  const t = useTexts(dateTexts, commonTexts);
  // Read once, so the first day that can be chosen doesn't shift while the calendar is open, even
  // past midnight.
  const [today] = useState(() => localToday());
  // A copy taken on mount: later changes of `range` don't reach it.
  const [chosen, setChosen] = useState(range);
  // True until the first press at most. After that `withDay` alone decides which end a day
  // becomes.
  const [movesEnd, setMovesEnd] = useState(asksForEnd);
  const finish = (days: DateRange) => {
    onChange(days);
    onClose();
  };
  const pick = (day: string) => {
    // The draft is skipped, as `setChosen` would take effect only after the picker has been told
    // to close.
    if (oneWay) return finish({ start: day, end: '' });
    // Without its end, the range looks to `withDay` as if only the start had been chosen. With 1
    // to 10 March and a press on the 12th, it gets the 1st, no end, and the 12th.
    setChosen(withDay(movesEnd ? { ...chosen, end: '' } : chosen, day));
    setMovesEnd(false);
  };
  // The button needs only a start, so `onChange` may get a range whose end is empty.
  return (
    <View style={styles.picker}>
      <MonthList
        opensOn={range.start}
        today={today}
        earliest={props.earliest === undefined ? today : props.earliest}
        range={markedDays(chosen)}
        onPick={pick}
      />
      {!oneWay && (
        <>
          <View style={styles.summary}>
            <Side label={props.startLabel} day={chosen.start} isNext={!chosen.start} />
            <Side
              label={props.endLabel}
              day={chosen.end}
              isNext={movesEnd || (!!chosen.start && !chosen.end)}
            />
          </View>
          <Button
            wide
            title={t('common.done')}
            disabled={!chosen.start}
            onPress={() => finish(chosen)}
          />
        </>
      )}
    </View>
  );
}

/** `isNext`: the next press in the calendar chooses this day. */
function Side({ label, day, isNext }: { label: string; day: string; isNext: boolean }) {
  // A day already chosen stays written while it is next, in the primary colour. An empty one shows
  // the prompt if it is next, otherwise a dash.
  const t = useTexts(dateTexts);
  const locale = useLocale();
  const written = formatDate(day, { weekday: 'short', year: undefined }, () => locale);
  return (
    <View style={styles.side} aria-live="polite">
      <Text size="small" color="textSecondary">
        {label}
      </Text>
      <Text weight="medium" color={isNext ? 'primary' : 'text'}>
        {written || (isNext ? t('dates.choose_day') : '–')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  picker: { flexShrink: 1, gap: space.m },
  summary: { flexDirection: 'row', gap: space.m },
  side: { flex: 1 },
});
