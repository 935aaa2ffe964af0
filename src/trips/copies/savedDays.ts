import type { DayItinerary, Place, Trip } from '@/records/trip';

import {
  dayStopIds,
  followOrder,
  orderFingerprint,
  placeOfStop,
  reorderDestinations,
} from '../facts/dayStops';
import { stopKeyOf } from '../facts/stopKey';
import type { StoredBundle } from './tripBundle';

/**
 * Changes to the days of a saved trip. A bundle holds each day in up to three places: its own list,
 * the trip's list and a chapter's. Each change here keeps them in step.
 */

/** What only the saved copy knows of a day's order. Fields that are not given stay as they are. */
export interface DayOrderState {
  optimizedFor?: string | null;
  pendingSync?: boolean;
  orderBeforeOptimize?: unknown;
}

const savedDay = (bundle: StoredBundle, dayIndex: number): DayItinerary | null =>
  bundle.dayItineraries.find(([index]) => index === dayIndex)?.[1] ?? null;

const copiesInTrip = (trip: Trip, day: DayItinerary): DayItinerary[] =>
  [trip, ...(trip.trip_sections ?? [])]
    .flatMap((holder) => holder.day_itineraries ?? [])
    .filter((copy) => copy.id === day.id && copy !== day);

function putCopiesInOrder(trip: Trip, day: DayItinerary): void {
  const stops = day.destinations ?? [];
  for (const copy of copiesInTrip(trip, day))
    if (copy.destinations?.length === stops.length)
      copy.destinations = followOrder(copy.destinations, stops);
}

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

function applyState(day: DayItinerary, state: DayOrderState): void {
  if ('optimizedFor' in state) day.optimizedFor = state.optimizedFor ?? null;
  if ('pendingSync' in state) day.pendingSync = !!state.pendingSync;
  if ('orderBeforeOptimize' in state) day.orderBeforeOptimize = state.orderBeforeOptimize ?? null;
}

const fingerprintOf = (day: DayItinerary) =>
  orderFingerprint(dayStopIds(day), day.transportation_mode);

/** Lets an order that was chosen on the phone survive a new download of the trip. */
export function carryOrderForward(next: StoredBundle, previous: StoredBundle | null): void {
  if (!previous) return;
  for (const [index, day] of next.dayItineraries) {
    const before = savedDay(previous, index);
    if (before?.id !== day.id) continue;
    if (typeof before.optimizedFor === 'string' && before.optimizedFor)
      day.optimizedFor = before.optimizedFor;
    const kept =
      before.pendingSync && reorderDestinations(day.destinations ?? [], dayStopIds(before));
    if (!kept) continue;
    day.destinations = kept;
    day.pendingSync = true;
    day.orderBeforeOptimize = before.orderBeforeOptimize ?? null;
    putCopiesInOrder(next.trip, day);
  }
}

export function orderDay(
  bundle: StoredBundle,
  dayIndex: number,
  ids: readonly (string | number)[],
  state: DayOrderState = {},
): DayItinerary | null {
  const day = savedDay(bundle, dayIndex);
  const ordered = day && reorderDestinations(day.destinations ?? [], ids);
  if (!day || !ordered) return null;
  day.destinations = ordered;
  delete day.route_segments;
  applyState(day, { optimizedFor: null, ...state });
  putCopiesInOrder(bundle.trip, day);
  return day;
}

/** Takes the stops of a day as the backend holds it. Its texts arrive through `patchSavedDay`. */
export function takeServerDay(
  bundle: StoredBundle,
  dayIndex: number,
  server: DayItinerary,
  state: DayOrderState = {},
): DayItinerary | null {
  const day = savedDay(bundle, dayIndex);
  if (!day) return null;
  const keysOf = () => (day.destinations ?? []).map(stopKeyOf).join(',');
  const wasOptimized = !!day.optimizedFor && day.optimizedFor === fingerprintOf(day);
  const idsBefore = dayStopIds(day).join(',');
  const keysBefore = keysOf();

  if (server.destinations?.length)
    day.destinations = followOrder(day.destinations ?? [], server.destinations);
  if (server.route_segments) day.route_segments = server.route_segments;
  else if (dayStopIds(day).join(',') !== idsBefore) delete day.route_segments;
  if (server.updated_at != null) day.updated_at = server.updated_at;
  if (server.description_status != null) day.description_status = server.description_status;
  // The backend may number the stops anew without changing their order.
  if (wasOptimized) day.optimizedFor = keysOf() === keysBefore ? fingerprintOf(day) : null;
  applyState(day, state);
  putCopiesInOrder(bundle.trip, day);
  return day;
}

export function setOrderState(
  bundle: StoredBundle,
  dayIndex: number,
  state: DayOrderState,
): DayItinerary | null {
  const day = savedDay(bundle, dayIndex);
  if (day) applyState(day, state);
  return day;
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

/** The backend's day, with what only the phone has: pictures in a saved copy, and the like. */
export function mergeServerDay(saved: DayItinerary | null, server: DayItinerary): DayItinerary {
  if (!saved) return server;
  const { route_segments: _way, ...kept } = saved;
  const destinations = withSavedPhotos(server.destinations ?? [], saved.destinations ?? []);
  return { ...kept, ...server, destinations };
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
