import type { TripStop } from '../../../src/records/trip';
import { within } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import { windowsOn, type DayFrame, type Window } from '../../planner/guide/openHours';
import { withoutTable, type DayEntry } from './dayEntries';
import { servesMeals } from './daySlots';
import { knownPlace } from './stopEntries';

/** What still passes for a meal, though it is early or late for it. */
export const ABOUT: Record<Meal, Window> = { lunch: [690, 900], dinner: [1050, 1380] };

/** Whether one can have that meal there. Of a traveller's own restaurant nobody knows the hours. */
function serves(stop: TripStop, meal: Meal, day: DayFrame): boolean {
  const found = knownPlace(stop);
  if (!found) return stop.icon_key === 'restaurant';
  if (found.type !== 'restaurant' || !servesMeals(found.place)) return false;
  return within(windowsOn(found.place, day), ABOUT[meal]).length > 0;
}

/**
 * What a day has told, for the tables that it has now: a restaurant that has joined it takes the place of the
 * free meal of its time, and one that has gone leaves its meal behind.
 */
export function withTables(before: DayEntry[], stops: TripStop[], day: DayFrame): DayEntry[] {
  let told = before.map((one) =>
    one.stop && one.meal && one.from !== null && !stops.includes(one.stop)
      ? withoutTable(one, one.meal)
      : one,
  );
  for (const [at, stop] of stops.entries()) {
    if (told.some((one) => one.stop === stop && one.meal)) continue;
    const since = stops.slice(0, at).findLast(({ visit }) => visit)?.visit?.to ?? 0;
    const until = stops.slice(at + 1).find(({ visit }) => visit)?.visit?.from ?? Infinity;
    const free = told.find(
      ({ is, meal }) =>
        is === 'meal' &&
        since < ABOUT[meal][1] &&
        until > ABOUT[meal][0] &&
        serves(stop, meal, day),
    );
    if (!free) continue;
    const { meal, from, to } = free;
    told = told
      .filter((one) => one.stop !== stop)
      .map((one) => (one === free ? { is: 'stop', stop, meal, from, to } : one));
  }
  return told;
}
