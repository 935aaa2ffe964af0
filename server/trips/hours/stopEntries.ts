import type { TripStop } from '../../../src/records/trip';
import type { DayPlace, Meal } from '../../planner/days/dayTask.types';
import { dayDetails, escapeHtml } from '../../planner/days/dayDetails';
import { freeMeal, isBetweenMeals, mealIn, retitled } from '../../planner/days/mealTexts';
import type { TimedItem } from '../../planner/days/orderDay';
import { drivenTo } from '../../planner/days/drives';
import { chooseHotel, type StayDay } from '../../planner/days/planDays';
import { frameOf } from '../../planner/guide/calendar';
import type { Position } from '../../planner/guide/distance';
import { anyWeekday, type DayFrame } from '../../planner/guide/openHours';
import { cityOf, placeById } from '../../planner/guide/places';
import type { CityRecord } from '../../planner/guide/places.types';
import type { Taste } from '../../planner/reading/wish.types';
import type { TripWords } from '../../planner/words/tripWords';
import { entryAt, type DayEntry } from './dayEntries';

const VISIT = 60;
const EVENING = 960;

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

export const spotOf = ({ latitude, longitude }: TripStop): Position | null =>
  latitude == null || longitude == null ? null : { lat: Number(latitude), lng: Number(longitude) };

export const minutesFor = (stop: TripStop): number => {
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
  entries: DayEntry[],
  byCar = false,
): StayDay => ({
  city,
  day,
  kind: 'city',
  gentle: false,
  hotel: chooseHotel(city, plainTaste),
  items: entries.flatMap(({ stop, html, from, to }) => {
    // A table without an hour is still told as one meal or the other.
    const hour = from ?? (mealIn(html) === 'dinner' ? EVENING : 0);
    const what = stop && dayPlaceOf(stop, hour, byCar);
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

export const entryHtml = ({ name, note }: TripStop) =>
  `<p><strong>${escapeHtml(name ?? '')}</strong> ${escapeHtml(note ?? '')}</p>`;

/** How a trip's days are told. */
export interface Voice {
  words: TripWords;
  /** The trip is made by car, and so are its ways out of town. */
  byCar?: boolean;
}

/** What the guide says of a stop that is new to a day. Null for a bed or a station. */
export function entryFor(
  stop: TripStop,
  day: DayFrame,
  from: number,
  { words, byCar }: Voice,
): DayEntry | null {
  const what = dayPlaceOf(stop, from, byCar);
  const to = from + minutesFor(stop);
  if (!what) return null;
  const city = cityOf(Number(stop.id));
  const told =
    what.type === 'own' || !city
      ? entryHtml(stop)
      : dayDetails(
          { ...stayOf(city, day, []), kind: 'own', items: [itemAt(what, from, to)] },
          words,
        );
  // Notes on the day as a whole come first.
  const last = told.match(/<p>.*?<\/p>/gs)!.at(-1)!;
  const html = isBetweenMeals(from) ? retitled(last, null) : last;
  return entryAt({ html, stop, from, to }, from, to);
}

/** A table or a free meal, told as what is eaten there at its hour; null between meals. */
export function atMeal(entry: DayEntry, meal: Meal | null): DayEntry {
  const { html, stop } = entry;
  if (stop) {
    const isTable = knownPlace(stop)?.type === 'restaurant';
    return isTable ? { ...entry, html: retitled(html, meal) } : entry;
  }
  return !meal || mealIn(html) === meal ? entry : { ...entry, html: freeMeal(html, meal) };
}
