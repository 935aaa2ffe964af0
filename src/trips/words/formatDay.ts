import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';

import '@/core/texts/commonTexts';

/** "Day 2", or "Day 2 · Thu, Mar 5" with a date that is written already. */
export function formatDay(locale: LocaleCode, number: number, date?: string | null): string {
  const day = textIn(locale, 'trip.day_count', { current: number });
  return date ? `${day} · ${date}` : day;
}
