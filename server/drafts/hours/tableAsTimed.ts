import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { withEntries } from './fitting';
import { mealOf } from './mealOf';
import { withTableFor } from './mealTables';
import { isAtSetHour, setTo } from './whatStays';

/** "Dinner at six every evening", and then "a pizzeria on Saturday": that stays at six as well, if it can be then. */
export function asTimed(old: DayEntry, day: StoredDay, { telling }: Work): StoredDay {
  const isThen = (one: DayEntry) => mealOf(one) === mealOf(old) && one.from === old.from;
  const entries = entriesOf(day);
  if (!isAtSetHour(old) || !entries.some(isThen)) return day;
  const timed = entries.map((one) => (isThen(one) ? setTo(one, one.from!) : one));
  return withEntries(day, timed, telling);
}

/** The day with another table for a meal, at the hour that somebody has said for that, or else about then. */
export function withTableAsTimed(
  work: Work,
  day: StoredDay,
  old: DayEntry,
  isWanted: (place: Restaurant) => boolean,
): StoredDay | null {
  const then = isAtSetHour(old) ? withTableFor(work, day, old, isWanted, true) : null;
  return then ? asTimed(old, then, work) : withTableFor(work, day, old, isWanted);
}
