import { windowFor } from '../../planner/guide/openHours';
import {
  entriesOf,
  entryAt,
  isSame,
  isUnmoved,
  lasting,
  type DayEntry,
} from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { leastNoticed } from './noticed';
import { arrange } from './arrange';
import { firstHour, inSteps, openOn, shorter } from './dayItems';
import { limitsIfAsked, limitsOf, notBefore, withEntries, type Limits } from './fitting';
import { inSameOrder } from './inSameOrder';
import { mealOf } from './mealOf';
import { isAtSetHour, isDayTrip } from './whatStays';

const STEP = 15;
/** So much sooner or later a meal may begin that lasts longer, and so much later anything else. */
const ABOUT = 60;
/** So much a meal may shift for something else that lasts longer, if it can be only a little. */
const hungry = [30, 60];

/** An entry for so many minutes, from its hour on or sooner. No day begins earlier for it. */
function seatsFor(task: Work, day: StoredDay, entry: DayEntry, minutes: number): DayEntry[] {
  const from = entry.from!;
  const more = inSteps(minutes - (entry.to! - from));
  const begins = firstHour(entriesOf(day));
  const first = Math.max(begins, limitsOf(day, task.telling).start);
  const sooner = mealOf(entry) ? Math.min(more, ABOUT) : more;
  const most = isAtSetHour(entry) ? 0 : Math.max(0, Math.min(sooner, from - first));
  return Array.from({ length: Math.floor(most / STEP) + 1 }, (_, at) => {
    const hour = from - at * STEP;
    return lasting(at ? entryAt(entry, hour, hour) : entry, minutes);
  });
}

/** Who spends the day out of town has lunch there. */
function withoutLunchBack(day: StoredDay, trip: DayEntry): DayEntry[] | null {
  const isLunch = ({ is, meal, from }: DayEntry) =>
    is === 'meal' && meal === 'lunch' && from! >= trip.to!;
  const entries = entriesOf(day);
  return isDayTrip(trip) && entries.some(isLunch) ? entries.filter((one) => !isLunch(one)) : null;
}

/**
 * The day with more time for an entry, and all others about where they were: later, or with a little less time
 * where there is too little for all. Null where it closes before, or the day has no room for them.
 */
export function withLonger(
  task: Work,
  day: StoredDay,
  entry: DayEntry,
  minutes: number,
): StoredDay | null {
  const open = openOn(day, task.telling);
  const others = entriesOf(day).filter((one) => !isSame(one, entry));
  const isKept = (order: DayEntry[]) =>
    others.every((one) => !isAtSetHour(one) || order.some((now) => isUnmoved(one, now)));
  const seats = seatsFor(task, day, entry, minutes).filter((seat) =>
    windowFor(open(seat), seat.from!, seat.to!),
  );
  const now = inSteps(limitsOf(day, task.telling).start);
  /** What is left of it, where it has begun. */
  const leftOf = (seat: DayEntry) =>
    seat.from! < now ? entryAt(seat, Math.min(now, seat.to!), seat.to!) : seat;
  const began = firstHour(entriesOf(day));
  const isBehind = (one: DayEntry) => one.from! > entry.from!;
  const about = (all: DayEntry[]) =>
    seats.flatMap((seat) =>
      hungry.flatMap((most) => {
        const limits = notBefore(began, limitsOf(day, task.telling));
        const options = { limits, stays: isBehind, hungry: most };
        const order = inSameOrder(day, all, leftOf(seat), task, options);
        const whole = order?.map((one) => (isSame(one, seat) ? seat : one));
        return whole && isKept(whole) ? [whole] : [];
      }),
    );
  const arranged = (limits: Limits): DayEntry[][] => {
    const from = entry.from!;
    const [last] = seats.slice(-1);
    if (!last || last.from! < now) return [];
    const begins = isAtSetHour(entry)
      ? ([from, from] as const)
      : ([last.from!, from + ABOUT] as const);
    const wanted = { entry: lasting(entry, minutes), begins };
    const order = arrange(day, others, [wanted], task, notBefore(began, limits));
    return order ? [order] : [];
  };
  const least = (ways: DayEntry[][]) => leastNoticed(entriesOf(day), ways);
  const { telling } = task;
  const entries =
    least(about(others)) ??
    least([...about(others.map(shorter)), ...arranged(limitsOf(day, telling))]) ??
    least(arranged(limitsIfAsked(day, telling)));
  if (entries) return withEntries(day, entries, telling);
  const left = withoutLunchBack(day, entry);
  return left && withLonger(task, withEntries(day, left, telling), entry, minutes);
}
