import type { DayItinerary, RoutePoint } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { mapPositionOf } from '@/trips/facts/position';

import type { GeoPoint, RouteSegment } from '../legs/route.types';
import { useNormalizedDirections } from '../legs/useNormalizedDirections';
import { boxAround, pointsAround } from './mapPoints';
import { buildMarkerGroups, type MarkerGroup } from './markerGroups';

export interface RouteOnMap {
  route: RoutePoint[];
  days: DayItinerary[];
  /** Given for the map of one day. */
  dayId?: number;
  /** With `isWatchOverMe` the points say where a watched traveller was seen. */
  trip: TripAddress;
  updatedAt?: string | null;
  isOffline?: boolean;
  /** The points are there to choose from: no way leads through them. */
  isChoice?: boolean;
}

interface Ways {
  groups: MarkerGroup[];
  segments: RouteSegment[];
  directionsPath: GeoPoint[] | null;
  /** The markers carry days, not stops. */
  isTrip: boolean;
  /** What the map is about: with another one it shows that, wherever it was moved before. */
  subject?: string;
}

/** What a map draws of a route, or null when no stop has a position. */
export function drawRoute(route: RoutePoint[], { directionsPath, ...ways }: Ways) {
  const stops = route.flatMap((stop) => mapPositionOf(stop) ?? []);
  if (!stops.length) return null;
  const toPoint = pointsAround(stops);
  return {
    ...ways,
    stops,
    toPoint,
    box: boxAround(stops.map(toPoint)),
    boxWithRoads: boxAround([...stops, ...(directionsPath ?? [])].map(toPoint)),
  };
}

export type DrawnRoute = NonNullable<ReturnType<typeof drawRoute>>;

export function useRouteOnMap(props: RouteOnMap) {
  const { route, trip, days, dayId, isOffline = false } = props;
  const isTrip = dayId === undefined;
  const { segments, directionsPath } = useNormalizedDirections({
    route,
    dayItineraries: days,
    trip,
    dayId,
    updatedAt: props.updatedAt,
    isOfflineMode: isOffline,
    enabled: !trip.isWatchOverMe && !props.isChoice,
  });

  // Those without a position keep their place in the numbers, so that list and map agree.
  const groups = buildMarkerGroups(route, isTrip ? { days } : { tonight: days[0] });
  return drawRoute(route, { groups, segments, directionsPath, isTrip });
}
