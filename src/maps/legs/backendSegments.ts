/*
 * Fetches route lines from the backend, either those it keeps for a trip or day, or new ones
 * computed through given points. Both requests get the same kind of answer, which is turned from
 * the backend's field names into the app's segments. An answer without segments becomes an empty
 * list, while a failed request is left to the caller.
 */
import { apiFetchJSON } from '@/core/client/apiFetch';
import { repeatable } from '@/core/client/repeatable';

import type { GeoPoint, GoogleTravelMode, RouteSegment } from './route.types';

interface BackendPoint {
  lat: number;
  lng: number;
}

interface BackendEnd extends BackendPoint {
  place_name?: string | null;
}

export interface BackendRouteSegment {
  index: number;
  /** "success" for a way along roads. */
  status: string;
  coordinates?: BackendPoint[] | null;
  origin?: BackendEnd | null;
  destination?: BackendEnd | null;
  distance_meters?: number | null;
  duration_seconds?: number | null;
  travel_mode?: string;
}

type Answer = { segments?: BackendRouteSegment[] | null } | null;

/** More are refused in one request. */
export const MAX_COMPUTE_WAYPOINTS = 25;

/**
 * Gives an object even for a missing end, with all its fields undefined, so readers check the
 * coordinates and not the end itself.
 */
const endOf = (end?: BackendEnd | null) => ({
  name: end?.place_name ?? undefined,
  latitude: end?.lat,
  longitude: end?.lng,
});

export function convertBackendSegment(segment: BackendRouteSegment): RouteSegment {
  // Any status but "success" counts as a fallback, even one not known here. Its coordinates are
  // kept all the same.
  const isRouted = segment.status === 'success';
  return {
    index: segment.index,
    status: isRouted ? 'success' : 'fallback',
    isFallback: !isRouted,
    coordinates: (segment.coordinates ?? []).map(({ lat, lng }) => ({
      latitude: lat,
      longitude: lng,
    })),
    origin: endOf(segment.origin),
    destination: endOf(segment.destination),
    distance: segment.distance_meters ?? undefined,
    duration: segment.duration_seconds ?? undefined,
    travelMode: segment.travel_mode,
  };
}

const segmentsOf = (answer: Answer): RouteSegment[] =>
  (answer?.segments ?? []).map(convertBackendSegment);

interface SavedSegmentsRequest {
  type: string;
  id?: number | string | null;
  shareToken?: string | null;
}

/** The lines that the backend keeps for a trip or a day; empty when it keeps none. */
export async function fetchDirectionSegments({
  type,
  id,
  shareToken,
}: SavedSegmentsRequest): Promise<RouteSegment[]> {
  const query = new URLSearchParams({ type });
  // Compared with null, so an id of 0 is still sent. Type "trip" with id 5 asks for
  // "/direction_segments?type=trip&id=5".
  if (id != null) query.set('id', String(id));
  if (shareToken) query.set('share_token', shareToken);
  return segmentsOf(await apiFetchJSON<Answer>(`/direction_segments?${query}`));
}

interface ComputeWaypoint extends GeoPoint {
  name?: string | null;
  /** Of the leg that starts here. */
  mode?: GoogleTravelMode | null;
}

/**
 * Nothing is counted or split here, so callers have to keep within MAX_COMPUTE_WAYPOINTS. The
 * order of the points is the order of travel.
 */
export async function computeDirections(waypoints: ComputeWaypoint[]): Promise<RouteSegment[]> {
  // The mode at the top is the general one; a point's own mode speaks for the leg that starts
  // there. Names and modes that are null or empty are left out of the body altogether, not sent as
  // null.
  const body = {
    mode: 'DRIVING',
    waypoints: waypoints.map(({ latitude, longitude, name, mode }) => ({
      lat: latitude,
      lng: longitude,
      ...(name && { place_name: name }),
      ...(mode && { mode }),
    })),
  };
  return segmentsOf(await apiFetchJSON<Answer>('/directions/compute', repeatable('POST', body)));
}
