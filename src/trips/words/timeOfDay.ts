import type { DateFields } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';

import { formatDate } from './formatDate';
import { minutesToHHMM } from './minutesToHHMM';

/** "14:05", as the clock of this phone showed it then. */
export function timeOfDay(time: Date | number | string): string {
  const at = new Date(time);
  return minutesToHHMM(at.getHours() * 60 + at.getMinutes());
}

/** "Mar 5, 14:05" */
export const dayAndTime = (
  locale: LocaleCode,
  time: number | string,
  fields?: DateFields,
): string => `${formatDate(new Date(time), fields, () => locale)}, ${timeOfDay(time)}`;
