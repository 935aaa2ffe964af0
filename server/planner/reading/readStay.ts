import { addDays, daysFromTo, sundayFrom, weekdayOf } from '../guide/calendar';
import { clocksIn } from '../../../src/wording/clocks';
import { has, wordsOf } from '../words/lexicon';
import { extraDays } from './clausesIn';
import { datedLegs, spanAround } from './saidSpan';
import {
  datesOf,
  endOf,
  isFree,
  moreMeetings,
  spanOf,
  takeFreeDays,
  withDaysBeside,
  type Span,
} from './engagedDays';
import { findEngagements } from './engagements';
import { markMonths } from './markMonths';
import { dateIn, readDates, type ReadDates } from './readDates';
import { readLength } from './readLength';
import { fromToday, markDays } from './spokenDays';
import { spokenHours } from './spokenHours';
import { lastDay } from './wayBack';
import type { Busy } from './wish.types';

/** When a trip is, and on which of its days somebody has to be somewhere. */
export interface ReadStay {
  dates: ReadDates;
  /** How long the trip is where it only follows from its engagements: the work, and the free days after it. */
  least: number | null;
  /** The first day of a trip of so many days. */
  fromDate: (days: number) => string | null;
  /** The days of each part, where the parts have their own dates. */
  legs?: number[];
  /** For each day of the trip, when the traveller is busy. */
  busyOn: ((days: number, fromDate: string | null) => (Busy | null)[]) | null;
}

const nextMonth = new RegExp(wordsOf('nextMonth'), 'gu');

/** "Then free time", and nobody says how much. */
const usualFreeDays = 2;
/** Nobody comes earlier for what they come for. */
const longestWait = 14;
/** In characters. */
const longestStory = 1500;
/** With its days, where it has a way back. */
const whole = (dates: ReadDates): ReadDates => {
  const end = dates.fromDate && !dates.isBack ? endOf(dates) : null;
  return end ? { ...dates, days: daysFromTo(dates.fromDate!, end) + 1, back: null } : dates;
};

const freeDaysIn = (text: string) => readLength(text) ?? (extraDays.test(text) ? 1 : null);

/**
 * The dates around what is on certain days: "a wedding on 19 June, we arrive on Thursday" is the Thursday
 * before. Null where the other dates have nothing to do with it.
 */
function datesAround(rest: string, busy: Span, today: string): ReadDates | null {
  if (fromToday.test(markDays(rest))) return null;
  const weekBefore = addDays(busy.from, -7);
  // Today may be the first day.
  const since = weekBefore >= today ? weekBefore : addDays(today, -1);
  const dates = readDates(rest, since);
  if (!dates.fromDate || dates.isBack) {
    const marked = markDays(markMonths(rest));
    const last = lastDay(marked, today, addDays(busy.to, -1));
    // "The concert is on Tuesday, we stay until Tuesday" is a week.
    const isSameDay = last?.isUntil && last.date <= busy.to;
    const end = isSameDay ? lastDay(marked, today, busy.to) : last;
    if (!end) return null;
    return { ...dates, fromDate: end.date, isBack: true, rest: marked.replace(end.text, ' ') };
  }
  const holds = dates.fromDate && dates.fromDate <= busy.from;
  return holds && (endOf(dates) ?? busy.to) >= busy.from ? dates : null;
}

/** "Meetings Monday to Wednesday, Thursday free", "a meeting on Monday, leaving on Wednesday" */
function untilLaterDay(after: string, busy: Span, dates: ReadDates): ReadDates | null {
  const end = lastDay(markDays(markMonths(after)), busy.to, addDays(busy.to, -1));
  if (end && dateIn(after, busy.to)?.fromDate === end.date)
    return { ...dates, fromDate: end.date, isBack: true };
  const free = has(after, 'freeTime') ? spanOf(readDates(after, busy.to)) : null;
  const isNext = free && daysFromTo(busy.to, free.from) === 1;
  return isNext ? { ...dates, fromDate: free.to, isBack: true } : null;
}

/**
 * The days of the work, and those that somebody stays on. Free evenings and hours lie inside, and so does
 * what one would like to do in them.
 */
function withFreeDays(after: string, last: string): string {
  if (has(after, 'weekend')) return sundayFrom(last);
  if (!isFree(after) || has(after, 'evening') || clocksIn(spokenHours(after)).length > 0)
    return last;
  const usual = has(after, 'then') || has(after, 'stayOn') ? usualFreeDays : 0;
  return addDays(last, freeDaysIn(after) ?? usual);
}

/** One comes the day before a wedding. Who has two days only stays for the night after it. */
function eveOf(date: string, days: number, isWeekend: boolean, today: string): string {
  const weekday = weekdayOf(date);
  const comesBefore = isWeekend ? weekday === 'sun' || (weekday === 'sat' && days > 2) : days > 2;
  const first = comesBefore ? addDays(date, -1) : date;
  return first > today ? first : date;
}

/** Of "back on 14 June", only the end is known. */
function startBefore(lastDate: string, days: number, today: string): string {
  const first = addDays(lastDate, 1 - days);
  return first > today ? first : today;
}

/**
 * "Friday to Sunday, home on Monday" ends with the way back; "on Friday for the weekend" and
 * "Thursday and Friday, then the weekend" on Sunday.
 */
function untilTheEnd(dates: ReadDates): ReadDates {
  const { fromDate, days, back, isBack, rest } = dates;
  if (days && back) return { ...dates, days: daysFromTo(fromDate!, back) + 1 };
  if (!fromDate || back || isBack || !has(rest, 'weekend')) return dates;
  const untilSunday = daysFromTo(fromDate, sundayFrom(fromDate)) + 1;
  const isBefore = ['thu', 'fri'].includes(weekdayOf(fromDate)) && (days ?? 1) < untilSunday - 1;
  return isBefore ? { ...dates, days: untilSunday } : dates;
}

const plainStay = (dates: ReadDates, today: string): ReadStay => ({
  dates,
  least: null,
  fromDate: (days) => (dates.isBack ? startBefore(dates.fromDate!, days, today) : dates.fromDate),
  busyOn: null,
});

/** `text` is plain and without places, of which it named so many. */
export function readStay(asked: string, today: string, places = 1): ReadStay {
  const text = asked.replace(nextMonth, ` m${(Number(today.slice(5, 7)) % 12) + 1} `);
  const stay = stayIn(text, today);
  if (text.length > longestStory) return stay;
  const said = (places > 1 && datedLegs(text, today, places)) || spanAround(text, today);
  if (!said) return stay;
  const { fromDate, days, without } = said;
  const total = days.reduce((sum, each) => sum + each);
  const rest = without(stay.dates.rest);
  return {
    ...stay,
    dates: { fromDate, days: total, month: null, back: null, isBack: false, rest },
    least: null,
    fromDate: () => fromDate,
    ...(places > 1 && days.length === places ? { legs: days } : {}),
  };
}

/**
 * What is said of the trip's own days decides how long it is; its
 * engagements lie inside, and count only where nothing else does.
 */
function stayIn(text: string, today: string): ReadStay {
  // Who writes more than this pastes a plan, and every part of it would be searched for dates.
  const { found, clauses } =
    text.length > longestStory ? { found: [], clauses: [] } : findEngagements(text, today);
  if (found.length === 0) return plainStay(untilTheEnd(readDates(text, today)), today);
  const hasDated = found.some(({ said }) => said);
  const free = hasDated ? [] : takeFreeDays(clauses, today);
  const engagements = found
    .map((each) =>
      each.said || each.isPart || hasDated || each.count
        ? each
        : { ...each, said: withDaysBeside(each, clauses, today) },
    )
    .filter(({ kind, said }) => kind === 'work' || said);
  const named = engagements.filter(({ said }) => said);
  const dated = [...named, ...moreMeetings(named, clauses, today)];
  const rest = clauses.join(' , ');
  const own = untilTheEnd(readDates(rest, today));
  const busyFrom = (since: string) =>
    dated.map((each) => {
      const isFixed = fromToday.test(each.said!);
      return { each, days: datesOf(each.said!, isFixed ? today : addDays(since, -1), each.count) };
    });
  const first =
    dated.length > 0
      ? busyFrom(addDays(today, 1))
          .flatMap(({ days }) => days)
          .sort()
      : [];
  const busy = first.length > 0 ? { from: first[0]!, to: first.at(-1)! } : null;
  const last = engagements.at(-1);
  const after = last ? [last.after, ...clauses.slice(last.at + 1)].join(' , ') : '';
  const isOnlyAfter = dateIn(after, today)?.fromDate === own.fromDate;
  const around =
    busy &&
    ((!endOf(own) && isOnlyAfter && untilLaterDay(after, busy, own)) ||
      datesAround(rest, busy, today));
  const dates = whole(around ? untilTheEnd(around) : own);

  const undated = engagements.findLast(({ said }) => !said && !hasDated);
  const marked = (date: string, length: number) => {
    const days = new Map<string, Busy>();
    const busyDays = busyFrom(date);
    const isShort = (on: string[]) => on.length < length;
    // "At work from 12 to 16 April, meetings only Monday to Wednesday"
    const isNarrowed = busyDays.some((one) => one.each.kind === 'work' && isShort(one.days));
    const taken = busyDays.filter(
      (one) => !isNarrowed || one.each.kind !== 'work' || isShort(one.days),
    );
    for (const { each, days: on } of taken)
      for (const day of on)
        days.set(day, each.kind === 'work' ? each.hours : { ...each.hours, occasion: each.kind });
    return Array.from({ length }, (_, at) => days.get(addDays(date, at)) ?? null);
  };
  const busyOn: ReadStay['busyOn'] = (length, fromDate) => {
    if (fromDate && dated.length > 0) return marked(fromDate, length);
    if (!undated) return Array.from({ length }, () => null);
    const { hours, count, isLast } = undated;
    const off = fromDate ? free.flatMap((said) => datesOf(said, addDays(fromDate, -1))) : [];
    return Array.from({ length }, (_, at) => {
      if (fromDate && off.includes(addDays(fromDate, at))) return null;
      const isAmong = isLast ? at >= length - (count ?? length) : at < (count ?? length);
      return isAmong ? hours : null;
    });
  };
  const stay = { ...plainStay(dates, today), busyOn };
  if (!busy) {
    const later = undated ? clauses.slice(undated.at + 1).join(' , ') : '';
    const more = undated?.count && isFree(later) ? freeDaysIn(later) : null;
    return { ...stay, least: more ? undated!.count! + more : null };
  }
  // Who arrives for a wedding is there on the day after it.
  if (dates.fromDate && !dates.isBack) {
    const least = daysFromTo(dates.fromDate, busy.to) + 2;
    const isOpen = readLength(rest) === null && least > 2 && least <= longestWait;
    return { ...stay, least: isOpen ? least : null };
  }
  const isWork = dated.some(({ kind }) => kind === 'work');
  const until = dates.isBack ? dates.fromDate! : isWork ? withFreeDays(after, busy.to) : null;
  const days = until ? daysFromTo(busy.from, until) + 1 : null;
  if (isWork)
    return {
      ...stay,
      dates: untilTheEnd({ ...dates, fromDate: busy.from, days: null, isBack: false, month: null }),
      least: days,
      fromDate: () => busy.from,
    };
  const isWeekend = has(rest, 'weekend');
  // "A concert on the 18th, back on the 19th" leaves time to come on its day.
  const isShow = dated.every(({ kind }) => kind === 'show');
  return {
    ...stay,
    dates: untilTheEnd({ ...dates, fromDate: busy.from, days: null, isBack: false, month: null }),
    least: days === null ? null : days + Number(!isShow),
    fromDate: (length) => (isShow && days ? busy.from : eveOf(busy.from, length, isWeekend, today)),
  };
}
