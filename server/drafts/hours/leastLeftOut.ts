import type { DayEntry } from '../../trips/hours/dayEntries';
import { worthOf } from './fitting';
import { canGo } from './whatStays';

/** More has to go than that where hardly any of a day is left. */
const MOST = 3;

/** So much more the first sight of a town is missed than the eleventh: twice as much. */
const FAME = 110;

/** What is lost without a visit: an hour in the tower is missed more than a glance at the square. */
const lossOf = ({ stop, from, to }: DayEntry) =>
  ((to ?? 0) - (from ?? 0)) / Math.max(1, FAME - worthOf(stop!));

/**
 * The way that `place` finds for the entries of a day with the least lost: as few left out as can be, or one more
 * where they are worth less.
 */
export function leastLeftOut<Placed>(
  entries: DayEntry[],
  place: (kept: DayEntry[]) => Placed | null,
): Placed | null {
  const visits = entries.filter(canGo).sort((one, other) => lossOf(one) - lossOf(other));
  let [best, least] = [null as Placed | null, Infinity];
  const most = Math.min(MOST, visits.length);
  let first: number | null = null;
  let sets: number[][] = [[]];
  for (let size = 0; size <= Math.min(most, (first ?? most) + 1); size += 1) {
    for (const set of sets) {
      const left = set.map((at) => visits[at]!);
      const lost = left.reduce((sum, one) => sum + lossOf(one), 0);
      const found = lost < least ? place(entries.filter((one) => !left.includes(one))) : null;
      if (found) [best, least] = [found, lost];
    }
    if (best && first === null) first = size;
    sets = sets.flatMap((set) =>
      [...visits.keys()].filter((at) => at > (set.at(-1) ?? -1)).map((at) => [...set, at]),
    );
  }
  return best;
}
