import type { TripStop } from '../../../src/records/trip';
import { isHub, visitsOf } from '../plan';
import { stopsOf } from '../dayPlace';
import { isTable as isEatery } from '../../planner/days/chooseMeals';
import type { Restaurant } from '../../planner/guide/places.types';
import { cityOf } from '../../planner/guide/places';
import { entryAt, isSame, rowOf, type DayEntry } from '../../trips/day/dayEntries';
import type { Telling } from '../../trips/day/dayTitle';
import { knownPlace, plainTaste } from '../../trips/day/stopEntries';
import { writeDay } from '../../trips/day/writeDay';
import { nightIndex } from '../../trips/stops/dayEnds';
import type { StoredDay } from '../../trips/trips';
import type { Meal } from '../order';

/** When people sit down to a meal of which nobody has said the hour. */
export const tables = { lunch: [690, 870], dinner: [1110, 1290] } as const;
export const lengths: Record<Meal, number> = { lunch: 60, dinner: 90 };

export const tableOf = ({ stop }: Pick<DayEntry, 'stop'>): Restaurant | null => {
  const found = stop && knownPlace(stop);
  return found?.type === 'restaurant' ? found.place : null;
};
export const isDayTrip = ({ stop }: Pick<DayEntry, 'stop'>) =>
  !!stop && knownPlace(stop)?.type === 'day_trip';

/** Whether one has lunch or dinner there, and not only a coffee. */
export const hasMeals = (place: Restaurant) =>
  isEatery(place, { ...plainTaste, budget: place.price >= 3 ? 3 : 2 });

/** A visit that nobody has booked: no meal, and no day out of town. */
export const isVisit = (entry: DayEntry) =>
  !!entry.stop && !entry.meal && !entry.stop.booking && !isDayTrip(entry);

/** Whether a ticket or the traveller says when it is. */
export const isSet = (entry: DayEntry) =>
  !!entry.stop?.booking ||
  !!entry.stop?.visit?.is_written ||
  (entry.is === 'meal' && !!entry.isSet);

/** The same at an hour that the traveller has set, so that it stays there. */
export function setTo(entry: DayEntry, from: number, to: number): DayEntry {
  if (entry.is === 'meal') return { ...entryAt(entry, from, to), isSet: true };
  if (entry.is !== 'stop') return entryAt(entry, from, to);
  const visit = { ...entry.stop.visit, from, to, is_written: true };
  return entryAt({ ...entry, stop: { ...entry.stop, visit } }, from, to);
}

/** How much would be missed without a stop: what travellers have added themselves most of all. */
function worthOf(stop: TripStop): number {
  const found = knownPlace(stop);
  if (!found || stop.booking) return 1000;
  if (found.type === 'day_trip') return 500;
  const rank = cityOf(Number(stop.id))?.sights.findIndex(({ id }) => id === found.place.id) ?? -1;
  return rank >= 0 ? 100 - rank : 0;
}

/** Entries of a day without some of them. */
export const except = (entries: DayEntry[], ...gone: (DayEntry | undefined)[]): DayEntry[] =>
  entries.filter((one) => !gone.some((each) => each && isSame(each, one)));

export const byWorth = (one: DayEntry, other: DayEntry) =>
  worthOf(one.stop!) - worthOf(other.stop!);

/** The day with these entries; stations come before them, and the bed after them. */
export function withEntries(day: StoredDay, entries: DayEntry[], telling: Telling): StoredDay {
  const told = visitsOf(day).map(rowOf);
  const others = stopsOf(day).filter((stop) => !told.includes(rowOf(stop)));
  const bed = stopsOf(day)[nightIndex(day.record)];
  const before = others.filter((stop) => stop !== bed && isHub(stop));
  const after = others.filter((stop) => !before.includes(stop));
  const stops = entries.flatMap(({ stop }) => stop ?? []);
  return writeDay(day, [...before, ...stops, ...after], entries, telling);
}
