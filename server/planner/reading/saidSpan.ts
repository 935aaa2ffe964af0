import { addDays, daysFromTo } from '../guide/calendar';
import { has, wordsOf } from '../words/lexicon';
import { markMonths } from './markMonths';
import { dateIn } from './readDates';
import { readLength } from './readLength';
import { spokenHours } from './spokenHours';
import { fromToday, markDays } from './spokenDays';
import { isEnd, lastDay, type LastDay, notLength, notOther, ordinal, withoutDay } from './wayBack';

/** A trip of which the first and the last day are said, of each of its parts perhaps. */
export interface SaidSpan {
  fromDate: string;
  /** The days of each part; the day between two belongs to the later one. */
  days: number[];
  /** The text without these dates. */
  without: (text: string) => string;
}

/** "Then Florence to 5 April", where the name is left out. */
const upToAfterPlace = new RegExp(
  `(?<=(?:[,;]|${wordsOf('then')}|${wordsOf('plus')}) *)${wordsOf('upTo')} ?(?=\\d)`,
  'gu',
);

/** "9月11〜14日…、15〜18日": the later ones have no month. */
const shortSpan = /(?<![\d月])(\d\d?) ?- ?(?=\d\d?[日일](?![間间간]))/g;

/** So many days before a feast the days without a month may begin, nearer ones first. */
const waits = [7, 14];

const behind = (text: string, part: string) => text.slice(text.indexOf(part) + part.length);

/** "London until 20 October, then Paris until the 23rd, starting on the 17th" */
function untilLegs(text: string, today: string, places: number): SaidSpan | null {
  const named: LastDay[] = [];
  let left = markDays(markMonths(text));
  for (let day = lastDay(left, today, today); day; day = lastDay(left, today, day.date)) {
    named.push(day);
    left = withoutDay(left, day.text);
  }
  const ends = named.filter(({ isUntil }) => isUntil);
  if (ends.length !== places) return null;
  // "5日出発" may also be the way home.
  const other = named.find(({ isUntil }) => !isUntil);
  const first = dateIn(other?.text ?? left, today);
  if (!first || first.last || first.fromDate > ends[0].date) return null;
  const days = ends.map(({ date }, at) => daysFromTo(ends[at - 1]?.date ?? first.fromDate, date));
  return {
    fromDate: first.fromDate,
    days: days.with(-1, days.at(-1)! + 1),
    without: (said) =>
      [first, ...ends].reduce((rest, { text: day }) => withoutDay(rest, day), said),
  };
}

const thenPart = new RegExp(wordsOf('then'), 'u');

/**
 * How long the last part is that follows the dates of those before it. In "3 to 10 June: Paris four nights,
 * then London three" the dates are those of the whole.
 */
function lengthAfterThen(text: string): number | null {
  const then = thenPart.exec(text);
  if (!then) return null;
  const before = text.slice(0, then.index);
  return before.includes(':') || readLength(before) !== null ? null : readLength(text);
}

/** "Paris four nights, 3 to 10 June, then London three nights": the first part is shorter than the dates. */
function isPartOf({ from, to }: { from: string; to: string }, before: string): boolean {
  const length = readLength(before);
  return length !== null && length < daysFromTo(from, to);
}

/** "1-3 March Florence, 3-5 March Rome", "Florence from 1 to 3 March, then Rome until 5 March" */
export function datedLegs(text: string, today: string, places: number): SaidSpan | null {
  const until = untilLegs(text, today, places);
  if (until) return until;
  const legs: { from: string; to: string; text: string }[] = [];
  let left = text.replace(upToAfterPlace, ' until ').replace(shortSpan, '$1日-');
  let head = '';
  for (;;) {
    const before = legs.at(-1);
    let found = dateIn(left, before ? addDays(before.to, -1) : today);
    if (found && before && fromToday.test(found.text)) found = dateIn(left, today);
    if (found?.last) {
      const gap = before ? daysFromTo(before.to, found.fromDate) : 0;
      if (gap < 0 || gap > 1) return null;
      if (!before) head = found.marked.slice(0, found.marked.indexOf(found.text));
      legs.push({ from: found.fromDate, to: found.last, text: found.text });
      left = behind(found.marked, found.text);
      continue;
    }
    const marked = markDays(markMonths(left));
    const end = before && lastDay(marked, today, addDays(before.to, 1));
    if (!end?.isUntil) break;
    legs.push({ from: before!.to, to: end.date, text: end.text });
    left = behind(marked, end.text);
  }
  // "Rome 3 to 6 June, then three days in Naples"
  const before = legs.at(-1);
  const isNext = before && legs.length === places - 1 && !isPartOf(legs[0], head);
  const length = isNext ? lengthAfterThen(left) : null;
  if (length) {
    const from = addDays(before!.to, has(left, 'night') ? 0 : 1);
    legs.push({ from, to: addDays(from, length - 1), text: '' });
  }
  if (legs.length < 2) return null;
  const ends = [...legs.slice(1).map(({ from }) => from), addDays(legs.at(-1)!.to, 1)];
  return {
    fromDate: legs[0].from,
    days: legs.map(({ from }, at) => daysFromTo(from, ends[at])),
    without: (said) => legs.reduce((rest, leg) => withoutDay(rest, leg.text), said),
  };
}

/**
 * The span that was said, where all other days lie inside: "12 to 16 April, meetings Monday to Wednesday".
 * Null without another day, or where one lies outside.
 */
export function spanAround(text: string, today: string): SaidSpan | null {
  const found: NonNullable<ReturnType<typeof dateIn>>[] = [];
  for (let date = dateIn(text, today); date; date = dateIn(behind(date.marked, date.text), today))
    found.push(date);
  const spans = found.filter(({ last }) => last);
  if (found.length < 2) return null;
  for (const span of spans) {
    // "My father turns 70 on 12 June, we're there from the 11th to the 13th"
    const known = found.find((each) => each !== span && /m\d/.test(each.text)) ?? span;
    for (const before of [0, ...waits]) {
      const since = addDays(known.fromDate, -before);
      const whole = before ? dateIn(span.text, since > today ? since : today) : span;
      if (!whole?.last || !found.every((each) => each === span || isInside(each.text, whole)))
        continue;
      return {
        fromDate: whole.fromDate,
        days: [daysFromTo(whole.fromDate, whole.last) + 1],
        without: (said) => found.reduce((rest, each) => withoutDay(rest, each.text), said),
      };
    }
  }
  return null;
}

function isInside(text: string, { fromDate, last }: { fromDate: string; last: string | null }) {
  const day = dateIn(text, addDays(fromDate, -1));
  return !!day && day.fromDate >= fromDate && (day.last ?? day.fromDate) <= last!;
}

const bareDays = new RegExp(
  `(?<![\\p{Script=Latin}\\d:.])(\\d\\d?)(?!\\d)${ordinal}${notLength}${notOther}`,
  'gu',
);
/** Nobody comes earlier for what they come for, or stays longer after it. */
const longestBeside = 14;

/** The nearest day with this number, backwards or forwards. */
function dayBeside(date: string, number: string, step: 1 | -1): string | null {
  for (let away = 0; away <= longestBeside; away += 1) {
    const day = addDays(date, away * step);
    if (Number(day.slice(8)) === Number(number)) return day;
  }
  return null;
}

/** "The ceremony is on 10 April, I come on the 8th and leave on the 14th": the stay lies around that day. */
export function aroundDay(text: string, today: string): SaidSpan | null {
  const day = dateIn(spokenHours(text), today);
  if (!day || day.last || !/m\d/.test(day.text)) return null;
  const left = day.marked.replace(day.text, ' , ');
  const [first, last, more] = left.matchAll(bareDays);
  if (!first || !last || more) return null;
  const from = dayBeside(day.fromDate, first[1], -1);
  const to = dayBeside(day.fromDate, last[1], 1);
  const isLeaving = isEnd(left.slice(0, last.index), left.slice(last.index + last[0].length));
  if (!from || !to || from === day.fromDate || from <= today || !isLeaving) return null;
  return {
    fromDate: from,
    days: [daysFromTo(from, to) + 1],
    without: (said) => [day.text, first[0], last[0]].reduce(withoutDay, said),
  };
}
