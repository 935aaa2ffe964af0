import type { DayItinerary, TripStop } from '../../../src/records/trip';
import type { DayPlace } from '../../planner/days/dayTask.types';
import { dayDetails, escapeHtml } from '../../planner/days/dayDetails';
import type { TimedItem } from '../../planner/days/orderDay';
import { chooseHotel, type StayDay } from '../../planner/days/planStay';
import { frameOf } from '../../planner/guide/calendar';
import { minutesBetween, type Position } from '../../planner/guide/distance';
import { anyWeekday, windowsOn, type DayFrame } from '../../planner/guide/openHours';
import { cityOf, placeById } from '../../planner/guide/places';
import type { CityRecord } from '../../planner/guide/places.types';
import type { Taste } from '../../planner/reading/wish.types';
import { entryAt, readEntries, textOf, withVisits, type DayEntry } from './dayEntries';
import { openedPlace } from './fitDay';

const VISIT = 60;
const MORNING = 570;
const EVENING = 960;
const LATE_LUNCH = 900;
const EARLY_DINNER = 1050;
/** How long people wait at a door that is about to open. */
const WAIT = 90;

/** A day without a date is an ordinary one of its month. */
export const frameIn = (date: string | null | undefined, month: number): DayFrame =>
  date
    ? frameOf(date)
    : { date: null, weekday: anyWeekday, monthDay: `${String(month).padStart(2, '0')}-15` };

export const knownPlace = ({ stop_kind, id }: TripStop) =>
  stop_kind === 'custom' ? null : placeById(Number(id));

/** What the planner calls a stop; null for beds and stations, of which a day's text says nothing. */
export function dayPlaceOf(stop: TripStop, from = 0): DayPlace | null {
  const found = knownPlace(stop);
  if (!found) return { type: 'own', name: stop.name ?? '' };
  const { type } = found;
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
export const stayOf = (city: CityRecord, day: DayFrame, entries: DayEntry[]): StayDay => ({
  city,
  day,
  kind: 'city',
  gentle: false,
  hotel: chooseHotel(city, plainTaste),
  items: entries.flatMap(({ stop, from, to }) => {
    const what = stop && dayPlaceOf(stop, from ?? 0);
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

/** What the guide says of a stop that is new to a day. Null for a bed or a station. */
export function entryFor(stop: TripStop, day: DayFrame, from: number): DayEntry | null {
  const what = dayPlaceOf(stop, from);
  const to = from + minutesFor(stop);
  if (!what) return null;
  const city = cityOf(Number(stop.id));
  const told =
    what.type === 'own' || !city
      ? entryHtml(stop)
      : dayDetails({ ...stayOf(city, day, []), kind: 'own', items: [itemAt(what, from, to)] });
  // Notes on the day as a whole come first.
  const last = told.match(/<p>.*?<\/p>/gs)!.at(-1)!;
  const isBetweenMeals = from >= LATE_LUNCH && from < EARLY_DINNER;
  const html = isBetweenMeals ? last.replace(/(Lunch|Dinner) at /, 'A break at ') : last;
  return entryAt({ html, stop, from, to }, from, to);
}

const isNote = ({ stop, from }: DayEntry) => !stop && from === null;

/** The entries one after another as the stops stand, at times at which one can be there. */
export function timeInOrder(stops: TripStop[], entries: DayEntry[], day: DayFrame): DayEntry[] {
  const times = entries.flatMap(({ from }) => from ?? []);
  let time = Math.min(...times, times.length ? Infinity : MORNING);
  let spot: Position | null = null;
  const meals = entries.filter((entry) => !entry.stop && entry.from !== null);
  const timed: DayEntry[] = [];
  const eatBefore = (moment: number) => {
    while (meals.length && meals[0]!.from! <= moment) {
      const meal = meals.shift()!;
      const from = Math.max(time, meal.from!);
      time = from + (meal.to ?? from + VISIT) - meal.from!;
      timed.push(entryAt(meal, from, time));
    }
  };
  const known = stops.map((stop) => entries.find((one) => one.stop === stop));
  const isWritten = (index: number) => !!stops[index]!.visit?.is_written;
  const fromOf = (index: number) => known[index]?.from ?? stops[index]!.visit?.from;
  /** An hour stands when nothing comes after it that used to come before; a written one more so. */
  const hourOf = (index: number) => {
    const from = fromOf(index) ?? 0;
    const isPassed = stops.some(
      (_, later) =>
        later > index && (isWritten(later) || !isWritten(index)) && (fromOf(later) ?? from) < from,
    );
    return isPassed ? 0 : from;
  };
  for (const [index, stop] of stops.entries()) {
    const entry = known[index] ?? entryFor(stop, day, time);
    if (!entry) continue;
    eatBefore(Math.max(time, hourOf(index)));
    const at = spotOf(stop);
    const arrival = spot && at ? Math.ceil((time + minutesBetween(spot, at)) / 5) * 5 : time;
    const place = openedPlace(entry);
    const next = place && windowsOn(place, day).find(([, close]) => close > arrival);
    const opened = next && next[0] - arrival <= WAIT ? Math.max(arrival, next[0]) : arrival;
    const hour = hourOf(index);
    const from = hour && isWritten(index) ? hour : Math.max(opened, hour);
    const { from: begun, to: ended } = entry;
    time = from + (begun !== null && ended !== null ? ended - begun : minutesFor(stop));
    spot = at ?? spot;
    timed.push(entryAt(entry, from, time));
  }
  eatBefore(Infinity);
  return [...entries.filter(isNote), ...timed];
}

/**
 * The day's text after its stops have changed, and these with its hours: those that left it go, and
 * what follows a new one comes later where it has to. `before` are the stops of which `text` tells.
 */
export function retold(
  { date, destinations }: DayItinerary,
  text: string,
  before: TripStop[],
  month = 6,
) {
  const stops = destinations ?? [];
  const left = readEntries(text, before).filter(({ stop }) => !stop || stops.includes(stop));
  const entries = timeInOrder(stops, left, frameIn(date, month));
  return { details: textOf(entries), destinations: withVisits(stops, entries) };
}
