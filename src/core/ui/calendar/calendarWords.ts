import { type DateFields, dateFormat } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';

import type { Month } from './monthGrid';

const written = (locale: LocaleCode, date: number, fields: DateFields): string =>
  dateFormat(locale, fields).format(date);

/** "July 2025" */
export const monthTitle = (locale: LocaleCode, { year, month }: Month): string =>
  written(locale, Date.UTC(year, month, 15), { month: 'long', year: 'numeric' });

/** "Tuesday, July 1, 2025", for people who listen. */
export const dayLabel = (locale: LocaleCode, day: string): string =>
  written(locale, Date.parse(day), {
    weekday: 'long',
    day: 'numeric',
    month: 'long',
    year: 'numeric',
  });

/** Sunday is 0. Arabic names are too long to shorten and stand as single letters. */
export const weekdayName = (locale: LocaleCode, weekday: number): string =>
  written(locale, Date.UTC(2021, 0, 3 + weekday), {
    weekday: locale === 'ar' ? 'narrow' : 'short',
  });
