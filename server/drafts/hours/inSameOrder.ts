import { schedule } from '../../planner/days/schedule';
import type { Window } from '../../planner/guide/openHours';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { askedOrder } from './askedHours';
import { beginsBy } from './beforeDinner';
import { firstHour, inLine, inSteps, itemOf, openOn, placed, seatedAbout, timed } from './dayItems';
import { limitsOf, type Limits } from './fitting';
import { withMealsInTime } from './mealsInTime';
import { isDayTrip, isSet } from './whatStays';
import { wholeVisits } from './wholeVisits';

/** So much earlier a visit may be, and so much a meal may shift. */
const [EARLIER, HUNGRY] = [150, 60];
/** Rather than turn the day round, one eats a little later than people do. */
const LATER = 30;
const [NOON, BACK] = [690, 960];

interface Options {
  limits?: Limits;
  /** What stays behind the one at its own hour. */
  stays?: (entry: DayEntry) => boolean;
  /** So much a meal may shift. */
  hungry?: number;
}

function beginsAbout({ meal, from }: DayEntry, isOut: boolean, hungry: number): Window {
  if (!meal) return [from! - EARLIER, Infinity];
  // Who is out of town for lunch has it on the way back.
  if (isOut && meal === 'lunch') return [Math.min(from!, NOON), Math.max(from!, BACK)];
  return seatedAbout(from!, meal, hungry, LATER);
}

/**
 * The entries of a day about one that stands at an hour of its own, in their order and as near as they
 * can be to where they were. What is given shorter than it was takes as long as before where there is time.
 * Null when something would be closed.
 */
export function inSameOrder(
  day: StoredDay,
  entries: DayEntry[],
  fixed: DayEntry | null,
  { telling }: Pick<Work, 'telling'>,
  { limits = limitsOf(day, telling), stays = () => false, hungry = HUNGRY }: Options = {},
): DayEntry[] | null {
  const [open, others] = [openOn(day, telling), timed(entries)];
  const latest = beginsBy(day, fixed ? [...others, fixed] : others);
  const isOut = others.some(isDayTrip);
  /** Whether something stays at an hour that was booked or said, as that isn't taken. */
  const stands = (entry: DayEntry) =>
    isSet(entry) &&
    entry.from! >= limits.start &&
    entry.to! <= limits.end &&
    (!fixed || entry.to! <= fixed.from! || entry.from! >= fixed.to!);
  const items = others.map((entry) => {
    if (stands(entry)) return inLine(entry, open(entry), [entry.from!, entry.from!]);
    const [first, last] = beginsAbout(entry, isOut, hungry);
    const from = fixed && stays(entry) ? Math.max(first, fixed.from!) : first;
    return inLine(entry, open(entry), [from, Math.min(last, latest(entry))]);
  });
  const own = fixed && {
    ...itemOf(fixed, [[fixed.from!, fixed.to!]]),
    begins: [fixed.from!, fixed.from!] as const,
  };
  const within = {
    ...{ start: inSteps(limits.start), end: limits.end },
    began: firstHour(others),
  };
  const found = schedule<DayEntry>(own ? [...items, own] : items, within);
  const order = found && withMealsInTime(found.items, within).map(placed);
  if (!order || !askedOrder(day)(order)) return null;
  const before = entriesOf(day).filter((one) => !fixed || !isSame(one, fixed));
  return [
    ...entries.filter(({ from }) => from === null),
    ...wholeVisits(order, before, open, limits.end),
  ];
}
