/*
 * Shows a start and an end date as two buttons that open one full-screen calendar. The dates
 * belong to the parent: the field only remembers which button was pressed, and the picker holds
 * the unfinished choice. A finished choice goes straight from the picker to the parent's
 * `onChange`, and closing the sheet in another way calls nothing.
 */
import { useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { FieldButton } from '@/core/ui/FieldButton';
import { space } from '@/core/ui/scale';
import { formatDate, narrowMonth } from '@/trips/words/formatDate';

import type { DateRange } from './dateRange';
import { DateRangePicker } from './DateRangePicker';
import { dateTexts } from './dateTexts';

type Props = DateRange & {
  /** Once, when the traveller is done. */
  onChange: (range: DateRange) => void;
  /**
   * The labels name the buttons here and the two days in the picker's summary.
   */
  startLabel: string;
  endLabel: string;
  /** A single day; its `end` is empty. */
  oneWay?: boolean;
  /** The first day that can be chosen: today, unless another is given. Null for any day. */
  earliest?: string | null;
  /**
   * Stops the buttons only. It is kept out of `dates`, so the picker never receives it.
   */
  disabled?: boolean;
};

/** With larger letters, two fields may need a row each. */
const NARROWEST = 100;

export function DateRangeField({ disabled, ...dates }: Props) {
  // `dates` still holds `oneWay` as it was given, perhaps undefined. That is why it is passed
  // again after the spread below, with its default.
  const { start, end, startLabel, endLabel, oneWay = false } = dates;
  const t = useTexts(dateTexts);
  const locale = useLocale();
  // The side that was pressed. It opens the sheet and tells the picker which day to ask for, and
  // null closes it.
  const [opened, setOpened] = useState<keyof DateRange | null>(null);
  // The basis grows with the font: at a scale of 1.5 each side asks for 150, and the two wrap once
  // the row is narrower than 300 and the gap.
  const field = (side: keyof DateRange, label: string) => (
    <View style={[styles.side, { flexBasis: NARROWEST * PixelRatio.getFontScale() }]}>
      <FieldButton
        label={label}
        text={formatDate(
          dates[side],
          { year: 'numeric', month: narrowMonth(locale) },
          () => locale,
        )}
        placeholder={t('dates.choose_day')}
        disabled={disabled}
        onPress={() => setOpened(side)}
      />
    </View>
  );
  // The picker reads `range` and `asksForEnd` only when it mounts, so it has to mount anew for
  // each opening. For a single day the end is emptied, so that one left over from a round trip
  // isn't marked.
  return (
    <>
      <View style={styles.sides}>
        {field('start', startLabel)}
        {!oneWay && field('end', endLabel)}
      </View>
      <BottomSheet
        visible={!!opened}
        onClose={() => setOpened(null)}
        title={t(oneWay ? 'dates.choose_day' : 'dates.choose')}
        variant="fullscreen"
        scroll={false}
      >
        <DateRangePicker
          {...dates}
          oneWay={oneWay}
          range={{ start, end: oneWay ? '' : end }}
          asksForEnd={opened === 'end'}
          onClose={() => setOpened(null)}
        />
      </BottomSheet>
    </>
  );
}

const styles = StyleSheet.create({
  // A label may take two lines.
  sides: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: space.m },
  side: { flexGrow: 1, flexShrink: 1 },
});
