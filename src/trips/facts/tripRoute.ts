import type { DayItinerary, RoutePoint, Trip } from '@/records/trip';

import { allDaysOf } from './tripDays';

/** The most check-ins that the map of a watched trip shows; the newest stay. */
export const MAX_WATCH_OVER_ME_WAYPOINTS = 35;

/** A place where a watched traveller checked in. */
interface CheckInPoint extends RoutePoint {
  day_index?: number | null;
}

export function getWatchOverMeRoutePoints(trip: Trip | null | undefined): CheckInPoint[] {
  const checkedIn = allDaysOf(trip).flatMap((day) => {
    const place = day.recent_visited_location;
    return place && place.latitude != null && place.longitude != null ? [{ day, place }] : [];
  });
  return checkedIn
    .sort((a, b) => (a.day.day_index ?? 0) - (b.day.day_index ?? 0))
    .slice(-MAX_WATCH_OVER_ME_WAYPOINTS)
    .map(({ day, place }) => ({
      latitude: place.latitude,
      longitude: place.longitude,
      day_itinerary_id: day.id,
      day_index: day.day_index,
    }));
}

/** What the map of a trip draws: its route, or where a watched traveller was seen. */
export const getMapRouteForTrip = (trip: Trip | null | undefined): RoutePoint[] =>
  trip?.is_watch_over_me ? getWatchOverMeRoutePoints(trip) : (trip?.route ?? []);

/** The day that a point stands for: its own, or without one the day at its place of the way. */
export const dayOfPoint = <Day extends Pick<DayItinerary, 'id'>>(
  { day_itinerary_id: id }: RoutePoint,
  index: number,
  days: readonly Day[],
): Day | undefined => (id != null && days.find((day) => day.id === id)) || days[index];

/** A day with several points in a row keeps the last, where it ends. */
export const onePointADay = (route: readonly RoutePoint[]): RoutePoint[] =>
  route.filter(
    ({ day_itinerary_id: id }, i) => id == null || id !== route[i + 1]?.day_itinerary_id,
  );

/** A day spent at sea, or one that a night aboard carries on. */
export function isStoplessDayAtSea(days: readonly DayItinerary[], position: number): boolean {
  const day = days[position];
  return !!day && !!(day.at_sea || day.overnight_aboard || days[position - 1]?.overnight_aboard);
}

interface RouteByDay {
  points: RoutePoint[];
  days: DayItinerary[];
  /** `points` holds exactly one point a day, in the order of the days. */
  byDay: boolean;
}

/** Gives each day its point of the route, and days without one a filler. */
export function alignRouteToDays(
  route: RoutePoint[] | null | undefined,
  tripDays: DayItinerary[] | null | undefined,
): RouteByDay {
  const points = Array.isArray(route) ? route : [];
  const days = Array.isArray(tripDays) ? tripDays : [];
  const asGiven = { points, days, byDay: false };
  const positions = new Map(days.map((day, i) => [day.id, i]));
  if (!points.length || !days.length) return asGiven;
  if (positions.size < days.length || days.some((day) => day.id == null)) return asGiven;

  const pointOfDay = new Map<number, RoutePoint>();
  let last = -1;
  for (const point of points) {
    const position = positions.get(point.day_itinerary_id as number) ?? -1;
    if (position <= last) return asGiven;
    pointOfDay.set(position, point);
    last = position;
  }
  return {
    points: days.map((day, i) => pointOfDay.get(i) ?? fillerOf(days, i)),
    days,
    byDay: true,
  };
}

function fillerOf(days: DayItinerary[], position: number): RoutePoint {
  const atSea = isStoplessDayAtSea(days, position);
  return {
    name: days[position].name ?? '',
    day_itinerary_id: days[position].id,
    no_stops: true,
    is_at_sea: atSea,
    icon_name: atSea ? 'water' : 'stop',
  };
}
