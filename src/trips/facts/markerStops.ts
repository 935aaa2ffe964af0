import type { DayItinerary, RoutePoint, TripStop } from '@/records/trip';

import { seaLegPorts, type SeaPorts } from './daysAtSea';
import { dayOfPoint } from './tripRoute';

/** The days that a marker stands for, each once and in their order. Indices go with the points. */
export function daysForMarker(
  indices: readonly number[],
  points: readonly RoutePoint[],
  days: readonly DayItinerary[],
): DayItinerary[] {
  const found = points.flatMap((point, i) => dayOfPoint(point, indices[i], days) ?? []);
  const order = ({ day_index, day_number }: DayItinerary) => day_index ?? day_number ?? 0;
  return [...new Set(found)].sort((a, b) => order(a) - order(b));
}

export interface SeaDayFound extends SeaPorts {
  /** Null when the point doesn't say it. */
  dayId: number | null;
}

/** What a marker tells of a day at sea, if it stands for one. `route` is that of the whole trip. */
export function atSeaForMarker(
  points: readonly RoutePoint[],
  days: readonly DayItinerary[],
  route: readonly RoutePoint[],
): SeaDayFound | null {
  const point = points.find(({ is_at_sea }) => is_at_sea === true);
  if (!point) return null;
  const dayId = point.day_itinerary_id ?? null;
  const index = dayId === null ? -1 : days.findIndex(({ id }) => id === dayId);
  if (index < 0) return { dayId, from: null, to: null };
  const pointsOf = ({ id }: DayItinerary) =>
    route.filter((other) => other.is_at_sea !== true && other.day_itinerary_id === id);
  return { dayId, ...seaLegPorts(days, index, pointsOf) };
}

function isSameStop(a: TripStop, b: TripStop): boolean {
  if (a.stop_key && b.stop_key) return a.stop_key === b.stop_key;
  if (a.id == null || b.id == null) return !!a.name && a.name === b.name;
  return a.id === b.id;
}

/** The stops of a day that a marker of its map stands for, by their places in the list. */
export function stopIndicesForMarker(
  indices: readonly number[],
  points: readonly TripStop[],
  stops: readonly TripStop[],
): number[] {
  const found = points.flatMap((point, i) => {
    const index = stops.findIndex((stop) => isSameStop(stop, point));
    if (index >= 0) return index;
    const own = stops[indices[i]];
    // A stop that stands there twice counts where it comes first.
    return own ? stops.findIndex((stop) => stop === own || isSameStop(stop, own)) : [];
  });
  return [...new Set(found)].sort((a, b) => a - b);
}
