import { addDays, weekdayOf } from '../../../planner/guide/calendar';
import { dateOf, dayOfMonth } from '../../../planner/reading/nextDate';
import type { Part } from '../../order';
import type { Rule } from './join';
import type { SeenPlan } from '../seenPlan';

const weekdays = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];
const weekday = (date: string) => weekdays.indexOf(weekdayOf(date)) + 1;

export const span = (from: number, to: number): number[] =>
  Array.from({ length: Math.max(0, to - from + 1) }, (_, at) => from + at);

const inTown = ({ days }: SeenPlan, town: string): number[] =>
  days.flatMap((day, at) => (day.town === town ? [at] : []));

/** From 1, and from -1 backwards; undefined where there is none. */
function nth<T>(list: T[], n: number): T | undefined {
  return n < 0 ? list.at(n) : list[n - 1];
}

/** The first two, or the last two; "dinner to nine, first day" is about an hour, where a trip has fewer days. */
function some(list: number[], n: number, count: number): number[] | undefined {
  if (count > list.length) return undefined;
  return n < 0 ? list.slice(-count) : n === 1 ? list.slice(0, count) : undefined;
}

/** Of a month: a 75th is a birthday. */
const LAST_DAY = 31;

const HALF_A_YEAR = 182;

/** What is said without a year or a month is near the trip, and is still to come unless the trip has begun. */
function nearTrip({ days, today }: SeenPlan, year?: string) {
  const start = days[0]?.date ?? today;
  const since = (date: string) => {
    const ahead = date > today ? date : today;
    return ahead < start ? ahead : start;
  };
  return {
    dated: (day: number, month: number) =>
      dateOf(since(addDays(start, -HALF_A_YEAR)), month, day, year) ?? undefined,
    ofMonth: (day: number) =>
      day <= LAST_DAY ? (dayOfMonth(since(`${start.slice(0, 8)}01`), day) ?? undefined) : undefined,
  };
}

/**
 * How days are named. Those of the plan are `days`, from 0, and all others a `date`. A `year` that is said
 * is that of all dates.
 */
export function dayMarks(plan: SeenPlan, year?: string): Rule[] {
  const { days, today } = plan;
  const { dated, ofMonth } = nearTrip(plan, year);
  const all = span(0, days.length - 1);
  const dates = days.map(({ date }) => date ?? '');
  const start = dates[0] ?? '';
  /** The last night is the last one with a dinner: who leaves at noon has none. */
  const evenings = (list: number[]) => {
    const found = list.filter((at) => days[at].meals.some(({ meal }) => meal === 'dinner'));
    return found.length ? found : list;
  };
  const nthPart = (list: number[], n: number, part: Part) =>
    paired(one(nth(n === -1 && part === 'evening' ? evenings(list) : list, n)), part);
  const one = (at: number | undefined) => (at === undefined || !(at in days) ? undefined : [at]);
  const known = (date = '') => (start && dates.includes(date) ? [dates.indexOf(date)] : undefined);
  const both = (first: number, second: number, month: number) => {
    const found = [first, second].map((day) => dates.indexOf(dated(day, month) ?? '-'));
    return found.includes(-1) ? undefined : found;
  };
  const at = (dayOfMonth: number) => {
    const found = dates.findIndex((date) => Number(date.slice(8)) === dayOfMonth);
    return found < 0 ? undefined : found;
  };
  const isAhead = (at: number) => dates[at] >= today;
  const onWeekday = (n: number) => {
    if (!start && days.length === 1) return [0];
    const found = all.filter((at) => dates[at] && weekday(dates[at]) === n);
    return one(found.find(isAhead) ?? found[0]);
  };
  /** "Can we start on Sunday?": the one next to the first day. */
  const nearStart = (n: number) =>
    start
      ? [1, 2, 3, 4, 5, 6]
          .flatMap((away) => [addDays(start, -away), addDays(start, away)])
          .find((date) => weekday(date) === n)
      : undefined;
  const inside = (town: string, n: number) => one(nth(inTown(plan, town), n));
  const dayOf = (where: string | { key: string }) =>
    typeof where === 'string'
      ? inside(where, 1)
      : one(days.findIndex(({ stops }) => stops.some(({ key }) => key === where.key)));
  const besideDayOf = (place: { key: string }, by: number) => one((dayOf(place)?.[0] ?? -2) + by);
  const until = (from: number[], to: number) =>
    to > from[0] + 1 && to <= days.length ? span(from[0], to - 1) : undefined;
  return [
    ['number and|to number month', 'days', (a, _, b, month) => both(a, b, month)],
    ['month number and|to number', 'days', (month, a, _, b) => both(a, b, month)],
    ['number|ordinal ~month', 'days', (day, month) => known(dated(day, month))],
    ['month ~number|ordinal day|dated', 'days', (month, day) => known(dated(day, month))],
    ['month ~number|ordinal', 'days', (month, day) => known(dated(day, month))],
    ['number|ordinal ~month', 'date', (day, month) => dated(day, month)],
    ['month ~number|ordinal day|dated', 'date', (month, day) => dated(day, month)],
    ['month ~number|ordinal', 'date', (month, day) => dated(day, month)],
    [
      'ordinal number|both day ~town',
      'days',
      (n, count, _, town) => some(inTown(plan, town), n, count ?? 2),
    ],
    ['ordinal number|both day|dated', 'days', (n, count) => some(all, n, count ?? 2)],
    // "المحطة 2 في اليوم 1" is the second stop, and not the first two days.
    [
      'stop number ordinal day',
      'pick days',
      (_, n, day) => {
        const on = one(nth(all, day));
        return on && [[{ kind: 'stop', nth: n }], on];
      },
    ],
    ['number|both ordinal day', 'days', (count, n) => some(all, n, count ?? 2)],
    ['ordinal day ~town', 'days', (n, _, town) => inside(town, n)],
    // "Our three days in Berlin"
    [
      'town ~number day',
      'days',
      (town, n) => (inTown(plan, town).length === n ? inTown(plan, town) : undefined),
    ],
    // "到马德里那天"
    ['to|travel ~town ~there', 'days', (_, town) => inside(town, 1)],
    ['town ~ordinal day', 'days', (town, n) => inside(town, n)],
    // "Porto's first day"
    ['town is ordinal day', 'days', (town, _, n) => inside(town, n)],
    [
      'ordinal part ~town',
      'days part',
      (n, part: Part, town) => nthPart(inTown(plan, town), n, part),
    ],
    [
      'town ~ordinal part',
      'days part',
      (town, n, part: Part) => nthPart(inTown(plan, town), n, part),
    ],
    ['ordinal and ~ordinal day', 'days', (a, _, b) => pairOf(nth(all, a), nth(all, b))],
    // "Swap the first day with the second"
    [
      'ordinal day with|and ~ordinal',
      'days',
      (a, _day, _with, b) => pairOf(nth(all, a), nth(all, b)),
    ],
    // "The beach on the day after the Alhambra"
    ['day after ~place', 'days', (_, _after, place: { key: string }) => besideDayOf(place, 1)],
    ['day before ~place', 'days', (_, _before, place: { key: string }) => besideDayOf(place, -1)],
    // "The day we go to Versailles"
    ['place|town ~dayof', 'days', dayOf],
    // "バチカンの日、"
    ['place ~dated', 'days', dayOf],
    ['dayof', 'days', () => one(0)],
    ['ordinal day', 'days', (n) => one(nth(all, n))],
    ['ordinal part', 'days part', (n, part: Part) => nthPart(all, n, part)],
    ['day number day', 'span', (_, n) => n],
    ['day number', 'days', (_, n) => one(n - 1)],
    // "フィレンツェの2日目"
    ['town ~number dayth', 'days', (town, n) => inside(town, n)],
    ['number dayth', 'days', (n) => one(n - 1)],
    // "El día 13", "samedi 10"
    ['day number', 'days', (_, n) => (n > days.length ? one(at(n)) : undefined)],
    [
      'weekday number',
      'days',
      (of, n) => one(all.find((day) => weekday(dates[day]) === of && at(n) === day)),
    ],
    // "Day 12" of a week is no hour.
    ['day number', 'beyond', (_, n) => (n > days.length ? n : undefined)],
    ['number dayth', 'beyond', (n) => (n > days.length ? n : undefined)],
    // "8号"
    [
      'number and|, number dated',
      'days',
      (a: number, _: unknown, b: number) => pairOf(at(a), at(b)),
    ],
    ['number dated', 'days', (n) => one(at(n))],
    ['number dated', 'date', ofMonth],
    ['days to number', 'days', (from, _, to) => until(from, to)],
    [
      'days and|, number',
      'days',
      (found: number[], _: unknown, n: number) =>
        n - 1 in days && n > found.at(-1)! ? [...found, n - 1] : undefined,
    ],
    ['weekday', 'days', onWeekday],
    ['weekday', 'date', nearStart],
    ['ahead', 'days', (n) => known(addDays(today, n))],
    ['ahead', 'date', (n) => addDays(today, n)],
    [
      'weekend',
      'days',
      () => (start ? all.filter((at) => weekday(dates[at]) > 5 && isAhead(at)) : undefined),
    ],
  ] as Rule[];

  function pairOf(a?: number, b?: number) {
    return a === undefined || b === undefined ? undefined : [a, b];
  }
  function paired(found: number[] | undefined, part: Part) {
    return found && [found, part];
  }
}

/** What is left: "the 12th", and "from Monday to Wednesday" where nothing moves. */
export const lateDayMarks = (plan: SeenPlan): Rule[] => {
  const on = (day: number) => plan.days.findIndex(({ date }) => Number(date?.slice(8)) === day);
  return [
    ['figure', 'days', (day: number) => (on(day) < 0 ? undefined : [on(day)])],
    ['figure', 'date', (day: number) => (day > 7 ? nearTrip(plan).ofMonth(day) : undefined)],
  ] as Rule[];
};
