import type { Window } from '../guide/openHours';
import type { DayItem, Visit } from './schedule.types';
import { hungry } from './scheduleCosts';

/** When something can be, for who arrives at some time. */
export interface Time {
  from: number;
  to: number;
  /** What this time costs, whatever comes before. */
  cost: number;
  meal: Visit['meal'];
  /** By how many minutes the visit before has to end sooner. */
  sooner?: number;
}

/** Less of a visit isn't worth the way. */
const GLANCE = 20;
const ANY_TIME: Readonly<Window> = [0, Infinity];
/** A table from then on is one for dinner. */
const AFTERNOON = 960;
/** What it costs to be in two places at once, and to come when all is closed, */
const [BOTH_AT_ONCE, CLOSED] = [5000, 1000];
/** to have the same meal twice, to eat between meals, and to have lunch where dinner was planned. */
const [SAME_MEAL, NO_MEAL_TIME, OTHER_MEAL] = [600, 600, 30];

/** The first of these hours that leave time for so much of it. */
function within(hours: Window[], minutes: number, least: number, arrival: number): Time | null {
  for (const [opens, closes] of hours) {
    const from = Math.max(opens, arrival);
    const to = Math.min(from + minutes, closes);
    if (to - from >= least) return { from, to, cost: 0, meal: null };
  }
  return null;
}

/** When one can first be there, and the day is long enough. */
export function opening(item: DayItem, arrival: number, end: number): Time | null {
  const { minutes, least = minutes, windows, begins = ANY_TIME } = item;
  const time = within(windows, minutes, least, Math.max(arrival, begins[0]));
  if (!time || time.from > begins[1]) return null;
  time.to = Math.min(time.to, end);
  return time.to - time.from >= least ? time : null;
}

/** When something can begin at the latest; long ago where it never can. */
export function latestOf(item: DayItem, end: number): number {
  const { windows, minutes, least = minutes, begins = ANY_TIME } = item;
  let latest = -Infinity;
  for (const [, closes] of windows) latest = Math.max(latest, Math.min(closes, end) - least);
  return Math.min(latest, begins[1]);
}

/** When something can be that stays on the day, come what may. */
export function certainTimes(item: DayItem, arrival: number, before: Visit | null): Time[] {
  const { minutes, windows, begins, sittings } = item;
  if (begins) {
    // It stands, whatever comes before it.
    const [from] = begins;
    const meal = sittings ? (from < AFTERNOON ? 'lunch' : 'dinner') : null;
    const time: Time = { from, to: from + minutes, cost: 0, meal };
    if (!before || before.to <= from) return [time];
    const length = before.to - before.from;
    const sooner = arrival - from;
    if (length - sooner < GLANCE) return [{ ...time, cost: BOTH_AT_ONCE }];
    return [{ ...time, cost: (CLOSED * sooner) / length, sooner }];
  }
  const time = within(windows, minutes, minutes, arrival) ??
    within(windows, minutes, 1, arrival) ?? {
      from: arrival,
      to: arrival + minutes,
      cost: CLOSED,
      meal: null,
    };
  time.cost += (CLOSED * (minutes - (time.to - time.from))) / (minutes || 1);
  if (!sittings) return [time];
  time.cost += NO_MEAL_TIME;
  const times = [time];
  for (const { meal, windows: tables, usual } of sittings) {
    const seated = within(tables, minutes, minutes, arrival);
    if (!seated) continue;
    seated.meal = meal;
    seated.cost = hungry(usual, seated.from);
    if (before?.eaten.includes(meal)) seated.cost += SAME_MEAL;
    if (item.meal && item.meal !== meal) seated.cost += OTHER_MEAL;
    times.push(seated);
  }
  return times;
}
