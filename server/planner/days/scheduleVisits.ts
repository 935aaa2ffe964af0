import { kilometres, minutesBetween, type Position } from '../guide/distance';
import type { DayItem, DayLimits, Visit } from './schedule.types';
import { costOnKnownDay, costOnNewDay } from './scheduleCosts';
import { certainTimes, latestOf, opening, type Time } from './scheduleTimes';

/** A day while its order is looked for. Lists go by the items' indexes. */
export interface OpenDay extends DayLimits {
  items: DayItem[];
  /** When each item can begin at the latest. */
  latest: number[];
  /** Those that have their hour. */
  fixed: number[];
  /** Of the items, and the hotel. */
  spots: (Position | null)[];
  ways: Way[][];
}

interface Way {
  km: number;
  minutes: number;
}

/** What it costs to eat elsewhere than so far, and to come before something that was to be earlier. */
const [MOVED, OVERTAKEN] = [30, 45];

const STEP = 5;
const inSteps = (minutes: number) => Math.ceil(minutes / STEP) * STEP;

export function openDay(items: DayItem[], limits: DayLimits): OpenDay {
  const { start, end, hotel, longestWait, began } = limits;
  const latest = items.map((item) => (item.isCertain ? Infinity : latestOf(item, end)));
  const fixed =
    began === undefined
      ? []
      : [...items.keys()].filter((index) => items[index].begins?.[0] === latest[index]);
  const spots = [...items.map(({ at }) => at), hotel ?? null];
  const ways = spots.map(() => []);
  return { items, start, end, hotel, longestWait, began, latest, fixed, spots, ways };
}

const spotOf = ({ items }: OpenDay, before: Visit | null) => (before ? before.spot : items.length);

function wayBetween(day: OpenDay, from: number, to: number): Way {
  const known = day.ways[from][to];
  if (known) return known;
  const [here, there] = [day.spots[from], day.spots[to]];
  const way =
    here && there
      ? { km: kilometres(here, there), minutes: minutesBetween(here, there) }
      : { km: 0, minutes: 0 };
  day.ways[from][to] = way;
  return way;
}

const wayTo = (day: OpenDay, before: Visit | null, index: number): Way =>
  wayBetween(day, spotOf(day, before), index);

function arrivalAt(day: OpenDay, before: Visit | null, index: number): number {
  if (!before) return day.start;
  const { at, way } = day.items[index];
  const wayOut = at && (day.items[before.spot]?.way ?? way);
  return inSteps(before.to + (wayOut ?? wayTo(day, before, index).minutes));
}

/** What it costs to come before others that were to be earlier. */
function overtaking({ items }: OpenDay, before: Visit | null, { was }: DayItem): number {
  let cost = 0;
  for (let one = before; one; one = one.before) if (items[one.index].was! > was!) cost += OVERTAKEN;
  return cost;
}

/** Whether something comes after another item than so far. */
function isMoved({ items }: OpenDay, before: Visit | null, { after }: DayItem): boolean {
  let last = before;
  while (last && items[last.index].after !== undefined) last = last.before;
  return after !== (last ? items[last.index].what : null);
}

function visitAt(
  day: OpenDay,
  before: Visit | null,
  index: number,
  arrival: number,
  time: Time,
  or: Visit | null,
): Visit {
  const item = day.items[index];
  const { from, to, meal } = time;
  const way = wayTo(day, before, index);
  let { cost } = time;
  if (day.began === undefined)
    cost += costOnNewDay(item, from, arrival, way.km, !before, day.longestWait);
  else
    cost +=
      costOnKnownDay(item, from, to, before ? null : day.began) +
      (before ? way.minutes : 0) +
      overtaking(day, before, item);
  if (item.after !== undefined && isMoved(day, before, item)) cost += MOVED;
  const eaten = before ? before.eaten : '';
  return {
    index,
    from,
    to,
    cost,
    late: 0,
    spot: item.at ? index : spotOf(day, before),
    meal,
    eaten: meal && !eaten.includes(meal) ? eaten + meal : eaten,
    before,
    or,
  };
}

/** When an item has to begin to be over in time for others that have their hour, if that is earlier than it was. */
function timesBefore(day: OpenDay, index: number, was: number): number[] {
  const { minutes } = day.items[index];
  return day.fixed
    .map((other) => {
      const way = wayBetween(day, index, other).minutes;
      return Math.floor((day.latest[other] - way - minutes) / STEP) * STEP;
    })
    .filter((from) => from < was)
    .sort((one, other) => one - other);
}

/** An item as it comes after another one, at the time that suits it best. */
export function visitAfter(day: OpenDay, before: Visit | null, index: number): Visit {
  const item = day.items[index];
  const { was, minutes } = item;
  const arrival = arrivalAt(day, before, index);
  let visit: Visit | null = null;
  if (item.isCertain) {
    for (const time of certainTimes(item, arrival, before)) {
      const last = time.sooner ? { ...before!, to: before!.to - time.sooner } : before;
      visit = visitAt(day, last, index, arrival, time, visit);
    }
    return visit!;
  }
  const soonest = opening(item, arrival, day.end);
  if (!soonest) {
    const missed = { from: arrival, to: arrival + minutes, cost: 0, meal: null };
    visit = visitAt(day, before, index, arrival, missed, null);
    visit.late = Math.max(1, arrival - day.latest[index]);
    return visit;
  }
  visit = visitAt(day, before, index, arrival, soonest, null);
  if (was === undefined) return visit;
  for (const from of [...timesBefore(day, index, was), was]) {
    const time = from > visit.from ? opening(item, from, day.end) : null;
    if (time) visit = visitAt(day, before, index, arrival, time, visit);
  }
  return visit;
}

/** A visit and all that come before it, from the first one on. */
export function inTurn(last: Visit | null): Visit[] {
  const visits: Visit[] = [];
  for (let one = last; one; one = one.before) visits.push(one);
  return visits.reverse();
}
