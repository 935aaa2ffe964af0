import { kilometres, minutesBetween, type Position } from '../guide/distance';
import type { Window } from '../guide/openHours';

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

/** The order with the shortest way that meets opening hours, meals and good light. Null: no order does. */
export function orderDay<T>(items: DayItem<T>[], bounds: DayBounds): DayFit<T> | null {
  const spots = [...items.map((item) => item.at), bounds.hotel];
  const ways = spots.map((from) =>
    spots.map((to) =>
      from && to
        ? { km: kilometres(from, to), minutes: minutesBetween(from, to) }
        : { km: 0, minutes: 0 },
    ),
  );
  let found: DayFit<T> | null = null;
  const taken: TimedItem<T>[] = [];
  const used = items.map(() => false);

  const step = (spot: number, time: number, cost: number) => {
    if (found && cost >= found.cost) return;
    if (taken.length === items.length) {
      found = { items: [...taken], cost };
      return;
    }
    const isFirst = taken.length === 0;
    items.forEach((item, index) => {
      if (used[index]) return;
      const way = ways[spot]![index]!;
      const arrival = isFirst ? time : Math.ceil((time + way.minutes) / 5) * 5;
      const from = beginning(item, arrival);
      if (from === null || from + item.minutes > bounds.end) return;
      taken.push({ ...item, from, to: from + item.minutes });
      used[index] = true;
      // The way from the hotel counts less: it is a ride after breakfast, not a part of the walk.
      const wayCost = way.km * (isFirst ? 3 : 12);
      const tooLong = isFirst ? 0 : Math.max(0, from - arrival - (bounds.longestWait ?? Infinity));
      const idle = isFirst && !item.at && from > arrival ? IDLE_MORNING : 0;
      const timeCost = waitingCost(from - arrival, from, isFirst) + mistimed(item, from) + tooLong;
      step(item.at ? index : spot, from + item.minutes, cost + wayCost + timeCost + idle);
      used[index] = false;
      taken.pop();
    });
  };
  step(items.length, bounds.start, 0);
  return found;
}
