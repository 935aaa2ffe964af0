import type { Window } from '../../planner/guide/openHours';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { daysAt, isAtSea, isSameTown, mostVisits, visitsOf, type Work } from '../plan';
import { notFull } from './askedHours';
import { fullness, gapFor, type Filled } from './roomFor';

/** So much later a day may end for something new. */
const LONGER = 60;

const edgesOf = (entries: DayEntry[]) => {
  const hours = entries.flatMap(({ from, to }) => (from === null ? [] : [from, to!]));
  return [Math.min(...hours), Math.max(...hours)] as const;
};

type Gap = Filled & { at: number };

/** A day with something in a gap, for which nothing else moves; it is hardly longer for that, and begins as before. */
export function gapOn(
  entry: DayEntry,
  at: number,
  task: Work,
  begins?: Readonly<Window>,
  most = mostVisits,
): Gap | null {
  const day = task.plan.days[at]!;
  if (isAtSea(day) || visitsOf(day).length >= most) return null;
  const gap = gapFor(day, entry, task, begins);
  if (!gap) return null;
  const [first, last] = edgesOf(entriesOf(day));
  const [start, end] = edgesOf(gap.entries);
  return start >= first && end <= last + LONGER ? { at, ...gap } : null;
}

/** The best gap for something on another day in its town. */
export function gapElsewhere(entry: DayEntry, from: number, task: Work): Gap | null {
  const { days } = task.plan;
  const others = notFull(days, daysAt({ ...task, at: null })).filter(
    (at) => at !== from && isSameTown(days[at]!, days[from]!),
  );
  const best = (most: number) =>
    others
      .flatMap((at) => {
        const gap = gapOn(entry, at, task, undefined, most);
        return gap ? [{ ...gap, cost: gap.cost + fullness(days[at]!) }] : [];
      })
      .sort((one, other) => one.cost - other.cost)[0];
  // A full day is better than one thing less.
  return best(mostVisits) ?? best(mostVisits + 1) ?? null;
}
