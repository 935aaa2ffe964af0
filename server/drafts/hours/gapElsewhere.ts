import type { Window } from '../../planner/guide/openHours';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { daysAt, isAtSea, isSameTown, mostVisits, visitsOf, type Work } from '../plan';
import { notFull, upOn } from './askedHours';
import { timed } from './dayItems';
import { goesHome, lastVisit } from './lastVisit';
import { fullness, gapFor, type Filled } from './roomFor';

/** So much later a day may end for something new. */
const LONGER = 60;

const edgesOf = (entries: DayEntry[]) => {
  const hours = entries.flatMap(({ from, to }) => (from === null ? [] : [from, to!]));
  return [Math.min(...hours), Math.max(...hours)] as const;
};

/** Nobody minds a visit that is over by then. */
const EVENING = 1110;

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
  const [began, last] = edgesOf(entriesOf(day));
  const [start, end] = edgesOf(gap.entries);
  // A morning with nothing before lunch is free.
  const first = timed(entriesOf(day))[0]?.meal ? upOn(day) : began;
  return start >= first && end <= last + LONGER ? { at, ...gap } : null;
}

/**
 * The best gap for something on another day in its town; for what only has to be somewhere, on one that `isLight`, and not
 * right before dinner.
 */
export function gapElsewhere(
  entry: DayEntry,
  from: number,
  task: Work,
  isLight = false,
): Gap | null {
  const { days } = task.plan;
  const others = notFull(days, daysAt({ ...task, at: null })).filter(
    (at) => at !== from && isSameTown(days[at]!, days[from]!),
  );
  const endOf = (at: number) => lastVisit(entriesOf(days[at]!));
  const isLate = ({ at, entries }: Gap) =>
    isLight && lastVisit(entries) > Math.max(EVENING, endOf(at));
  // Who goes home that day would rather see it on another one.
  const laterHome = ({ at, entries }: Gap) =>
    goesHome(days[at]!) ? Math.max(0, lastVisit(entries) - endOf(at)) : 0;
  const best = (most: number) =>
    others
      .flatMap((at) => {
        const gap = gapOn(entry, at, task, undefined, most);
        return gap && !isLate(gap)
          ? [{ ...gap, cost: gap.cost + fullness(days[at]!) + laterHome(gap) }]
          : [];
      })
      .sort((one, other) => one.cost - other.cost)[0];
  // A full day is better than one thing less.
  return best(mostVisits) ?? (isLight ? null : best(mostVisits + 1)) ?? null;
}
