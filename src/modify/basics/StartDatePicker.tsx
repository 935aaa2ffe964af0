/*
 * Lets the traveller pick a first day in a month calendar and works out the last day from the
 * trip's length. Just the first day is state; the end, the range drawn and the button's state
 * follow from it on each render. A press on the button hands both dates to `onSave` through
 * `useSaving`, or simply closes if the day is the one the trip already has.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { MonthCalendar } from '@/core/ui/calendar/MonthCalendar';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Icon } from '@/core/ui/Icon';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { plannedMonthOpenDate } from './replan';
import { formatDate } from '@/trips/words/formatDate';
import { calculateEndDate, localToday } from '@/trips/facts/tripDates';

import { basicsTexts } from './basicsTexts';
import { useSaving } from './useSaving';

/**
 * Both are date strings, and `to` is always worked out from `from` and the length, not picked.
 */
export interface ChosenDates {
  from: string;
  to: string;
}

/**
 * `plannedMonth` matters only without a `fromDate`, to choose the month the calendar opens on. A
 * rejected `onSave` shows as a notice above the button, so callers should let failures through.
 */
type Props = {
  fromDate: string | null | undefined;
  noOfDays: number | null | undefined;
  plannedMonth: number | null;
  onSave: (dates: ChosenDates) => Promise<void>;
  onClose: () => void;
};

/** Picks the first day of a trip; its length stays. */
export function StartDatePicker({ fromDate, noOfDays, plannedMonth, onSave, onClose }: Props) {
  const t = useTexts(basicsTexts, commonTexts);
  const locale = useLocale();
  const { colors } = useColors();
  // Cuts a time off the date, so that "2030-05-01T00:00:00" becomes "2030-05-01" and can be
  // compared with a picked day. A missing or empty date becomes null.
  const current = fromDate?.slice(0, 10) || null;
  // Starts on the trip's own day, and later changes of `fromDate` don't move it. While it equals
  // `current`, the button closes without a request.
  const [from, setFrom] = useState(current);
  const { saving, failure, save } = useSaving();

  // A missing length or 0 counts as one day, and `Math.max` lifts a negative one to 1 as well, so
  // the end is never reckoned from less than a day.
  const days = Math.max(1, noOfDays || 1);
  const to = calculateEndDate(from, days);
  // Stays null until there are both a start and an end. Until then the button is disabled and the
  // summary asks for a date.
  const chosen = from && to ? { from, to } : null;
  const length = t('common.days_count', { count: days });
  // The locale is passed as a function, so that the dates follow the language of the rest of the
  // sheet.
  const write = (date: string) => formatDate(date, { weekday: 'short' }, () => locale);
  return (
    <View style={styles.sheet}>
      {/* On a small phone the month scrolls, and the button stays in sight. */}
      <ScrollView style={styles.scroll} contentContainerStyle={styles.month}>
        <Text size="small" color="textSecondary">
          {to ? t('my_trips.dates_sheet_ends', { days: length, date: write(to) }) : length}
        </Text>
        <MonthCalendar
          opensOn={current ?? plannedMonthOpenDate(plannedMonth)}
          today={localToday()}
          range={chosen}
          onPick={setFrom}
        />
        <View style={[styles.summary, { backgroundColor: colors.backgroundTertiary }]}>
          {chosen && <Icon name="calendar" size={20} color="primary" />}
          <View style={styles.words}>
            <Text weight="medium">
              {chosen
                ? joinInReadingOrder([write(chosen.from), write(chosen.to)])
                : t('my_trips.dates_sheet_prompt')}
            </Text>
            <Text tinted size="small" color="textSecondary">
              {t('my_trips.dates_sheet_note')}
            </Text>
            {current && (
              <Text tinted size="small" color="textSecondary">
                {t('my_trips.dates_sheet_bookings')}
              </Text>
            )}
          </View>
        </View>
      </ScrollView>
      {failure && <ErrorNotice text={failure} />}
      <Button
        wide
        title={t('my_trips.save_dates')}
        disabled={!chosen}
        busy={saving}
        onPress={() => (from === current ? onClose() : chosen && save(() => onSave(chosen)))}
      />
    </View>
  );
}

/**
 * The sheet and the scroll view may both shrink, and the button is outside the scroll view. That
 * is what keeps it visible when height is short.
 */
const styles = StyleSheet.create({
  sheet: { flexShrink: 1, gap: space.m },
  scroll: { flexShrink: 1 },
  month: { gap: space.m },
  summary: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.m,
  },
  words: { flex: 1 },
});
