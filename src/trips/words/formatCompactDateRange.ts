/*
 * Writes the days from one date to another as one text. formatCompactDateRange asks the platform
 * for the range first and puts the two dates together itself when that gives nothing usable.
 * formatSpan, which serves formatTripDates and formatPlanDates, goes there only for two written
 * dates in a language other than English; otherwise it joins the separately formatted dates with
 * the dash it is given.
 */
import { type DateFields, dateFormat } from '@/core/texts/format';
import { DEFAULT_LOCALE, type LocaleCode } from '@/core/texts/locales';
import { clock } from '@/platform/clock/clock';
import type { DateText } from '@/records/trip';

import { parseLocalDate } from '../facts/tripDates';
import { formatDate, getLocaleForDateFormatting, utcDay } from './formatDate';

type MaybeDate = DateText | null | undefined;

const DAY: DateFields = { day: 'numeric' };
const SHORT: DateFields = { month: 'short', ...DAY };
const WHOLE: DateFields = { year: 'numeric', ...SHORT };

function fieldOrder(format: Intl.DateTimeFormat, date: number): string[] {
  // An empty order makes the comparisons below false, so both dates are then written in full.
  if (typeof format.formatToParts !== 'function') return [];
  return format.formatToParts(date).map((part) => part.type);
}

/** Chinese ranges with a year come as "2025/3/5 – 2025/3/10", beside "2025年3月5日" elsewhere. */
function platformRange(format: Intl.DateTimeFormat, start: number, end: number): string | null {
  if (typeof format.formatRange !== 'function') return null;
  try {
    const range = format.formatRange(start, end);
    // A slash is accepted where a single date in this format has one too.
    return range.includes('/') && !format.format(start).includes('/') ? null : range || null;
  } catch {
    return null;
  }
}

/** "Mar 5 – 10". The year is named only when it is not the present one. */
export function formatCompactDateRange(
  from: MaybeDate,
  to: MaybeDate,
  locale: string = DEFAULT_LOCALE,
  currentYear: number = clock.today().getFullYear(),
): string {
  const [whole, short, day] = [WHOLE, SHORT, DAY].map((fields) =>
    dateFormat(getLocaleForDateFormatting(locale), fields),
  );
  const dates = [from, to].map(parseLocalDate);
  const [first, last] = dates;
  if (!first || !last) {
    const only = first ?? last;
    // A lone date carries its year, even the present one.
    return only ? whole.format(utcDay(only)) : '';
  }

  // Days as numbers can be compared with ===, which for two Date objects would compare identity.
  const [start, end] = [first, last].map(utcDay);
  const [startYear, endYear] = [first, last].map((date) => date.getFullYear());
  const showsYear = startYear !== currentYear || endYear !== currentYear;
  const main = showsYear ? whole : short;
  const range = platformRange(main, start, end);
  if (range) return range;
  if (start === end) return main.format(start);

  const order = fieldOrder(whole, start);
  // A shared year is written once, on the side where the language puts it: "Mar 5 – Mar 10, 2025",
  // but "2025年3月5日 – 10日".
  const yearOnce = showsYear && startYear === endYear && order.length > 0;
  const yearFirst = order.indexOf('year') < order.indexOf('month');
  const startFormat = yearOnce && !yearFirst ? short : main;
  let endFormat = yearOnce && yearFirst ? short : main;
  const sameMonth = startYear === endYear && first.getMonth() === last.getMonth();
  // The month can be dropped from the end only where it comes before the day: "Mar 5 – 10", but
  // "5. März – 10. März".
  if (endFormat === short && sameMonth && order.indexOf('month') < order.indexOf('day'))
    endFormat = day;
  return `${startFormat.format(start)} – ${endFormat.format(end)}`;
}

/** Some pages name the month of both dates in English, each with a dash of its own. */
function formatSpan(locale: LocaleCode, from: MaybeDate, to: MaybeDate, dash: string): string {
  const dates = [from, to].map((date) => formatDate(date, {}, () => locale)).filter(Boolean);
  // The set merges equal texts, so a single day is not written twice.
  return locale === 'en' || dates.length < 2
    ? [...new Set(dates)].join(dash)
    : formatCompactDateRange(from, to, locale);
}

/** "Mar 5 - Mar 12", "Mar 5" for a single day, or nothing while one of the dates is open. */
export const formatTripDates = (
  locale: LocaleCode,
  from: MaybeDate,
  to: MaybeDate,
): string | null => (from && to && formatSpan(locale, from, to, ' - ')) || null;

export interface PlanDates {
  from_date?: DateText | null;
  to_date?: DateText | null;
}

/** "Jul 1 – Jul 5", or the one date that is known. */
export const formatPlanDates = ({ from_date, to_date }: PlanDates, locale: LocaleCode): string =>
  formatSpan(locale, from_date, to_date, ' – ');
