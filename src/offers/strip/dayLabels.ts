import { dateFormat } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import { getLocaleForDateFormatting, intlLocalizes, narrowMonth } from '@/trips/words/formatDate';

/** "Thu" and "Mar 5" for "2026-03-05". */
export function dayLabels(locale: LocaleCode, date: string): { weekday: string; day: string } {
  // Where the phone writes English only, digits serve everybody.
  if (locale !== 'en' && !intlLocalizes()) return { weekday: '', day: date.slice(5) };
  const tag = getLocaleForDateFormatting(locale);
  const midnight = Date.parse(date);
  return {
    weekday: dateFormat(tag, { weekday: 'short' }).format(midnight),
    day: dateFormat(tag, { month: narrowMonth(locale), day: 'numeric' }).format(midnight),
  };
}
