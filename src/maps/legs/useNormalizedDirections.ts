import { useEffect, useEffectEvent, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import type { TripAddress } from '@/records/tripAddress';
import { mapPositionOf } from '@/trips/facts/position';
import { pageLoads } from '@/trips/open/pageLoads';

import { createDirectionsLoader, type DirectionsState, NO_DIRECTIONS } from './directionsLoader';
import type { RouteToFind } from './findDirections';
import type { DayMode, RouteWaypoint } from './route.types';
import { generateDirectionsCacheKey } from './routeHash';

interface DirectionsRequest {
  /** The stops, in order. Those without a position are left out. */
  route: RouteWaypoint[];
  /** The days whose means of transport count for the legs. */
  dayItineraries?: DayMode[];
  trip: TripAddress;
  /** Absent for the whole trip. */
  dayId?: number | null;
  enabled?: boolean;
  /** The map engine is still being chosen. */
  isProviderLoading?: boolean;
  isOfflineMode?: boolean;
  /** Of the trip or of the day: a change loads the lines anew. */
  updatedAt?: string | null;
}

interface ShownDirections extends DirectionsState {
  refresh: () => void;
}

const nothing = () => undefined;

/** The lines of a route for the map that shows it. */
export function useNormalizedDirections({
  route,
  dayItineraries: days = [],
  trip,
  dayId,
  enabled = true,
  isProviderLoading = false,
  isOfflineMode = false,
  updatedAt,
}: DirectionsRequest): ShownDirections {
  const [loader] = useState(createDirectionsLoader);
  const state = useStore(loader);
  const waypoints = route.flatMap((stop) => {
    const position = mapPositionOf(stop);
    return position ? [{ ...stop, ...position }] : [];
  });
  const wanted: RouteToFind = {
    routeKey: generateDirectionsCacheKey(waypoints, updatedAt),
    waypoints,
    days,
    trip,
    dayId,
    isOfflineMode,
  };
  const canLoad = enabled && !isProviderLoading;
  // The loader itself knows whether the route is another one.
  useEffect(() => {
    if (canLoad) void loader.load(wanted);
  });
  const refresh = () => void (canLoad && loader.load(wanted, true));
  // Roads that could not be had, or not without a network, may be had now.
  const tryAgain = useEffectEvent(() => {
    if (state.source === 'fallback') refresh();
  });
  useEffect(() => {
    tryAgain();
    return pageLoads.listen(() => tryAgain());
  }, [isOfflineMode]);

  if (!enabled) return { ...NO_DIRECTIONS, refresh: nothing };
  return {
    ...(waypoints.length > 1 ? state : NO_DIRECTIONS),
    isLoading: state.isLoading || isProviderLoading,
    refresh,
  };
}
