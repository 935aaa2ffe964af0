import type { LocaleCode } from '@/core/texts/locales';
import { formatNumber } from '@/core/texts/format';
import { formatDate } from '@/trips/words/formatDate';

/** Agencies sell in US dollars, and every language reads the same: "US$1,235". */
export const formatAgencyPrice = (cents: number): string =>
  `US$${formatNumber('en', Math.round(cents / 100))}`;

/** "May 1", with the year where it is another one. What is no date stays as it came. */
export const formatDepartureDate = (locale: LocaleCode, date: string): string =>
  formatDate(date, {}, () => locale) || date;
