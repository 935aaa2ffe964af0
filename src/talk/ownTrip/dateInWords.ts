import { getCurrentLocale } from '@/core/texts/texts';
import { formatDate } from '@/trips/words/formatDate';

/** "Friday, December 25" */
export const dateInWords = (date: string): string =>
  formatDate(date, { weekday: 'long', month: 'long' }, getCurrentLocale);
