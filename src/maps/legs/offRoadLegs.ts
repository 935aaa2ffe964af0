import type { RoutePoint } from '@/records/trip';
import { kilometresBetween, positionOf } from '@/trips/facts/position';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { GeoPoint, RouteSegment, SegmentEnd } from './route.types';

export const OFF_ROAD_MIN_METERS = 200;
/** A way that ends so near to a stop leads to it. */
const AT_STOP_METERS = 25;
/** Ends of roads that are nearer to each other are one. */
const SAME_END_METERS = 50;

/** What lies between the end of the road and a place that the traveller pinned. */
export interface OffRoadLeg {
  key: string;
  from: GeoPoint;
  to: GeoPoint;
  distanceKm: number;
  /** The edge of the label that stands on the road's end, so that it never lies on the leg. */
  labelAnchor: 'left' | 'right' | 'top' | 'bottom';
}

const metres = (a: GeoPoint, b: GeoPoint) => kilometresBetween(a, b) * 1000;

export function labelPlacement(from: GeoPoint, stop: GeoPoint): OffRoadLeg['labelAnchor'] {
  const [east, north] = [from.longitude - stop.longitude, from.latitude - stop.latitude];
  if (Math.abs(east) >= Math.abs(north)) return east >= 0 ? 'left' : 'right';
  return north >= 0 ? 'bottom' : 'top';
}

/** Where the ways that lead to a stop and on from it leave the road. */
function roadEndsAt(stop: GeoPoint, segments: RouteSegment[]) {
  const isHere = (end?: SegmentEnd) => {
    const at = positionOf(end);
    return !!at && metres(at, stop) <= AT_STOP_METERS;
  };
  return segments.flatMap(({ coordinates, origin, destination }) => {
    const path = coordinates.filter((point) => positionOf(point));
    if (path.length < 2) return [];
    return [
      ...(isHere(destination) ? [{ kind: 'arrive', from: path[path.length - 1] }] : []),
      ...(isHere(origin) ? [{ kind: 'depart', from: path[0] }] : []),
    ];
  });
}

export function computeOffRoadLegs(
  route: RoutePoint[],
  segments: RouteSegment[],
  minMeters = OFF_ROAD_MIN_METERS,
): OffRoadLeg[] {
  const seen = new Set<string>();
  return route.flatMap((stop) => {
    const to = positionOf(stop);
    if (stop.stop_kind !== 'custom' || !to) return [];
    const place = `${to.latitude},${to.longitude}`;
    if (seen.has(place)) return [];
    seen.add(place);

    const legs: OffRoadLeg[] = [];
    for (const { kind, from } of roadEndsAt(to, segments)) {
      const away = metres(from, to);
      const isKnown = legs.some((leg) => metres(leg.from, from) <= SAME_END_METERS);
      if (away <= minMeters || isKnown) continue;
      legs.push({
        key: `${stopKeyOf(stop) ?? place}-${kind}-${legs.length + 1}`,
        from,
        to,
        distanceKm: away / 1000,
        labelAnchor: labelPlacement(from, to),
      });
    }
    return legs;
  });
}
