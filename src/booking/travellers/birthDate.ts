import type { LocaleCode } from '@/core/texts/locales';
import { withPlainDigits } from '@/wording/plainDigits';

const YEAR_FIRST: LocaleCode[] = ['zh', 'ja', 'ko'];

const two = (part: string) => part.padStart(2, '0');

/** "YYYY-MM-DD", or null where there is no such day between 1900 and today. */
function dayOf(year: string, month: string, day: string, today: string): string | null {
  const date = `${year}-${two(month)}-${two(day)}`;
  const found = new Date(`${date}T00:00:00Z`);
  const exists = !isNaN(found.getTime()) && found.toISOString().startsWith(date);
  return exists && date > '1900' && date <= today ? date : null;
}

/**
 * A date of birth as people write it: in the order of their language, with any signs between its
 * numbers or none, or with the year first.
 */
export function readBirthDate(typed: string, locale: LocaleCode, today: string): string | null {
  const numbers = withPlainDigits(typed).match(/\d+/g) ?? [];
  const [all = ''] = numbers;
  if (numbers.length === 1 && all.length === 8) {
    const yearFirst = dayOf(all.slice(0, 4), all.slice(4, 6), all.slice(6), today);
    if (YEAR_FIRST.includes(locale)) return yearFirst;
    return inOrder(all.slice(0, 2), all.slice(2, 4), all.slice(4), locale, today) ?? yearFirst;
  }
  if (numbers.length !== 3) return null;
  const [first, second, third] = numbers;
  return first.length === 4
    ? dayOf(first, second, third, today)
    : inOrder(first, second, third, locale, today);
}

/** 27/04 is April whatever the order. */
function inOrder(
  first: string,
  second: string,
  year: string,
  locale: LocaleCode,
  today: string,
): string | null {
  const [month, day] = locale === 'en' ? [first, second] : [second, first];
  return dayOf(year, month, day, today) ?? dayOf(year, day, month, today);
}
