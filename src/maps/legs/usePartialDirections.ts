import { useLayoutEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useOnReconnect } from '@/core/ui/useOnReconnect';
import { mapPositionOf } from '@/trips/facts/position';

import { createPartialDirections, partialRouteKey, type PartialRoute } from './partialDirections';
import type { DayMode, RouteSegment, RouteWaypoint } from './route.types';
import { directionsOf } from './segments';

interface Request extends Omit<PartialRoute, 'waypoints' | 'days'> {
  /** The stops, in order. Those without a position are left out. */
  route: RouteWaypoint[];
  dayItineraries?: DayMode[];
  enabled?: boolean;
}

export interface SegmentSummary {
  total: number;
  success: number;
  fallback: number;
  error: number;
}

function getSegmentSummary(segments: RouteSegment[]): SegmentSummary {
  const count = (wanted: string) => segments.filter(({ status }) => status === wanted).length;
  const [total, success, fallback] = [segments.length, count('success'), count('fallback')];
  return { total, success, fallback, error: total - success - fallback };
}

/** The lines of a route that may have roads only in part, such as that of a plan being edited. */
export function usePartialDirections({
  route: stops,
  dayItineraries: days = [],
  enabled = true,
  ...rest
}: Request) {
  const [directions] = useState(createPartialDirections);
  const state = useStore(directions);
  const waypoints = stops.flatMap((stop) => {
    const position = mapPositionOf(stop);
    return position ? [{ ...stop, ...position }] : [];
  });
  const route: PartialRoute = { ...rest, waypoints, days };
  // Before the screen is drawn: the lines of the old route must not be seen with the new stops.
  useLayoutEffect(() => {
    if (enabled) void directions.load(route);
  });

  const routeKey = partialRouteKey(route);
  const isShown = state.routeKey === routeKey;
  const segments = isShown ? state.segments : [];
  const summary = getSegmentSummary(segments);
  const { directionsPath, waypointTimings } = directionsOf(segments);
  const refresh = () => void (enabled && directions.load(route, true));
  useOnReconnect(() => {
    if (summary.fallback) refresh();
  });
  return {
    /** Changes with the places of the route, and with how people travel between them. */
    routeKey,
    isLoading: state.isLoading,
    error: isShown ? state.error : null,
    segments,
    directionsPath: segments.length ? directionsPath : null,
    waypointTimings,
    summary,
    hasPartialDirections: summary.success > 0 && summary.fallback > 0,
    allFallback: summary.total > 0 && summary.success === 0,
    refresh,
  };
}
