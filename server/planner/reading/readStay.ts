import { addDays, daysFromTo, sundayFrom, weekdayOf } from '../guide/calendar';
import { has, wordsOf } from '../words/lexicon';
import { type BusyDays, readBusyDays } from './busyDays';
import { extraDays } from './clausesIn';
import { endOf, isFree, spanOf, type Span } from './engagedDays';
import { markMonths } from './markMonths';
import { dateIn, readDates, type ReadDates } from './readDates';
import { readLength } from './readLength';
import { aroundDay, datedLegs, type SaidSpan, spanAround } from './saidSpan';
import { fromToday, markDays } from './spokenDays';
import { lastDay, withoutDay } from './wayBack';

/** When a trip is, and on which of its days somebody has to be somewhere. */
interface ReadStay {
  dates: ReadDates;
  /** How long the trip is where it only follows from its engagements: the work, and the free days after it. */
  least: number | null;
  /** The first day of a trip of so many days. */
  fromDate: (days: number) => string | null;
  /** The days of each part, where the parts have their own dates. */
  legs?: number[];
  /** For each day of the trip, when the traveller is busy. */
  busyOn: BusyDays['busyOn'] | null;
}

const nextMonth = new RegExp(wordsOf('nextMonth'), 'gu');

/** In characters. Who writes more pastes a plan, and every part of it would be searched for dates. */
const longestStory = 1500;

/**
 * When a trip is, `text` being plain and without places, of which it named so many. The first that is
 * said decides: its first and last day; its days, around which its engagements lie; and else those.
 */
export function readStay(asked: string, today: string, places = 1): ReadStay {
  const text = asked.replace(nextMonth, ` m${(Number(today.slice(5, 7)) % 12) + 1} `);
  if (text.length > longestStory) return ofDates(readDates(text, today), today);
  const busy = readBusyDays(text, today);
  const busyOn = busy?.busyOn ?? null;
  const rest = busy?.rest ?? text;

  const said =
    (places > 1 && datedLegs(text, today, places)) ||
    spanAround(text, today) ||
    (busy && aroundDay(text, today));
  if (said) return { ...ofSpan(said, readDates(rest, today).rest, places), busyOn };

  const own = untilTheEnd(readDates(rest, today));
  const around = busy?.span
    ? (untilLaterDay(busy.after, busy.span, own, today) ?? datesAround(rest, busy.span, today))
    : null;
  const dates = whole(around ? untilTheEnd(around) : own);
  if (!busy?.span) return { ...ofDates(dates, today), least: busy && withMoreDays(busy), busyOn };
  if (dates.fromDate && !dates.isBack)
    return { ...ofDates(dates, today), least: daysUntilAfter(busy.span, dates, rest), busyOn };

  return { ...ofEngagements(busy, busy.span, dates, today), busyOn };
}

/** "12 to 16 April, meetings Monday to Wednesday": nothing else makes it longer. */
function ofSpan({ fromDate, days, without }: SaidSpan, rest: string, places: number) {
  const total = days.reduce((sum, each) => sum + each);
  return {
    dates: {
      fromDate,
      days: total,
      month: null,
      back: null,
      isBack: false,
      rest: without(rest),
    },
    least: null,
    fromDate: () => fromDate,
    ...(places > 1 && days.length === places ? { legs: days } : {}),
  };
}

const ofDates = (dates: ReadDates, today: string): ReadStay => ({
  dates,
  least: null,
  fromDate: (days) => (dates.isBack ? startBefore(dates.fromDate!, days, today) : dates.fromDate),
  busyOn: null,
});

/** Of "back on 14 June", only the end is known. */
function startBefore(lastDate: string, days: number, today: string): string {
  const first = addDays(lastDate, 1 - days);
  return first > today ? first : today;
}

/** With its days, where it has a way back. */
const whole = (dates: ReadDates): ReadDates => {
  const end = dates.fromDate && !dates.isBack ? endOf(dates) : null;
  return end ? { ...dates, days: daysFromTo(dates.fromDate!, end) + 1, back: null } : dates;
};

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

/** "Meetings Monday to Wednesday, Thursday free", "a meeting on Monday, leaving on Wednesday" */
function untilLaterDay(after: string, busy: Span, own: ReadDates, today: string): ReadDates | null {
  if (endOf(own) || dateIn(after, today)?.fromDate !== own.fromDate) return null;
  const end = lastDay(markDays(markMonths(after)), busy.to, addDays(busy.to, -1));
  if (end && dateIn(after, busy.to)?.fromDate === end.date)
    return { ...own, fromDate: end.date, isBack: true };
  const free = has(after, 'freeTime') ? spanOf(readDates(after, busy.to)) : null;
  const isNext = free && daysFromTo(busy.to, free.from) === 1;
  return isNext ? { ...own, fromDate: free.to, isBack: true } : null;
}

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
    return { ...dates, fromDate: end.date, isBack: true, rest: withoutDay(marked, end.text) };
  }
  return dates.fromDate <= busy.from && (endOf(dates) ?? busy.to) >= busy.from ? dates : null;
}

/** Nobody comes earlier for what they come for. */
const longestWait = 14;

/** Who arrives for a wedding is there on the day after it. */
function daysUntilAfter(busy: Span, dates: ReadDates, rest: string): number | null {
  const least = daysFromTo(dates.fromDate!, busy.to) + 2;
  return readLength(rest) === null && least > 2 && least <= longestWait ? least : null;
}

const freeDaysIn = (text: string) => readLength(text) ?? (extraDays.test(text) ? 1 : null);

/** "Two days of meetings, then three free days" */
function withMoreDays({ undated, afterUndated }: BusyDays): number | null {
  const more = undated?.count && isFree(afterUndated) ? freeDaysIn(afterUndated) : null;
  return more ? undated!.count! + more : null;
}

/** A trip of which only the engagements have dates, and perhaps the way back. */
function ofEngagements(
  { dated, rest, after }: BusyDays,
  busy: Span,
  said: ReadDates,
  today: string,
) {
  const isWork = dated.some(({ kind }) => kind === 'work');
  const until = said.isBack ? said.fromDate! : isWork ? withFreeDays(after, busy.to) : null;
  const days = until ? daysFromTo(busy.from, until) + 1 : null;
  const dates = untilTheEnd({
    ...said,
    fromDate: busy.from,
    days: null,
    isBack: false,
    month: null,
  });
  if (isWork) return { dates, least: days, fromDate: () => busy.from };
  const isWeekend = has(rest, 'weekend');
  // "A concert on the 18th, back on the 19th" leaves time to come on its day.
  const isShow = dated.every(({ kind }) => kind === 'show');
  return {
    dates,
    least: days === null ? null : days + Number(!isShow),
    fromDate: (length: number) =>
      isShow && days ? busy.from : eveOf(busy.from, length, isWeekend, today),
  };
}

/** "Then free time", and nobody says how much. */
const usualFreeDays = 2;

/** The days of the work, and those that somebody stays on. Free evenings lie inside. */
function withFreeDays(after: string, last: string): string {
  if (has(after, 'weekend')) return sundayFrom(last);
  if (!isFree(after) || has(after, 'evening')) return last;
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
