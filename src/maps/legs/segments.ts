import type { Place } from '@/records/trip';
import { metresBetween, positionBetween, positionOf } from '@/trips/facts/position';

import type { Directions, GeoPoint, LocatedWaypoint, RouteSegment } from './route.types';

export const SEGMENT_MATCH_TOLERANCE_METERS = 250;

const STEPS = 50;

type Placed = Pick<Place, 'latitude' | 'longitude' | 'lat' | 'lng'>;

/** Infinity when an end has no position. */
export function metersBetween(a: Placed | null | undefined, b: Placed | null | undefined): number {
  const [from, to] = [positionOf(a), positionOf(b)];
  return from && to ? metresBetween(from, to) : Infinity;
}

export const segmentEndpointsMatch = (
  { origin, destination }: RouteSegment,
  from: Placed,
  to: Placed,
  tolerance = SEGMENT_MATCH_TOLERANCE_METERS,
): boolean =>
  !!origin &&
  !!destination &&
  metersBetween(origin, from) <= tolerance &&
  metersBetween(destination, to) <= tolerance;

/** Whether stored or fetched segments belong to the route on the screen. */
export const segmentsMatchWaypoints = (
  segments: RouteSegment[] | null | undefined,
  waypoints: readonly Placed[],
): segments is RouteSegment[] =>
  !!segments?.length &&
  segments.length === waypoints.length - 1 &&
  segments.every((segment, i) => segmentEndpointsMatch(segment, waypoints[i], waypoints[i + 1]));

/** The part of a longer way, such as one that also leads from the airport, that joins the points. */
export function stretchAlong(
  segments: RouteSegment[],
  waypoints: readonly Placed[],
): RouteSegment[] | undefined {
  const count = waypoints.length - 1;
  return segments
    .map((_, start) => segments.slice(start, start + count))
    .find((stretch) => segmentsMatchWaypoints(stretch, waypoints))
    ?.map((segment, index) => ({ ...segment, index }));
}

/** A leg along a road: only these are worth remembering. */
export const isRoadLeg = (leg: RouteSegment | null | undefined): leg is RouteSegment =>
  !!leg &&
  !leg.isFallback &&
  leg.status !== 'fallback' &&
  leg.status !== 'error' &&
  leg.coordinates?.length > 1 &&
  !!leg.origin &&
  !!leg.destination;

export const interpolateStraightLine = (from: GeoPoint, to: GeoPoint, steps = STEPS): GeoPoint[] =>
  Array.from({ length: steps + 1 }, (_, i) => positionBetween(from, to, i / steps));

export const segmentEndOf = ({ name, latitude, longitude }: LocatedWaypoint) => ({
  name,
  latitude,
  longitude,
});

export const straightSegment = (
  index: number,
  from: LocatedWaypoint,
  to: LocatedWaypoint,
): RouteSegment => ({
  index,
  status: 'fallback',
  isFallback: true,
  coordinates: interpolateStraightLine(from, to),
  origin: segmentEndOf(from),
  destination: segmentEndOf(to),
  distance: 0,
  duration: 0,
});

/** One path: later segments go on from the point where the one before ends. */
export const combineSegmentCoordinates = (segments: RouteSegment[]): GeoPoint[] =>
  segments.flatMap(({ coordinates }, i) => coordinates.slice(i ? 1 : 0));

/** The share of the joined path at which each waypoint is reached. */
export function calculateWaypointTimingsFromSegments(
  segments: RouteSegment[],
  pathLength: number,
): number[] {
  if (!segments.length || pathLength <= 1) return [];
  let passed = 0;
  const reached = segments.map(({ coordinates }) => {
    passed += Math.max(0, coordinates.length - 1);
    return Math.min(passed / (pathLength - 1), 1);
  });
  return [0, ...reached.slice(0, -1), 1];
}

export function directionsOf(segments: RouteSegment[]): Directions {
  const directionsPath = combineSegmentCoordinates(segments);
  return {
    segments,
    directionsPath,
    waypointTimings: calculateWaypointTimingsFromSegments(segments, directionsPath.length),
  };
}
