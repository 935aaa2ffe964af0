import { DEFAULT_LOCALE } from '@/core/texts/locales';
import { clock } from '@/platform/clock';
import { getLocaleForDateFormatting } from './formatDate';

import { utcDay } from '../facts/tripDays';

type Field = 'year' | 'month' | 'day';

const options = { year: 'numeric', month: 'short', day: 'numeric' } as const;
const formatters = new Map<string, Intl.DateTimeFormat>();

/** Formatters are slow to make, and a list needs the same few again and again. */
function formatter(locale: string, ...fields: Field[]): Intl.DateTimeFormat {
  const key = `${locale} ${fields.join()}`;
  const known = formatters.get(key);
  if (known) return known;
  const wanted = {
    ...Object.fromEntries(fields.map((field) => [field, options[field]])),
    timeZone: 'UTC',
  };
  const tag = getLocaleForDateFormatting(locale);
  let made: Intl.DateTimeFormat;
  try {
    made = new Intl.DateTimeFormat(tag === 'ar' ? 'ar-u-nu-latn' : tag, wanted);
  } catch {
    made = new Intl.DateTimeFormat(DEFAULT_LOCALE, wanted);
  }
  formatters.set(key, made);
  return made;
}

function fieldOrder(locale: string, date: number): string[] {
  const format = formatter(locale, 'year', 'month', 'day');
  if (typeof format.formatToParts !== 'function') return [];
  return format.formatToParts(date).map((part) => part.type);
}

/** Chinese ranges with a year come as "2025/3/5 – 2025/3/10", beside "2025年3月5日" elsewhere. */
function platformRange(format: Intl.DateTimeFormat, start: number, end: number): string | null {
  if (typeof format.formatRange !== 'function') return null;
  try {
    const range = format.formatRange(start, end);
    return range.includes('/') && !format.format(start).includes('/') ? null : range || null;
  } catch {
    return null;
  }
}

/** "Mar 5 – 10". The year is named only when it is not the present one. */
export function formatCompactDateRange(
  from: string | null | undefined,
  to: string | null | undefined,
  locale: string = DEFAULT_LOCALE,
  currentYear: number = clock.today().getFullYear(),
): string {
  const [start, end] = [utcDay(from), utcDay(to)];
  const whole = formatter(locale, 'year', 'month', 'day');
  const short = formatter(locale, 'month', 'day');
  if (start === null || end === null) {
    const only = start ?? end;
    return only === null ? '' : whole.format(only);
  }

  const [startYear, endYear] = [start, end].map((day) => new Date(day).getUTCFullYear());
  const showsYear = startYear !== currentYear || endYear !== currentYear;
  const main = showsYear ? whole : short;
  const range = platformRange(main, start, end);
  if (range) return range;
  if (start === end) return main.format(start);

  const order = fieldOrder(locale, start);
  const yearOnce = showsYear && startYear === endYear && order.length > 0;
  const yearFirst = order.indexOf('year') < order.indexOf('month');
  const startFormat = yearOnce && !yearFirst ? short : main;
  let endFormat = yearOnce && yearFirst ? short : main;
  const sameMonth = startYear === endYear && from!.slice(5, 7) === to!.slice(5, 7);
  if (endFormat === short && sameMonth && order.indexOf('month') < order.indexOf('day'))
    endFormat = formatter(locale, 'day');
  return `${startFormat.format(start)} – ${endFormat.format(end)}`;
}
