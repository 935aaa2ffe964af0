import { calculateBearing, metresBetween, type Position } from '@/trips/facts/position';

import type { NavigationSegment } from './navigationRoute.types';
import { lengthOf, straightLegPoints } from './path';
import { estimateETA, offRoadLegSeconds, type TravelMode, travelOf } from './travel';

/** A road that ends so near to the goal reaches it. */
export const DEST_JOIN_THRESHOLD_M = 50;

interface Way {
  path: Position[];
  segments: NavigationSegment[];
}

/** The traveller where no road is known, led straight to the goal or back to the route. */
export interface LastMileStatus {
  kind: NonNullable<NavigationSegment['offRoad']> | 'to-route';
  /** Metres, as the crow flies. */
  distance: number;
  /** 0 is north. */
  bearing: number;
  etaSeconds: number;
}

export const offRoadLegOf = (segments: readonly NavigationSegment[]): NavigationSegment | null =>
  segments.find(({ offRoad }) => offRoad) ?? null;

/** The path as far as there is a road. */
export function roadPartOf({ path, segments }: Way): Position[] {
  const leg = offRoadLegOf(segments);
  return leg ? path.slice(0, leg.startIndex + 1) : path;
}

export const wholePath = (
  path: readonly Position[],
  distance: number,
  duration: number,
): NavigationSegment => ({
  startIndex: 0,
  endIndex: path.length - 1,
  distance: Math.round(distance),
  duration: Math.round(duration),
});

/** Leads from the end of the road to a goal that no road reaches. */
export function addOffRoadLastLeg<W extends Way>(way: W, goal: Position, mode: TravelMode): W {
  const { path } = way;
  const end = path.at(-1);
  if (!end || offRoadLegOf(way.segments)) return way;
  const gap = metresBetween(end, goal);
  if (gap <= DEST_JOIN_THRESHOLD_M) return way;
  const metres = lengthOf(path);
  const road =
    way.segments.length || path.length < 2
      ? way.segments
      : [wholePath(path, metres, estimateETA(metres, mode))];
  const whole = [...path, ...straightLegPoints(end, goal).slice(1)];
  const leg: NavigationSegment = {
    startIndex: path.length - 1,
    endIndex: whole.length - 1,
    distance: Math.round(gap),
    duration: offRoadLegSeconds(gap, mode),
    offRoad: 'last-leg',
  };
  return { ...way, path: whole, segments: [...road, leg] };
}

/** All the way without a road. */
export function straightLineRoute(
  from: Position,
  to: Position,
  mode: TravelMode,
  offRoad: NavigationSegment['offRoad'] = 'no-road',
): Way {
  const path = straightLegPoints(from, to);
  const metres = metresBetween(from, to);
  const leg = wholePath(path, metres, offRoadLegSeconds(metres, mode));
  return { path, segments: [{ ...leg, offRoad }] };
}

/** Null while there is a road to follow. Once beyond it, one stays there. */
export function lastMileStatus(
  at: Position,
  { path, segments }: Way,
  on: { index: number; distance: number },
  mode: TravelMode,
  goal: Position | undefined = path.at(-1),
  alreadyOn = false,
): LastMileStatus | null {
  const leg = offRoadLegOf(segments);
  if (!leg || path.length < 2 || !goal) return null;
  const isPastRoad = on.index >= leg.startIndex && on.distance <= travelOf(mode).offRoute;
  const isAtItsEnd = () =>
    metresBetween(at, path[Math.min(leg.startIndex, path.length - 1)]) <= DEST_JOIN_THRESHOLD_M;
  if (!alreadyOn && leg.startIndex > 0 && !isPastRoad && !isAtItsEnd()) return null;
  const distance = metresBetween(at, goal);
  return {
    kind: leg.offRoad!,
    distance,
    bearing: calculateBearing(at, goal),
    etaSeconds: offRoadLegSeconds(distance, mode),
  };
}
