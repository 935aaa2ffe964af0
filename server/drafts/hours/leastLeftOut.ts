import type { DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import { mealOf } from './arrange';
import { worthOf } from './fitting';

/** More has to go than that where hardly any of a day is left. */
const MOST = 3;

/** Nobody loses a booking, a meal or the day out of town for an hour that is free. */
export const canGo = (entry: DayEntry) =>
  !!entry.stop &&
  !entry.stop.booking &&
  !mealOf(entry) &&
  knownPlace(entry.stop)?.type !== 'day_trip';

/** The first way that `place` finds for the entries of a day with as few left out as can be, the least worth first. */
export function leastLeftOut<Placed>(
  entries: DayEntry[],
  place: (kept: DayEntry[]) => Placed | null,
): Placed | null {
  const visits = entries
    .filter(canGo)
    .sort((one, other) => worthOf(one.stop!) - worthOf(other.stop!));
  let sets: number[][] = [[]];
  for (let size = 0; size <= Math.min(MOST, visits.length); size += 1) {
    for (const set of sets) {
      const found = place(entries.filter((one) => !set.some((at) => visits[at] === one)));
      if (found) return found;
    }
    sets = sets.flatMap((set) =>
      [...visits.keys()].filter((at) => at > (set.at(-1) ?? -1)).map((at) => [...set, at]),
    );
  }
  return null;
}
