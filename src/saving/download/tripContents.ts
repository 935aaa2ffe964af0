/*
 * Walks a trip and its days and returns flat lists of points, ids and picture addresses. Nothing
 * is kept between calls, and missing lists count as empty. Ways keep their order and repeats,
 * while ids, map places and addresses keep only the first of each.
 */
import type { DayItinerary, Place, Trip } from '@/records/trip';

import { mapPositionOf, type Position } from '@/trips/facts/position';
import { destinationIdOf } from '@/trips/facts/stopKey';
import { placesOfDay, type StyledAvatar } from '@/trips/copies/tripBundle';

/** What must be fetched of a trip so that it works without a network. */

const positionsOf = (places: (Place | null | undefined)[]): Position[] =>
  places.flatMap((place) => mapPositionOf(place) ?? []);

/** The way of a day: its start, its stops and its night. */
export function extractDayWaypoints(day: DayItinerary): Position[] {
  // A night may be bare text, which has no position to put on the way.
  const night = day.location_for_sleep;
  return positionsOf([
    day.location_to_start,
    ...(day.destinations ?? []),
    typeof night === 'string' ? null : night,
  ]);
}

/**
 * In degrees, for each axis by itself: about 11 metres of latitude.
 */
const SAME_PLACE = 0.0001;

/** The way of the whole trip. Its end counts when it is not where the last day ends. */
export function extractOverviewWaypoints(trip: Trip): Position[] {
  const route = trip.route ?? [];
  const way = positionsOf([trip.start_location, ...route]);
  const [end] = positionsOf([trip.end_location]);
  // Taken from the route itself, not from the way: when the last day has no position, the end is
  // added even if an earlier point is close to it.
  const last = mapPositionOf(route.at(-1));
  const isThere =
    !!last &&
    !!end &&
    Math.abs(end.latitude - last.latitude) <= SAME_PLACE &&
    Math.abs(end.longitude - last.longitude) <= SAME_PLACE;
  return end && !isThere ? [...way, end] : way;
}

export const extractDestinationIds = (days: DayItinerary[]): number[] => [
  ...new Set(
    days
      .flatMap(placesOfDay)
      .filter((place) => place.has_details)
      .flatMap((place) => destinationIdOf(place) ?? []),
  ),
];

/** Every place of the trip once, for its map. */
export function extractDestinationsWithCoords(trip: Trip, days: DayItinerary[]): Position[] {
  const places = positionsOf([
    ...days.flatMap(placesOfDay),
    ...(trip.route ?? []),
    trip.start_location,
    trip.end_location,
  ]);
  const once = new Map<string, Position>();
  for (const place of places) {
    // Only exactly equal coordinates fall together, so latitudes 5 and 5.00005 stay two places
    // here.
    const key = `${place.latitude},${place.longitude}`;
    if (!once.has(key)) once.set(key, place);
  }
  return [...once.values()];
}

const isCompleted = ({ status }: { status?: string }) => status === 'completed';

export function extractImageUrls(
  trip: Trip,
  days: DayItinerary[],
  styledAvatars: StyledAvatar[] = [],
): string[] {
  const places: Place[] = [...days.flatMap(placesOfDay), ...(trip.route ?? [])];
  // A poster without a status counts as ready, whereas an avatar must say that it is completed.
  const posters = (trip.trip_summary_images ?? []).filter(
    (poster) => !poster.status || isCompleted(poster),
  );
  const addresses = [
    ...places.flatMap((place) => place.photos_with_attribution ?? []).map((photo) => photo.url),
    trip.styled_map_url,
    trip.styled_avatar_url,
    trip.static_map_url,
    ...styledAvatars.filter(isCompleted).map((avatar) => avatar.image_url),
    ...posters.flatMap((poster) => [poster.image_url, poster.thumbnail_url]),
  ];
  // Empty and missing addresses go before the set is built, and the order of first appearance
  // stays.
  return [...new Set(addresses.filter((address): address is string => !!address))];
}
