import { clocksIn } from '../../../src/wording/clocks';
import { addDays, daysFromTo, sundayFrom } from '../guide/calendar';
import {
  countedSource,
  has,
  listsOf,
  numberOf,
  numberSource,
  spanPattern,
  wordsOf,
} from '../words/lexicon';
import { plainText } from '../words/plainText';
import { markMonths } from './markMonths';
import { joints, readDates, type ReadDates } from './readDates';
import { spanIn } from './readHours';
import { readLength } from './readLength';
import { dateOfMark, markDays } from './spokenDays';
import { lastDay } from './wayBack';
import type { Busy } from './wish.types';

/** Days from the first to the last. */
interface Span {
  from: string;
  to: string;
}

/** What a request says of work: "meetings Monday to Wednesday, then free time". */
export interface ReadWork {
  /** The whole trip, with the days that are added to the work; null where it has no dates. */
  trip: Span | null;
  /** How long a trip without dates is, where the work tells it. */
  days: number | null;
  /** An hour of the clock belongs to the work, and not to the way there. */
  isTimed: boolean;
  /** For each day of the trip, when the traveller works. */
  busyOn: (days: number, fromDate: string | null) => (Busy | null)[];
}

const [morning, noon, afternoon, evening] = [540, 750, 840, 1080];
/** An appointment of which only the beginning is known, in minutes. */
const usualLength = 60;
/** "Then free time", and nobody says how much. */
const usualFreeDays = 2;
/** So many letters before the work may say how long it is. */
const nearby = 24;
const atTheEnd = /last|letzten|dernier|ultim|最後|最后|마지막|اخر/;
const atTheStart = /first|ersten|premier|primer|最初|初日|第一|첫|اول/;
/** "Two days of meetings from Monday" */
const daysOfWork = new RegExp(`${countedSource('day')}(?: (?:of|de|d'))? ?$`, 'u');

const length = `(?:(?:${numberSource} ?)?${wordsOf('day')}|${spanPattern.source})`;
/** "One extra day", "un jour de plus", "하루 더" */
const extraDays = new RegExp(
  `(?:${numberSource} ?)?(?:${wordsOf('extra')} ?${length}|${length} ?${wordsOf('extra')})`,
  'u',
);

const clauseEnd = new RegExp(
  `[,;!?…、，。；！？\\n]|(?<=\\p{L})\\.(?= |$)|(?=(?:(?:and|und|et|y) )?(?!next )${wordsOf('then')})|(?=${wordsOf('stayOn')})`,
  'u',
);
/** What is work only where a day is named: "I work until Wednesday", but not "I work as a teacher". */
const anyWork = `(?:${wordsOf('work')}|${wordsOf('toWork')})`;
const work = new RegExp(anyWork, 'gu');
const noWork = new RegExp(wordsOf('noWork'), 'gu');
const and = `(?:${wordsOf('plus')}|[と,、和]|(?<=\\d )[와과])`;
/** "Monday, Tuesday and Thursday", but not "Monday to Thursday" */
const listed = new RegExp(`w\\d+(?:(?: ?${and}){0,2} ?w\\d+)+(?! ?(?:${joints}) ?w\\d)`, 'u');
const oneMore = new RegExp(`^ ?(?:${and} ?)?w\\d+`, 'u');

/** Also inside a word, as in "Dienstagvormittag". */
const anywhere = (name: 'forenoon' | 'afternoon') =>
  new RegExp(Object.values(listsOf(name)).flat().map(plainText).join('|'), 'u');
const [forenoons, afternoons] = [anywhere('forenoon'), anywhere('afternoon')];

/** The parts of a sentence; "Monday, Tuesday and Wednesday" is one. */
function clausesIn(text: string): string[] {
  const clauses: string[] = [];
  for (const clause of text.split(clauseEnd)) {
    const before = clauses.at(-1);
    const isOther = (['work', 'toWork', 'freeTime', 'stayOn'] as const).some((topic) =>
      has(clause, topic),
    );
    const marked = markDays(before ?? '');
    const isListed = /w\d+ ?$/.test(marked) && oneMore.test(markDays(clause));
    // "Monday, Tuesday meetings in London"
    if (isListed && (!isOther || /^ ?w\d+ ?$/.test(marked)))
      clauses[clauses.length - 1] = `${before}, ${clause}`;
    else clauses.push(clause);
  }
  return clauses;
}

const spanOf = ({ fromDate, days, back }: ReadDates): Span | null =>
  (fromDate && {
    from: fromDate,
    to: days ? addDays(fromDate, days - 1) : back && back > fromDate ? back : fromDate,
  }) ||
  null;

const isIn = (one: Span, other: Span) => one.from >= other.from && one.to <= other.to;

/** The dates in a text, the first of them on or after `since`. */
const spanSince = (text: string, since: string) =>
  spanOf(readDates(text, addDays(since, -1), since));

/** How far the nearest date is from the end of a text, or from its beginning. */
function distance(text: string, fromEnd: boolean): number {
  const marks = [...markDays(text).matchAll(/(?<!\p{L})[wt]\d+|\d+/gu)];
  const mark = fromEnd ? marks.at(-1) : marks[0];
  if (!mark) return Infinity;
  return fromEnd ? markDays(text).length - mark.index - mark[0].length : mark.index;
}

/**
 * The half of a clause that says when the work is, and what stands before or after it: "Friday to
 * Sunday in Rome with a meeting on Friday".
 */
function halfWithDates(clause: string, today: string) {
  const [found] = [...clause.matchAll(work)];
  const [before, after] = [
    clause.slice(0, found!.index),
    clause.slice(found!.index + found![0].length),
  ];
  const isDated = (text: string) => {
    const { fromDate, isBack } = readDates(text, today);
    return fromDate !== null && !isBack;
  };
  const isAfter =
    isDated(after) && (!isDated(before) || distance(after, false) <= distance(before, true));
  if (!isAfter && !isDated(before)) return null;
  return isAfter ? { said: after, before } : { said: before, after };
}

const datesIn = ({ from, to }: Span) =>
  Array.from({ length: daysFromTo(from, to) + 1 }, (_, at) => addDays(from, at));

/** "Meetings on Monday and Wednesday" leave Tuesday free. */
function listedDates(said: string, from: string): string[] {
  const marks = listed.exec(markDays(said))?.[0].match(/w\d+/g) ?? [];
  const dates: string[] = [];
  for (const mark of marks) {
    const weekday = ((Number(mark.slice(1)) - 1) % 7) + 1;
    dates.push(dateOfMark(`w${weekday}`, dates.at(-1) ?? addDays(from, -1)));
  }
  return dates;
}

function hoursOf(clause: string, today: string): Busy {
  const clocks = clocksIn(clause).map(({ minutes }) => minutes);
  const [from, to] = spanIn(readDates(clause, today).rest)?.times ?? clocks;
  if (from !== undefined) {
    // "From 2 to 5" is after lunch.
    const later = from < 420 && (to ?? from) < 720 ? 720 : 0;
    const begins = from + later;
    return { from: begins, to: to && to > from ? to + later : begins + usualLength, isSaid: true };
  }
  if (afternoons.test(clause)) return { from: afternoon, to: evening };
  return { from: morning, to: forenoons.test(clause) ? noon : evening };
}

const isFree = (after: string) =>
  has(after, 'freeTime') || has(after, 'then') || extraDays.test(after);

const freeDaysIn = (after: string) => readLength(after) ?? (extraDays.test(after) ? 1 : null);

/** When the traveller goes home who stays on after the work. */
function staysUntil(after: string, last: string): string {
  const end = lastDay(markDays(markMonths(after)), last, last);
  const span = end ? null : spanOf(readDates(after, last, last));
  if (end ?? span) return end?.date ?? span!.to;
  if (has(after, 'weekend')) return sundayFrom(last);
  return isFree(after) ? addDays(last, freeDaysIn(after) ?? usualFreeDays) : last;
}

/** "3 days from Monday" */
const lengthened = (span: Span | null, text: string): Span | null =>
  span && span.from === span.to
    ? { ...span, to: addDays(span.from, (readLength(text) ?? 1) - 1) }
    : span;

interface Dated extends Span {
  trip: Span;
  on: string[];
}

/** The dates of one piece of work, and of the trip around it. Null: it has none. */
function datesOf(clauses: string[], at: number, known: Span | null, today: string): Dated | null {
  const half = halfWithDates(clauses[at]!, today);
  const before = [...clauses.slice(0, at), half?.before ?? ''].join(' , ');
  const after = [half?.after ?? '', ...clauses.slice(at + 1)].join(' , ');
  const around = known ?? spanOf(readDates(before, today));
  const following = lengthened(spanOf(readDates(after, today)), after);
  if (!half && (around ? around.from === around.to : !following)) return null;
  if (!half && !around) {
    // "A conference, Thursday and Friday, and we stay until Sunday"
    return datesOf([clauses.slice(0, at + 2).join(' '), ...clauses.slice(at + 2)], 0, null, today);
  }
  const said = half?.said ?? before;
  // "Meetings on Tuesday, 10 to 16 May"
  const whole = around ?? (following && following.to > following.from ? following : null);
  const inside = whole && half && spanSince(said, whole.from);
  const isInside = !!inside && (!!around || isIn(inside, whole));
  const told = (isInside ? inside : spanOf(readDates(said, today))) ?? around!;
  const days = listedDates(said, told.from);
  const counted = daysOfWork.exec(clauses[at]!.slice(0, clauses[at]!.search(work)));
  const last = counted ? addDays(told.from, numberOf(counted[1]!) - 1) : told.to;
  const span = days.length > 0 ? { from: days[0]!, to: days.at(-1)! } : { ...told, to: last };
  const trip = isInside || !half ? whole! : span;
  const until = whole && !around && isInside ? trip.to : staysUntil(after, span.to);
  const ends = [trip.to, told.to, span.to, until, readDates(said, today).back ?? ''].sort();
  const from = trip.from < span.from ? trip.from : span.from;
  return { ...span, on: days.length > 0 ? days : datesIn(span), trip: { from, to: ends.at(-1)! } };
}

/** `text` is plain and without places. Null: it says nothing of work. */
export function readWork(text: string, today: string): ReadWork | null {
  const said = text.replace(noWork, ' ').replace(/(extra|zusatz)-?(?=tag)/g, '$1 ');
  const clauses = clausesIn(said.replace(extraDays, ', $&'));
  const busy = new Map<string, Busy>();
  let trip: Span | null = null;
  let undated: { hours: Busy; count: number | null; isLast: boolean } | null = null;
  let days: number | null = null;
  let isTimed = false;
  for (const [at, clause] of clauses.entries()) {
    if (!has(clause, 'work') && !has(clause, 'toWork')) continue;
    const hours = hoursOf(clause, today);
    const dated = datesOf(clauses, at, trip, today);
    const before = clause.slice(0, clause.search(work));
    const near = before.slice(-nearby);
    // "On the last day I have a workshop"
    const isPart = has(before, 'day') && (atTheEnd.test(before) || atTheStart.test(before));
    if (!dated && !isPart && !has(clause, 'work')) continue;
    isTimed ||= !!hours.isSaid;
    if (dated) {
      trip = dated.trip;
      for (const date of dated.on) busy.set(date, hours);
      continue;
    }
    // "5 days in Vienna with 2 days of meetings"
    const count = readLength(near) ?? (isPart ? 1 : readLength(clause));
    const after = clauses.slice(at + 1).join(' , ');
    const more = isFree(after) ? freeDaysIn(after) : null;
    undated = { hours, count, isLast: atTheEnd.test(before) };
    if (count && more) days = count + more;
  }
  if (!trip && !undated) return null;
  const busyOn: ReadWork['busyOn'] = (length, fromDate) =>
    Array.from({ length }, (_, at) => {
      const dated = fromDate && busy.get(addDays(fromDate, at));
      if (dated || !undated) return dated || null;
      const { hours, count, isLast } = undated;
      const isAmong = isLast ? at >= length - (count ?? length) : at < (count ?? length);
      return isAmong ? hours : null;
    });
  return { trip, days, isTimed, busyOn };
}
