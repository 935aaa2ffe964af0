/*
 * Measures the way from a position to the stops that have coordinates, and gives back the closest
 * one or null.
 */
import type { DayItinerary } from '../../src/records/trip';
import { kilometres } from '../planner/guide/distance';

/** The stop of a trip that is nearest to a place. */
export function nearestStop(days: readonly DayItinerary[], latitude: number, longitude: number) {
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return null;
  const stops = days
    .flatMap(({ destinations }) => destinations ?? [])
    .filter((stop) => stop.latitude != null && stop.longitude != null)
    .map((stop) => {
      const at = { latitude: Number(stop.latitude), longitude: Number(stop.longitude) };
      const away = kilometres(
        { lat: latitude, lng: longitude },
        { lat: at.latitude, lng: at.longitude },
      );
      return { name: stop.name ?? '', distance_km: Math.round(away * 10) / 10, ...at };
    });
  // Distances are compared as rounded: stops 1.23 and 1.21 km away both count as 1.2, and the one
  // earlier in the itinerary wins.
  return stops.sort((a, b) => a.distance_km - b.distance_km)[0] ?? null;
}
