import type { DayItinerary, RoutePoint, Trip } from '@/records/trip';

import { kilometresBetween, positionBetween, positionOf } from './position';
import { allDaysOf } from './tripDays';
import { alignRouteToDays, getMapRouteForTrip } from './tripRoute';

/** Within a town people go from one day's place to the next by road, whatever they do on the day. */
const TOWN_KM = 20;
const WAYS_OF_A_DAY = ['walking', 'bike', 'bus', 'boat'];

/** How people travel to the place of a day. */
function legMode(
  before: DayItinerary | undefined,
  day: DayItinerary | undefined,
  km: number,
): string | undefined {
  if (before?.overnight_aboard) return 'boat';
  const mode = day?.transportation_mode?.toLowerCase();
  const isWayOfDay = !!mode && km <= TOWN_KM && WAYS_OF_A_DAY.includes(mode);
  return isWayOfDay && !day?.transportation_mode_locked ? 'car' : mode;
}

/** Days at sea in a row share the way between the ports before and after them. */
function pointAtSea(points: readonly RoutePoint[], index: number): RoutePoint | null {
  const isOpenSea = (i: number) => !!points[i]?.no_stops && !!points[i].is_at_sea;
  if (!isOpenSea(index)) return null;
  let [first, last] = [index, index];
  while (isOpenSea(first - 1)) first--;
  while (isOpenSea(last + 1)) last++;
  const [from, to] = [positionOf(points[first - 1]), positionOf(points[last + 1])];
  if (!from || !to) return null;
  const { name, day_itinerary_id } = points[index];
  return {
    ...positionBetween(from, to, (index - first + 1) / (last - first + 2)),
    name,
    place_name: name,
    day_itinerary_id,
    is_at_sea: true,
  };
}

/**
 * The way of a whole trip as maps draw it: one point a day, days at sea between their ports, and how
 * people travel from each to the next. A route that doesn't follow the days stays as it is.
 */
export function overviewRoute(
  route: readonly RoutePoint[],
  tripDays: readonly DayItinerary[],
): RoutePoint[] {
  const { points, days, byDay } = alignRouteToDays([...route], [...tripDays]);
  if (!byDay || days.length < 2) return [...route];
  const placed = points.flatMap((point, i) => {
    const shown = point.no_stops ? pointAtSea(points, i) : point;
    return shown ? [{ point: shown, day: days[i] }] : [];
  });
  return placed.map(({ point, day }, i) => {
    const before = placed[i - 1];
    if (!before || point.leg_transportation_mode) return point;
    const [from, to] = [positionOf(before.point), positionOf(point)];
    const mode = legMode(before.day, day, from && to ? kilometresBetween(from, to) : 0);
    return mode ? { ...point, leg_transportation_mode: mode } : point;
  });
}

/** What the map of a trip draws, and what flies by in its film. */
export function mapRouteOf(trip: Trip): RoutePoint[] {
  const route = getMapRouteForTrip(trip);
  return trip.is_watch_over_me ? route : overviewRoute(route, allDaysOf(trip));
}
