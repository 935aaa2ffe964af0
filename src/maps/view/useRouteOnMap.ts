import type { DayItinerary, RoutePoint } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { mapPositionOf } from '@/trips/facts/position';

import { useGeocodeRoute } from '../places/useGeocodeRoute';
import { useNormalizedDirections } from '../routes/useNormalizedDirections';
import { boxAround, pointsAround } from './mapPoints';
import { buildMarkerGroups } from './markerGroups';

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
  /** Finds stops by name where they lack a position, as those of a draft do. */
  lookUpMissing?: boolean;
}

/** What a map draws of a route, or null when no stop has a position. */
export function useRouteOnMap(props: RouteOnMap) {
  const { trip, days, dayId, isOffline = false, lookUpMissing } = props;
  const { geocodedRoute: route } = useGeocodeRoute(props.route, { lookUpMissing });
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
  const stops = route.flatMap((stop) => mapPositionOf(stop) ?? []);
  if (!stops.length) return null;
  const toPoint = pointsAround(stops);
  return {
    groups,
    stops,
    toPoint,
    segments,
    isTrip,
    box: boxAround(stops.map(toPoint)),
    boxWithRoads: boxAround([...stops, ...(directionsPath ?? [])].map(toPoint)),
  };
}

export type DrawnRoute = NonNullable<ReturnType<typeof useRouteOnMap>>;
