import type { RoutePoint, Trip } from '@/records/trip';
import { stopNear } from '@/safety/watch/stopNear';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { positionOf } from '@/trips/facts/position';

/** What flies by of a whole trip. Of somebody who is watched over, it is where they were heard of. */
export function filmedWay(trip: Trip): RoutePoint[] {
  const way = mapRouteOf(trip);
  if (!trip.is_watch_over_me) return way;
  // Until then there is only what they have planned.
  if (!way.length) return mapRouteOf({ ...trip, is_watch_over_me: false });
  return way.map((point) => {
    const place = positionOf(point);
    return { ...point, name: place && stopNear(place, trip) };
  });
}
