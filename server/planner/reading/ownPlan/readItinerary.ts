import { addDays, daysFromTo } from '../../guide/calendar';
import { plainText } from '../../words/plainText';
import { readDates } from '../readDates';
import { readLength } from '../readLength';
import { dayHeading, type DayHeading } from './dayHeading';
import type { Itinerary, WrittenDay } from './ownPlan.types';

/** Nobody writes so many days down; a larger number is something else. */
const mostDays = 60;

/** Who hands a plan over may be on the way already. */
const daysOnTheWay = 14;

/** Days that were pasted without their line breaks. */
const inline =
  /(?<=\S)\s+(?=(?:day|tag|jour|d[ií]a|اليوم) ?\d{1,2} ?[:.–—-])|(?<=\S)\s*(?=第[\d一二三四五六七八九十]+天)/giu;

/** "1日目は伏見稲荷、2日目は祇園". Who names a single day only asks for something on it. */
const easternDay = /(?<!\d)\d{1,2} ?(?:日目|일차)[ :は는]/g;
const withEasternDays = (text: string): string =>
  (text.match(easternDay)?.length ?? 0) > 1 ? text.replace(easternDay, '\n$&') : text;

/** The lines of a text without bullets, stars and other marks. */
export const linesOf = (text: string): string[] =>
  withEasternDays(text.normalize('NFKC'))
    .replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660))
    .replace(inline, '\n')
    .split('\n')
    .map((line) =>
      line
        .replace(/\s+/g, ' ')
        .replace(/\*\*|__/g, '')
        .replace(/^[^\p{L}\d(]+/u, '')
        .trim(),
    )
    .filter(Boolean);

interface Heading extends DayHeading {
  line: number;
  index: number;
}

/** Numbers count from 1, dates from the first one, and days of the week follow each other. */
function placed(headings: Omit<Heading, 'index'>[]): Heading[] {
  const numbers = headings.flatMap(({ number }) => (number === null ? [] : [number]));
  const first = Math.min(1, ...numbers);
  const dated = headings.find(({ date }) => date);
  const start = dated?.date && addDays(dated.date, dated.number ? first - dated.number : 0);
  let before: Heading | null = null;
  return headings.map((heading) => {
    const { number, date, weekday } = heading;
    const next = before ? before.index + before.days : 0;
    const gap =
      weekday === null || !before ? 0 : (weekday - (before.weekday ?? weekday - 1) + 7) % 7;
    const index: number =
      number !== null
        ? number - first
        : date && start
          ? daysFromTo(start, date)
          : Math.max(next, (before?.index ?? 0) + gap);
    before = { ...heading, index };
    return before;
  });
}

/** Reads a plan that is written day by day. Null: the text is none. */
export function readItinerary(lines: string[], today: string): Itinerary | null {
  const reference = addDays(today, -daysOnTheWay);
  let found = lines.flatMap((text, line) => {
    const heading = dayHeading(text, reference);
    return heading ? [{ ...heading, line }] : [];
  });
  const isNumbered = found.some(({ number }) => number !== null);
  // "3 to 7 May: Lisbon" above the days tells when the trip is, as does a date in one of them.
  if (isNumbered) found = found.filter(({ number }) => number !== null);
  else if (found.length > 1 && found[0].days > 2 && found[1].days === 1) found = found.slice(1);
  if (found.length < (isNumbered ? 1 : 2)) return null;

  const headings = placed(found).filter(({ index }) => index >= 0 && index < mostDays);
  const days = headings.map(({ line, index, days: count, title }, at): WrittenDay => {
    const next = headings[at + 1];
    return { index, days: count, title, lines: lines.slice(line + 1, next?.line) };
  });
  const intro = lines.slice(0, headings[0]?.line);
  const said = readDates(plainText(intro.join(' ')), today, reference);
  const dated = headings.find(({ date }) => date);
  const length = Math.max(
    ...days.map(({ index, days: count }) => index + count),
    said.days ?? readLength(said.rest) ?? 0,
  );
  return {
    intro,
    days,
    length,
    fromDate: dated ? addDays(dated.date!, -dated.index) : said.fromDate,
    month: dated ? null : said.month,
  };
}
