import type { TripStop } from '../../../src/records/trip';
import { isTable, tableTime, within } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import { sightItem } from '../../planner/days/sightItem';
import { kilometres, type Position } from '../../planner/guide/distance';
import { minutesOf, windowsOn, type DayFrame, type Window } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import type { Restaurant } from '../../planner/guide/places.types';
import type { DayEntry } from './dayEntries';
import { dayPlaceOf, knownPlace, minutesFor, plainTaste, spotOf } from './stopEntries';

const ALWAYS: Window[] = [[0, 2880]];
const MEAL = 60;
/** Nobody goes so far from the day's other stops and is back for them. */
const FAR_KM = 150;

/** What takes its time on a day: a stop, or a meal that has no table yet. */
export interface DaySlot {
  stop: TripStop | null;
  /** What the day's text says of it by now. */
  entry: DayEntry | null;
  at: Position | null;
  minutes: number;
  open: Window[];
  /** When people sit down there. */
  tables: Record<Meal, Window[]> | null;
  /** The traveller has written it, or is expected then. */
  hour: number | null;
  /** The way out of town, and back. */
  way: number | null;
  isStation: boolean;
}

/** The hour of a booking, or the one that the traveller has written. */
export function fixedHour({ visit, booking }: TripStop): number | null {
  const { source, start_time, window_start } = booking ?? {};
  const booked = source === 'reservation' ? (start_time ?? window_start) : null;
  if (typeof booked === 'string' && /^\d\d?:\d\d$/.test(booked)) return minutesOf(booked);
  return visit?.is_written ? visit.from : null;
}

/** Whose day it is, and where. */
interface DayGuests {
  day: DayFrame;
  country: string;
  /** With children dinner is earlier. */
  kids: number;
}

/** Cakes and drinks are no meal. */
export const servesMeals = (restaurant: Restaurant): boolean =>
  isTable(restaurant, { ...plainTaste, budget: restaurant.price >= 3 ? 3 : 2 });

function tablesIn(open: Window[], { country, kids }: DayGuests): Record<Meal, Window[]> {
  const taste = { ...plainTaste, kids };
  return {
    lunch: within(open, tableTime('lunch', country, taste)),
    dinner: within(open, tableTime('dinner', country, taste)),
  };
}

/** How long a visit wants to be, also if its place closes or something with its hour comes before that. */
export const wantedMinutes = (entry: DayEntry | null, usual: number): number =>
  entry?.from == null || entry.to === null ? usual : (entry.wanted ?? entry.to - entry.from);

export function stopSlot(
  stop: TripStop,
  entry: DayEntry | null,
  guests: DayGuests,
): DaySlot | null {
  const { day } = guests;
  const { visit } = stop;
  const what = dayPlaceOf(stop);
  const slot = { stop, entry, at: spotOf(stop), tables: null, way: null, isStation: false };
  if (!what) {
    // A bed has no hour, and a station counts where one arrives: nothing of the day can change that.
    if (!visit?.way) return null;
    const minutes = visit.to - visit.from;
    return { ...slot, minutes, open: ALWAYS, hour: visit.from, isStation: true };
  }
  const city = cityOf(Number(stop.id));
  const place = knownPlace(stop)?.place;
  const hasHours = !!city && !!place && 'hours' in place;
  const open = hasHours ? windowsOn(place, day) : ALWAYS;
  const minutes = wantedMinutes(entry, minutesFor(stop));
  const timed = { ...slot, minutes, hour: fixedHour(stop) };
  if (!hasHours) return { ...timed, open, tables: entry?.meal ? tablesIn(open, guests) : null };
  if (what.type === 'restaurant') {
    const tables = servesMeals(what.place) ? tablesIn(open, guests) : null;
    return { ...timed, open, tables };
  }
  if (what.type === 'day_trip')
    return { ...timed, open, way: visit?.way ?? what.place.travel_minutes };
  if (what.type !== 'sight') return { ...timed, open };
  const { windows } = sightItem(what.place, { city, day, taste: plainTaste });
  return { ...timed, open: windows.length ? windows : open };
}

export const mealSlot = (entry: DayEntry, guests: DayGuests): DaySlot => ({
  stop: null,
  entry,
  at: null,
  minutes: wantedMinutes(entry, MEAL),
  open: ALWAYS,
  tables: tablesIn(ALWAYS, guests),
  hour: entry.is === 'meal' && entry.isSet ? entry.from : null,
  way: null,
  isStation: false,
});

/** Whether a stop lies where nobody gets to and back from the others on the same day. */
export function isOutOfReach({ stop, at, way, isStation }: DaySlot, places: TripStop[]): boolean {
  const others = places.flatMap(
    (other) => (other.stop_key !== stop?.stop_key && spotOf(other)) || [],
  );
  if (!at || way !== null || isStation || !others.length) return false;
  return others.every((other) => kilometres(at, other) > FAR_KM);
}
