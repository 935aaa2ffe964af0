import { useColors } from '@/core/ui/useColors';
import { useGeocodeRoute } from '@/maps/places/useGeocodeRoute';
import type { LegModes } from '@/maps/legs/legModes';
import { getGoogleTravelMode } from '@/maps/legs/transportModes';
import { usePartialDirections } from '@/maps/legs/usePartialDirections';
import { buildMarkerGroups, type MarkerGroup } from '@/maps/view/markerGroups';
import { drawRoute } from '@/maps/view/useRouteOnMap';
import type { DraftStop } from '@/records/draft';
import type { RoutePoint } from '@/records/trip';
import { mapPositionOf } from '@/trips/facts/position';

import type { DraftDay } from '../draft/draftDay.types';
import { withAtSeaPoints } from '../draft/draftRoute';

/** In degrees: some ten metres. Stops nearer to each other share a marker. */
const REACH = 0.0001;

export interface DraftOnMap {
  /** The stops of a day, or with `days` the place where each day ends. */
  route: (RoutePoint & Pick<DraftStop, 'type'>)[];
  days?: DraftDay[];
  /** The numbers of the days that stand out. */
  highlightedDays?: readonly number[];
  /** Of the draft. With a new one, places that could not be asked for are looked up again. */
  updatedAt?: string;
}

/** A ship leaves the road, whatever lies between its ports. */
function legModesOf(points: RoutePoint[]): LegModes | undefined {
  if (!points.some((point) => point.leg_transportation_mode)) return undefined;
  const legs = points.slice(1).map((point) => getGoogleTravelMode(point.leg_transportation_mode));
  return {
    segments: legs.map(({ travelMode, supportsDirections }) => ({
      googleTravelMode: travelMode,
      supportsDirections,
    })),
  };
}

/** What a map draws of a draft, or null while no stop of it has a position. */
export function useDraftOnMap({ route, days, highlightedDays = [], updatedAt }: DraftOnMap) {
  const { colors } = useColors();
  const { geocodedRoute, isGeocoding } = useGeocodeRoute(route, {
    lookUpMissing: true,
    version: updatedAt,
  });
  const points = days ? withAtSeaPoints(geocodedRoute, days) : geocodedRoute;
  const located = points.filter((point) => mapPositionOf(point));
  const { routeKey, segments, directionsPath } = usePartialDirections({
    route: located,
    precomputedSegments: legModesOf(located),
  });

  const numbered = days?.map(({ id, day }) => ({ id: id as number, day_number: day }));
  const standsOut = (group: MarkerGroup) =>
    group.points.some(({ day_itinerary_id: id }) =>
      days?.some((day) => day.id === id && highlightedDays.includes(day.day)),
    );
  const night = days ? -1 : route.findLastIndex(({ type }) => type === 'sleep');
  const groups = buildMarkerGroups(points, { days: numbered, night, reach: REACH }).map((group) =>
    standsOut(group) ? { ...group, ring: colors.warning } : group,
  );
  const drawn = drawRoute(points, {
    groups,
    segments,
    directionsPath,
    isTrip: !!days,
    subject: routeKey,
  });
  return { drawn, isGeocoding };
}
