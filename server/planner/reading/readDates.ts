import { addDays, daysFromTo, weekdayOf } from '../guide/calendar';
import { has, languageCodes } from '../words/lexicon';
import { anyOf, plainText } from '../words/plainText';

export interface ReadDates {
  fromDate: string | null;
  /** From the last date, when one was given. */
  days: number | null;
  month: number | null;
  /** The text without its dates, so that a day of the month is not taken for a length. */
  rest: string;
}

const shortNames = 'jan feb mar apr may jun jul aug sep oct nov dec sept'.split(' ');

let months: [RegExp, number][] | null = null;

/** Month names in all languages, each replaced by a mark such as "m6". */
function monthPatterns(): [RegExp, number][] {
  months ??= Array.from({ length: 12 }, (_, index) => {
    const date = new Date(Date.UTC(2024, index, 15));
    const names = [...languageCodes, 'ar-SY', 'ar-MA'].flatMap((code) =>
      ['ja', 'ko', 'zh'].includes(code)
        ? []
        : [date.toLocaleDateString(code, { month: 'long', timeZone: 'UTC' })],
    );
    // "may" is also a verb and "mar" the Spanish sea, so those two count only beside a day.
    const short = shortNames.filter((name, at) => (at === 12 ? 8 : at) === index);
    const safe = names.filter((name) => plainText(name) !== 'may');
    const beside = anyOf([...short, ...(index === 4 ? ['may'] : [])]);
    const source = `${anyOf(safe)}|(?<=\\d(?:st|nd|rd|th)? )${beside}|${beside}(?= \\d)`;
    return [new RegExp(source, 'gu'), index + 1] as [RegExp, number];
  });
  return months;
}

function markMonths(text: string): string {
  let marked = text.replace(/(?<!\d)(1[0-2]|[1-9])\s*[月월]/g, ' m$1 ');
  marked = marked.replace(/\b(in|of|this|next|early|mid|late|for|during) may\b|\bmay$/g, (match) =>
    match.replace('may', ' m5 '),
  );
  for (const [pattern, month] of monthPatterns()) marked = marked.replace(pattern, ` m${month} `);
  return marked.replace(/\s+/g, ' ');
}

/** Some month is also the name of a town. */
export const isMonthName = (word: string) => /^ m\d+ $/.test(markMonths(word));

const slashed = /(?<![\d/])(\d\d?)\/(\d\d?)(?:\/(20\d\d))?(?![\d/])/g;

/** "18/06" and "6/18" are clear; of "6/12" only the traveller knows whether it is in June. */
function markSlashes(text: string): string {
  const found = [...text.matchAll(slashed)];
  const isDayFirst = found.some(([, first]) => Number(first) > 12);
  if (!isDayFirst && !found.some(([, , second]) => Number(second) > 12)) return text;
  return text.replace(slashed, (_, first: string, second: string, year = '') => {
    const [day, month] = isDayFirst ? [first, second] : [second, first];
    return `${Number(day)} m${Number(month)} ${year} `;
  });
}

const pad = (value: number | string) => String(value).padStart(2, '0');

function isDate(year: number, month: number, day: number): boolean {
  const date = new Date(Date.UTC(year, month - 1, day));
  return date.getUTCMonth() === month - 1 && date.getUTCDate() === day;
}

/** The next time that this day comes, unless the year is given. */
function dateOf(today: string, month: number, day: number, year?: string): string | null {
  const thisYear = Number(year ?? today.slice(0, 4));
  if (!isDate(thisYear, month, day)) return null;
  const date = `${thisYear}-${pad(month)}-${pad(day)}`;
  return year || date >= today ? date : `${thisYear + 1}${date.slice(4)}`;
}

export const joints =
  "to|until|till|through|and|bis|zum|den|al|a|au|jusqu'au|hasta|el|y|et|und|から|至|到|부터|الي|حتي";
const between = String.raw`(?:[ /-]|(?:${joints})(?= |m|\d)){1,6}`;
const ordinal = String.raw`(?:st|nd|rd|th|er|\.|日|일)?`;
const year = String.raw`(?:[ ,年]*(20\d\d))?`;
const notLength = String.raw`(?![\d]|日間|日游|일간| ?[-]?(?:days?|tage?n?|jours?|dias?|nights?|weeks?|天|泊|박|weeks|wochen?|semanas?|semaines?|ايام|يوم))`;

const forms: { pattern: RegExp; read: (found: string[]) => (string | undefined)[] }[] = [
  // "2027-06-03 to 2027-06-08": first month, day, year, then last month, day, year.
  {
    pattern: new RegExp(
      String.raw`(20\d\d)-(\d\d?)-(\d\d?)(?:${between}(20\d\d)-(\d\d?)-(\d\d?))?`,
      'u',
    ),
    read: ([, y, m, d, y2, m2, d2]) => [m, d, y, m2, d2, y2],
  },
  // "3.6. - 8.6."
  {
    pattern: new RegExp(
      String.raw`(?<!\d)(\d\d?)\.(\d\d?)\.(20\d\d)?(?:${between}(\d\d?)\.(\d\d?)\.(20\d\d)?)?`,
      'u',
    ),
    read: ([, d, m, y, d2, m2, y2]) => [m, d, y ?? y2, m2, d2, y2 ?? y],
  },
  // "from 3 to 8 June", "28 June to 4 July"
  {
    pattern: new RegExp(
      String.raw`(?<!\d)(\d\d?)${ordinal}(?: ?(?:de|of)? ?m(\d+))?${between}(\d\d?)${ordinal} ?(?:de |of )?m(\d+)(?: de)?${year}`,
      'u',
    ),
    read: ([, d, m, d2, m2, y]) => [m ?? m2, d, y, m2, d2, y],
  },
  // "June 3 to 8", "6月28日から7月4日"
  {
    pattern: new RegExp(
      String.raw`m(\d+) (\d\d?)${ordinal}${between}(?:m(\d+) )?(\d\d?)${ordinal}${notLength}${year}`,
      'u',
    ),
    read: ([, m, d, m2, d2, y]) => [m, d, y, m2 ?? m, d2, y],
  },
  // "3 June", "3. Juni"
  {
    pattern: new RegExp(
      String.raw`(?<!\d)(\d\d?)${ordinal} ?(?:de |of )?m(\d+)(?: de)?${year}`,
      'u',
    ),
    read: ([, d, m, y]) => [m, d, y],
  },
  // "June 3", "6月3日"
  {
    pattern: new RegExp(String.raw`m(\d+) (\d\d?)${ordinal}${notLength}${year}`, 'u'),
    read: ([, m, d, y]) => [m, d, y],
  },
];

function relativeDates(text: string, today: string): Partial<ReadDates> {
  const weekday = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].indexOf(weekdayOf(today));
  if (has(text, 'thisWeekend'))
    return { fromDate: addDays(today, Math.max(0, 5 - weekday)), days: 2 };
  if (has(text, 'nextWeek')) return { fromDate: addDays(today, 7 - weekday) };
  if (has(text, 'nextMonth')) return { month: (Number(today.slice(5, 7)) % 12) + 1 };
  if (has(text, 'tomorrow')) return { fromDate: addDays(today, 1) };
  if (has(text, 'today')) return { fromDate: today };
  return {};
}

const seasonMonths = { spring: 4, summer: 7, autumn: 10, winter: 12 } as const;

export function readDates(text: string, today: string): ReadDates {
  const marked = markMonths(markSlashes(text));
  for (const { pattern, read } of forms) {
    const found = pattern.exec(marked);
    if (!found) continue;
    const [m, d, y, m2, d2, y2] = read(found);
    const fromDate = dateOf(today, Number(m), Number(d), y);
    if (!fromDate) continue;
    const last = d2 ? dateOf(fromDate, Number(m2), Number(d2), y2) : null;
    const days = last ? daysFromTo(fromDate, last) + 1 : null;
    const rest = marked.replace(found[0], ' ');
    return { fromDate, days: days && days > 0 ? days : null, month: null, rest };
  }
  const month = /(?<![\p{L}\d])m(\d+)(?!\d)/u.exec(marked);
  const rest = marked.replace(/(?<![\p{L}\d])m\d+(?:,? 20\d\d)?/gu, ' ');
  const none = { fromDate: null, days: null, month: null, rest };
  if (month) return { ...none, month: Number(month[1]) };
  const season = (Object.keys(seasonMonths) as (keyof typeof seasonMonths)[]).find((name) =>
    has(text, name),
  );
  return { ...none, ...(season ? { month: seasonMonths[season] } : relativeDates(text, today)) };
}
