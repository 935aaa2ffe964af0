import { addDays, daysFromTo } from '../guide/calendar';
import { has, wordsOf } from '../words/lexicon';
import { extraDays, listedDays } from './clausesIn';
import { isGoing } from './engagements';
import { dateIn, readDates, type ReadDates } from './readDates';
import { readLength } from './readLength';
import { dateOfMark, markDays } from './spokenDays';
import type { Engagement } from './wish.types';

/** Days from the first to the last. */
export interface Span {
  from: string;
  to: string;
}

/** So many letters around a date tell what happens on it. */
const nearby = 14;
const goesOn = new RegExp(`${wordsOf('until')}|${wordsOf('untilAfter')}|${wordsOf('stayOn')}`, 'u');

export const endOf = ({ fromDate, days, back }: ReadDates): string | null =>
  days ? addDays(fromDate!, days - 1) : back && back > fromDate! ? back : null;

export const spanOf = (dates: ReadDates): Span | null =>
  dates.fromDate ? { from: dates.fromDate, to: endOf(dates) ?? dates.fromDate } : null;

const datesIn = ({ from, to }: Span) =>
  Array.from({ length: daysFromTo(from, to) + 1 }, (_, at) => addDays(from, at));

/** The days that some words name, from one date on: "Monday and Wednesday" leave Tuesday free. */
export function datesOf(said: string, today: string, count: number | null = null): string[] {
  const span = spanOf(readDates(said, today));
  if (!span) return [];
  const marks = listedDays.exec(markDays(said))?.[0].match(/w\d+/g) ?? [];
  const listed: string[] = [];
  for (const mark of marks) {
    const weekday = ((Number(mark.slice(1)) - 1) % 7) + 1;
    listed.push(dateOfMark(`w${weekday}`, listed.at(-1) ?? addDays(span.from, -1)));
  }
  if (listed.length > 0) return listed;
  const last = count && span.from === span.to ? addDays(span.from, count - 1) : span.to;
  return datesIn({ from: span.from, to: last });
}

export const isFree = (text: string) =>
  has(text, 'freeTime') || has(text, 'then') || extraDays.test(text);

/** Takes out of the clauses what they say of days off: "Monday to Friday for work, Wednesday free". */
export function takeFreeDays(clauses: string[], today: string): string[] {
  const dates = clauses.map((clause) => dateIn(clause, today));
  return clauses.flatMap((clause, at) => {
    const date = dates[at];
    const isOff = has(clause, 'freeTime') || has(clause, 'without');
    const isInside = dates.some((other, index) => {
      const [day] = other?.last && date ? datesOf(date.text, addDays(other.fromDate, -1)) : [];
      return index < at && !!day && day <= other!.last!;
    });
    if (!date || date.last || !isOff || !isInside) return [];
    clauses[at] = ' ';
    return [date.text];
  });
}

/**
 * "A conference in Vienna, Thursday and Friday, and we stay until Sunday": the work has the first days,
 * and the trip goes on. Null: it lasts as long as the trip.
 */
export function withDaysBeside(
  engagement: Engagement,
  clauses: string[],
  today: string,
): string | null {
  const isWork = engagement.kind === 'work';
  const at = clauses.findIndex((clause, index) => {
    const isNear = isWork || index === engagement.at + 1;
    return isNear && dateIn(clause, today) !== null;
  });
  const found = at < 0 ? null : dateIn(clauses[at], today)!;
  if (!found) return null;
  const after = [found.marked.slice(found.marked.indexOf(found.text) + found.text.length)];
  const rest = [...after, ...clauses.slice(at + 1)].join(' , ');
  const { fromDate, isBack } = readDates(rest, today);
  // "Tomorrow to Brussels, meetings 9 to 5"
  const isOneDay =
    (engagement.hours.isSaid || engagement.isTrip) &&
    !found.last &&
    !fromDate &&
    readLength(clauses.join(' , ')) === null;
  const isBare = found.marked.replace(found.text, '').trim().length < 4;
  const isOver = isWork
    ? (fromDate !== null && ((isBack && found.last) || goesOn.test(rest))) ||
      isFree(rest) ||
      isOneDay
    : isBare && !found.last;
  if (!isOver) return null;
  clauses[at] = found.marked.replace(found.text, ' ');
  return found.text;
}

const ways = (['arriving', 'flying', 'leaving', 'from', 'goesHome', 'back', 'until'] as const).map(
  (way) => new RegExp(wordsOf(way), 'u'),
);

/** "A meeting in Munich on Monday and in Vienna on Wednesday": both are work, and no day of arrival. */
export function moreMeetings(named: Engagement[], clauses: string[], today: string): Engagement[] {
  const meeting = named.find(({ kind }) => kind === 'work');
  if (!meeting || readLength(clauses.join(' , ')) !== null) return [];
  const more: Engagement[] = [];
  let since = datesOf(meeting.said!, today).at(-1) ?? today;
  for (let at = meeting.at; at < clauses.length; at += 1) {
    const date = dateIn(clauses[at], since);
    const place = date ? date.marked.indexOf(date.text) : 0;
    const around = date?.marked.slice(
      Math.max(0, place - nearby),
      place + date.text.length + nearby,
    );
    const isTrips = [isGoing, goesOn, ...ways].some((way) => way.test(around ?? ''));
    if (!date || date.last || isTrips || has(clauses[at], 'freeTime')) continue;
    clauses[at] = date.marked.replace(date.text, ' ');
    since = date.fromDate;
    more.push({ ...meeting, said: since, at });
    at -= 1;
  }
  return more;
}
