/*
 * Offers the times of a day as chips in a sheet, half an hour apart. The chosen time belongs to
 * the caller, and only whether the sheet is open is kept here. The locale changes just the words
 * on the screen: what onChange gets is the plain text from the list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { LocaleCode } from '@/core/texts/locales';
import { useLocale } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Chip } from '@/core/ui/Chip';
import { FieldButton } from '@/core/ui/FieldButton';
import { space } from '@/core/ui/scale';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

/**
 * Starts of 0, 30 and so on up to 47 * 30 = 1410 minutes, so the last one is 23:30.
 */
const TIMES = Array.from({ length: 48 }, (_, i) => minutesToHHMM(i * 30));

/** Cars are rented by "10:00 AM" in English. */
function writeTime(locale: LocaleCode, time: string): string {
  if (locale !== 'en') return time;
  // Midnight and noon leave 0 when divided by 12, which || turns into 12: "00:30" becomes 12:30
  // AM, "12:00" becomes 12:00 PM and "13:30" becomes 1:30 PM.
  const [hour, minutes] = time.split(':');
  return `${Number(hour) % 12 || 12}:${minutes} ${Number(hour) < 12 ? 'AM' : 'PM'}`;
}

type Props = {
  label: string;
  /** "13:30" */
  value: string;
  onChange: (value: string) => void;
};

/** A time of day, to the half hour. */
export function TimeField({ label, value, onChange }: Props) {
  const locale = useLocale();
  const write = (time: string) => writeTime(locale, time);
  const [open, setOpen] = useState(false);
  const choose = (time: string) => {
    onChange(time);
    setOpen(false);
  };
  // Chips are matched by text, so a value off the half hour, such as "13:15", shows in the field
  // but marks none of them.
  return (
    <>
      <FieldButton icon="clock" label={label} text={write(value)} onPress={() => setOpen(true)} />
      <BottomSheet visible={open} onClose={() => setOpen(false)} title={label}>
        <View style={styles.times}>
          {TIMES.map((time) => (
            <Chip
              key={time}
              small
              role="radio"
              title={write(time)}
              selected={time === value}
              onPress={() => choose(time)}
              style={styles.time}
            />
          ))}
        </View>
      </BottomSheet>
    </>
  );
}

const styles = StyleSheet.create({
  times: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  // Three side by side.
  time: { flexGrow: 1, flexBasis: '30%' },
});
