import type { DayItinerary, Place, Trip } from '@/records/trip';

import { placeOfStop } from '../facts/dayStops';
import { stopKeyOf } from '../facts/stopKey';
import type { StoredBundle } from './tripBundle';

/**
 * Changes to the days of a saved trip. A bundle holds each day in up to three places: its own list,
 * the trip's list and a chapter's. Each change here keeps them in step.
 */

const savedDay = (bundle: StoredBundle, dayIndex: number): DayItinerary | null =>
  bundle.dayItineraries.find(([index]) => index === dayIndex)?.[1] ?? null;

const copiesInTrip = (trip: Trip, day: DayItinerary): DayItinerary[] =>
  [trip, ...(trip.trip_sections ?? [])]
    .flatMap((holder) => holder.day_itineraries ?? [])
    .filter((copy) => copy.id === day.id && copy !== day);

function copyIntoTrip(trip: Trip, day: DayItinerary): void {
  for (const copy of copiesInTrip(trip, day)) {
    if ('name' in day) copy.name = day.name;
    if ('location_for_sleep' in day) copy.location_for_sleep = day.location_for_sleep;
    if ('location_to_start' in day && 'location_to_start' in copy)
      copy.location_to_start = day.location_to_start;
    if (day.destinations && copy.destinations) copy.destinations = day.destinations;
  }
  const last = day.destinations?.at(-1);
  const entry = trip.route?.findIndex((point) => point.day_itinerary_id === day.id) ?? -1;
  if (last && trip.route && entry >= 0)
    trip.route[entry] = { ...placeOfStop(last), day_itinerary_id: day.id };
}

export function patchSavedDay(
  bundle: StoredBundle,
  dayIndex: number,
  fields: Partial<DayItinerary>,
): DayItinerary | null {
  const day = savedDay(bundle, dayIndex);
  if (!day) return null;
  Object.assign(day, fields);
  if ('name' in fields) for (const copy of copiesInTrip(bundle.trip, day)) copy.name = fields.name;
  return day;
}

/** Stops as the backend tells them, with the pictures that a saved copy has of them. */
export function withSavedPhotos<S extends Place>(stops: S[], saved: readonly Place[]): S[] {
  const photos = new Map<string, Place['photos_with_attribution']>();
  for (const stop of saved) {
    const key = stopKeyOf(stop);
    if (key && !stop.pending_sync && !photos.has(key))
      photos.set(key, stop.photos_with_attribution);
  }
  return stops.map((stop) => {
    const known = photos.get(stopKeyOf(stop) ?? '');
    return known ? { ...stop, photos_with_attribution: known } : stop;
  });
}

/**
 * The backend's day, with what only the phone has: pictures in a saved copy, and the like. Its number and
 * date stay: when days have changed places elsewhere, one of them alone would take another's.
 */
export function mergeServerDay(saved: DayItinerary | null, server: DayItinerary): DayItinerary {
  if (!saved) return server;
  const { route_segments: _way, ...kept } = saved;
  const destinations = withSavedPhotos(server.destinations ?? [], saved.destinations ?? []);
  const {
    day_index = server.day_index,
    day_number = server.day_number,
    date = server.date,
  } = saved;
  return { ...kept, ...server, destinations, day_index, day_number, date };
}

/** Puts whole days in the place of those with the same index. Answers the days that had one. */
export function putSavedDays(bundle: StoredBundle, days: DayItinerary[]): DayItinerary[] {
  return days.filter((day) => {
    const pair = bundle.dayItineraries.find(([index]) => index === day.day_index);
    if (!pair) return false;
    pair[1] = day;
    copyIntoTrip(bundle.trip, day);
    return true;
  });
}
