import { entryAt, isSame, keepsLength, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { sightOf } from '../sightOf';
import { isAtSetHour } from './arrange';
import { askedWindows } from './askedHours';
import { inSameOrder } from './inSameOrder';
import { canGo } from './leastLeftOut';
import { wholeVisits } from './wholeVisits';

const STEP = 5;
/** So much of a visit is enough where a meal comes a little sooner, and so many minutes less in all nobody minds. */
const [MOST_OF_IT, LESS] = [0.75, 45];

const lengthOf = (all: DayEntry[]) =>
  all.reduce((sum, { from, to }) => sum + (to ?? 0) - (from ?? 0), 0);

/** An entry as short as it may be. */
function shortened(entry: DayEntry): DayEntry {
  const isWhole =
    !canGo(entry) || isAtSetHour(entry) || keepsLength(entry) || sightOf(entry)?.kind === 'cruise';
  const minutes = Math.ceil(((entry.to! - entry.from!) * MOST_OF_IT) / STEP) * STEP;
  return isWhole ? entry : entryAt(entry, entry.from!, entry.from! + minutes);
}

/**
 * The entries of a day about a meal at its hour, which was at another one or at another table: what came before it
 * still does, if need be for a little less time, and so does what came after it. Null where that can't be.
 */
export function aboutMeal(
  day: StoredDay,
  others: DayEntry[],
  meal: DayEntry,
  old: DayEntry,
  task: Work,
  mayBeShorter = true,
): DayEntry[] | null {
  const timed = others
    .filter(({ from }) => from !== null)
    .sort((one, other) => one.from! - other.from!);
  const before = timed.filter(({ from }) => from! < old.from!);
  const frame = frameIn(day.record.date, task.telling.month);
  const hoursFor = askedWindows(day);
  const options = {
    earliest: timed[0]?.from ?? 0,
    stays: (entry: DayEntry) => entry.from! > old.from!,
  };
  for (const shorter of mayBeShorter ? [[], before.slice(-1), before] : [[]]) {
    const entries = others.map((one) => (shorter.includes(one) ? shortened(one) : one));
    const found = inSameOrder(day, entries, meal, task, options);
    const order =
      found && wholeVisits(found, others, (one) => hoursFor(one, windowsOf(one, frame)));
    const now = before.map((one) => order?.find((entry) => isSame(entry, one)));
    const isBefore = now.every((one) => one && one.to! <= meal.from!);
    if (order && isBefore && lengthOf(before) - lengthOf(now as DayEntry[]) <= LESS) return order;
  }
  return null;
}
