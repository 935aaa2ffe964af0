import type { DateFields } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';

import { localToday } from '../facts/tripDates';
import { formatDate } from './formatDate';
import { minutesToHHMM } from './minutesToHHMM';

/** "14:05", as the clock of this phone showed it then. */
export function timeOfDay(time: Date | number | string): string {
  const at = new Date(time);
  return minutesToHHMM(at.getHours() * 60 + at.getMinutes());
}

const GAPS: Partial<Record<LocaleCode, string>> = { ar: '، ', zh: ' ', ja: ' ', ko: ' ' };

/** "Mar 5, 14:05" */
export const dayAndTime = (
  locale: LocaleCode,
  time: number | string,
  fields?: DateFields,
): string =>
  [formatDate(new Date(time), fields, () => locale), timeOfDay(time)].join(GAPS[locale] ?? ', ');

/** "Mar 5", to follow a sentence with the time. Nothing for today. */
export const earlierDay = (
  locale: LocaleCode,
  time: number | string,
  today: string,
): string | null =>
  localToday(new Date(time)) === today ? null : formatDate(new Date(time), {}, () => locale);
