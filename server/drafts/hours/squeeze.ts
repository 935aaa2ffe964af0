import { windowFor } from '../../planner/guide/openHours';
import { isSame, withoutTable, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import type { StoredDay } from '../../trips/trips';
import { frameIn, knownPlace } from '../../trips/hours/stopEntries';
import type { Telling } from '../../trips/hours/dayTitle';
import { mealOf } from './mealOf';
import { fit, limitsOf, worthOf, type Limits } from './fitting';

/** Whether one can be everywhere at the hour that is written. */
function isOpenAllDay(day: StoredDay, entries: DayEntry[], { month }: Telling, limits: Limits) {
  const frame = frameIn(day.record.date, month);
  return entries.every((entry) => {
    const { from, to } = entry;
    if (!entry.stop && from === null) return true;
    if (from === null || to === null || from < limits.start || to > limits.end) return false;
    return !!windowFor(windowsOf(entry, frame), from, to);
  });
}

/** The hour of a table or a food hall that is given up stays free for a meal. */
function mealInstead(entry: DayEntry): DayEntry | null {
  const { stop, from, to } = entry;
  const meal = stop && mealOf(entry);
  return meal && from !== null && to !== null
    ? { ...withoutTable(entry, meal), isGivenUp: true }
    : null;
}

const isMeal = ({ stop, from }: DayEntry) => !stop && from !== null;

/** The entries of a day without some of them. */
export function without(entries: DayEntry[], gone: DayEntry[]): DayEntry[] {
  const isGone = (entry: DayEntry) => gone.some((one) => isSame(one, entry));
  return entries.flatMap((entry) => {
    if (!isGone(entry)) return entry;
    const meal = mealInstead(entry);
    const isFed = entries.some(
      (one) =>
        (isMeal(one) && Math.abs(one.from! - (entry.from ?? 0)) < 120) ||
        (!isGone(one) && mealOf(one) === meal?.meal),
    );
    return meal && !isFed ? meal : [];
  });
}

/** Nobody goes hungry for one sight more. */
const lossOf = ({ stop }: DayEntry) => (stop ? worthOf(stop) : Infinity);

/** Nobody sleeps in at the cost of the day out. */
export const losesTrip = (left: DayEntry[]) =>
  left.some(({ stop }) => stop && knownPlace(stop)?.type === 'day_trip');

/** As many of the entries as have room while they are open, and those that have none. */
export function squeeze(
  day: StoredDay,
  entries: DayEntry[],
  telling: Telling,
  limits: Limits = limitsOf(day, telling),
): { entries: DayEntry[]; left: DayEntry[] } {
  if (isOpenAllDay(day, entries, telling, limits)) return { entries, left: [] };
  const left: DayEntry[] = [];
  let kept = entries;
  const give = (entry: DayEntry) => {
    kept = without(kept, [entry]);
    if (entry.stop) left.push(entry);
  };
  const isClosed = (entry: DayEntry) => !fit(day, [entry], telling, undefined, limits);
  for (const entry of entries.filter((one) => one.stop && isClosed(one))) give(entry);
  while (kept.some(({ stop }) => stop)) {
    const fitted = fit(day, kept, telling, undefined, limits);
    if (fitted) return { entries: fitted.entries, left };
    const byWorth = kept
      .filter(({ stop, from }) => stop || from !== null)
      .sort((a, b) => lossOf(a) - lossOf(b));
    const isEnough = (entry: DayEntry) =>
      !!fit(day, without(kept, [entry]), telling, undefined, limits);
    give(byWorth.find(isEnough) ?? byWorth[0]!);
  }
  return { entries: kept, left };
}
