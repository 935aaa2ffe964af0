import type { Place, TripStop } from '../../../src/records/trip';
import type { DayPlace, Meal } from '../../planner/days/dayTask.types';
import { isBetweenMeals } from '../../planner/days/chooseMeals';
import type { Entry } from '../../planner/days/entry.types';
import type { TimedItem } from '../../planner/days/schedule.types';
import { drivenTo } from '../../planner/days/drives';
import { chooseHotel, type StayDay } from '../../planner/days/planDays';
import { frameOf } from '../../planner/guide/calendar';
import type { Position } from '../../planner/guide/distance';
import { anyWeekday, type DayFrame } from '../../planner/guide/openHours';
import { cityOf, placeById } from '../../planner/guide/places';
import type { CityRecord } from '../../planner/guide/places.types';
import type { Taste } from '../../planner/reading/wish.types';

const VISIT = 60;
const [AFTERNOON, EVENING] = [840, 960];

/** A day without a date is an ordinary one of its month. */
export const frameIn = (date: string | null | undefined, month: number): DayFrame =>
  date
    ? frameOf(date)
    : { date: null, weekday: anyWeekday, monthDay: `${String(month).padStart(2, '0')}-15` };

export const knownPlace = ({ stop_kind, id }: TripStop) =>
  stop_kind === 'custom' ? null : placeById(Number(id));

/** What the planner calls a stop; null for beds and stations, of which a day's text says nothing. */
export function dayPlaceOf(stop: TripStop, from = 0, byCar = false): DayPlace | null {
  const found = knownPlace(stop);
  if (!found) return { type: 'own', name: stop.name ?? '' };
  const { type } = found;
  const city = cityOf(found.place.id);
  if (type === 'day_trip' && byCar && city) return { type, place: drivenTo(found.place, city) };
  if (type === 'restaurant') return { ...found, meal: from < EVENING ? 'lunch' : 'dinner' };
  return type === 'sight' || type === 'day_trip' || type === 'area' ? found : null;
}

export const spotOf = (place: Place | null | undefined): Position | null =>
  place?.latitude == null || place.longitude == null
    ? null
    : { lat: Number(place.latitude), lng: Number(place.longitude) };

export const minutesFor = (stop: TripStop): number => {
  const { visit } = stop;
  if (visit?.keeps_length) return visit.to - visit.from;
  const found = knownPlace(stop);
  if (!found) return VISIT;
  return 'minutes' in found.place ? found.place.minutes : found.type === 'restaurant' ? 75 : VISIT;
};

const itemAt = (what: DayPlace, from: number, to: number): TimedItem<DayPlace> => ({
  what,
  from,
  to,
  at: null,
  minutes: to - from,
  windows: [],
  best: 'any',
});

/** The stops as the planner sees a day that it has made. */
export const stayOf = (
  city: CityRecord,
  day: DayFrame,
  entries: Entry<TripStop>[],
  byCar = false,
): StayDay => ({
  city,
  day,
  kind: 'city',
  gentle: false,
  hotel: chooseHotel(city, plainTaste),
  items: entries.flatMap((entry) => {
    if (entry.is !== 'stop') return [];
    const { stop, meal, called, from, to } = entry;
    // A table without an hour is still told as one meal or the other.
    const hour = from ?? (meal === 'dinner' ? EVENING : 0);
    const what: DayPlace | null = called
      ? { type: 'own', name: called }
      : dayPlaceOf(stop, hour, byCar);
    return what ? [itemAt(what, from ?? 0, to ?? 0)] : [];
  }),
});

export const plainTaste: Taste = {
  interests: [],
  avoided: [],
  budget: 2,
  pace: 'normal',
  gentle: false,
  named: [],
  adults: 2,
  kids: 0,
};

/** A stop that is new to a day. Null for a bed or a station. */
export function entryFor(stop: TripStop, from = AFTERNOON): Entry<TripStop> | null {
  const what = dayPlaceOf(stop, from);
  if (!what) return null;
  const meal = what.type === 'restaurant' &&
    what.meal &&
    !isBetweenMeals(from) && { meal: what.meal };
  return { is: 'stop', stop, from, to: from + minutesFor(stop), ...meal };
}

/** A table or a free meal as what is eaten there at its hour; null between meals. */
export function atMeal(entry: Entry<TripStop>, meal: Meal | null): Entry<TripStop> {
  if (entry.is === 'meal') return meal ? { ...entry, meal } : entry;
  const isTable = entry.is === 'stop' && knownPlace(entry.stop)?.type === 'restaurant';
  if (isTable) return { ...entry, meal: meal ?? undefined };
  // A traveller's own restaurant stands for its meal at any hour.
  return entry.is === 'stop' && entry.meal && meal ? { ...entry, meal } : entry;
}
