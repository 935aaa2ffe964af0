import { kilometres, minutesBetween, type Position } from '../guide/distance';
import type { Window } from '../guide/openHours';
import { goodOrder, type Visit, type VisitAfter } from './goodOrder';

/** Something to fit into a day. Without a position it happens wherever the traveller is then. */
export interface DayItem<T = unknown> {
  what: T;
  at: Position | null;
  minutes: number;
  windows: Window[];
  best: 'morning' | 'midday' | 'afternoon' | 'evening' | 'any';
  /** The usual time for it, as a meal has one. */
  usual?: number;
  /** What the traveller wrote about it. */
  remark?: string;
  /** They wrote the time, too. */
  isWritten?: boolean;
}

export interface TimedItem<T> extends DayItem<T> {
  from: number;
  to: number;
}

export interface DayFit<T> {
  items: TimedItem<T>[];
  cost: number;
}

export interface DayBounds {
  start: number;
  end: number;
  hotel: Position;
  /** In minutes; longer ones between two visits are worth a longer way. */
  longestWait?: number;
}

const bestTimes = {
  morning: [0, 720],
  midday: [630, 870],
  afternoon: [780, 1110],
  evening: [1020, 1620],
  any: [0, 1620],
} as const;

/** How far a visit lies from the time at which it is at its best. */
function mistimed({ best, usual }: DayItem, from: number): number {
  if (usual !== undefined) return Math.max(0, Math.abs(from - usual) - 30) / 6;
  const [earliest, latest] = bestTimes[best];
  const off = Math.max(earliest - from, from - latest, 0);
  return off === 0 ? 0 : 8 + off / 12;
}

/** When a visit can begin: on arrival, or at the next opening that leaves time for it. */
function beginning(item: DayItem, arrival: number): number | null {
  for (const [open, close] of item.windows) {
    const from = Math.max(open, arrival);
    if (from + item.minutes <= close) return from;
  }
  return null;
}

/** Idle time hurts most in the morning and hardly before the evening, when people rest a while. */
function waitingCost(waiting: number, from: number, isFirst: boolean): number {
  if (isFirst) return waiting / 3 + Math.max(0, waiting - 60) / 2;
  return from >= 1050
    ? waiting / 12 + Math.max(0, waiting - 120) / 4
    : waiting / 4 + Math.max(0, waiting - 60) / 2;
}

/** Nobody sits in the hotel until lunch while there is something to see. */
const IDLE_MORNING = 40;

/** Enough for every order of eight visits, of which a planned day has fewer. */
const MOST_STEPS = 40_000;
/** Of more items not even a good part of all orders would be tried. */
const MOST_TRIED = 12;

interface Way {
  km: number;
  minutes: number;
}

/** When and at what cost each of the items comes after another one. */
function visitsOf(items: DayItem[], latest: number[], bounds: DayBounds): VisitAfter {
  const spots = [...items.map((item) => item.at), bounds.hotel];
  const ways = spots.map((): Way[] => []);
  const wayBetween = (from: Position | null, to: Position | null): Way =>
    from && to
      ? { km: kilometres(from, to), minutes: minutesBetween(from, to) }
      : { km: 0, minutes: 0 };
  return (before, index) => {
    const item = items[index]!;
    const spot = before?.spot ?? items.length;
    const way = (ways[spot]![index] ??= wayBetween(spots[spot]!, item.at));
    const arrival = before ? Math.ceil((before.to + way.minutes) / 5) * 5 : bounds.start;
    const open = beginning(item, arrival);
    const from = open ?? arrival;
    const isFirst = !before;
    // The way from the hotel counts less: it is a ride after breakfast, not a part of the walk.
    const wayCost = way.km * (isFirst ? 3 : 12);
    const tooLong = isFirst ? 0 : Math.max(0, from - arrival - (bounds.longestWait ?? Infinity));
    const idle = isFirst && !item.at && from > arrival ? IDLE_MORNING : 0;
    const timeCost = waitingCost(from - arrival, from, isFirst) + mistimed(item, from) + tooLong;
    const isLate = open === null || from + item.minutes > bounds.end;
    return {
      index,
      from,
      to: from + item.minutes,
      cost: wayCost + timeCost + idle,
      late: isLate ? Math.max(1, from - latest[index]!) : 0,
      spot: item.at ? index : spot,
    };
  };
}

/**
 * The order with the shortest way that meets opening hours, meals and good light: of a few items the
 * best, of many a good one. Null: no order was found.
 */
export function orderDay<T>(items: DayItem<T>[], bounds: DayBounds): DayFit<T> | null {
  const latest = items.map(({ windows, minutes }) =>
    Math.max(...windows.map(([, close]) => Math.min(close, bounds.end) - minutes)),
  );
  const minutes = items.reduce((sum, item) => sum + item.minutes, 0);
  const isTooMuch = bounds.start + minutes > bounds.end;
  if (isTooMuch || latest.some((time) => time < bounds.start)) return null;

  const visitAfter = visitsOf(items, latest, bounds);
  let found: { order: Visit[]; cost: number } | null = null;
  let steps = 0;
  const taken: Visit[] = [];
  const used = items.map(() => false);
  const step = (time: number, left: number, cost: number) => {
    if (found && cost >= found.cost) return;
    if (taken.length === items.length) {
      found = { order: [...taken], cost };
      return;
    }
    if (time + left > bounds.end) return;
    if (latest.some((last, index) => !used[index] && last < time)) return;
    for (const [index, item] of items.entries()) {
      if (used[index]) continue;
      steps += 1;
      if (steps > MOST_STEPS) return;
      const visit = visitAfter(taken.at(-1) ?? null, index);
      if (visit.late > 0) continue;
      taken.push(visit);
      used[index] = true;
      step(visit.to, left - item.minutes, cost + visit.cost);
      used[index] = false;
      taken.pop();
    }
  };
  const isCrowded = items.length > MOST_TRIED;
  if (!isCrowded) step(bounds.start, minutes, 0);
  const best = isCrowded || steps > MOST_STEPS ? goodOrder(latest, visitAfter) : found;
  return (
    best && {
      items: best.order.map(({ index, from, to }) => ({ ...items[index]!, from, to })),
      cost: best.cost,
    }
  );
}
