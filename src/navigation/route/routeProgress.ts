import { metresBetween, type Position } from '@/trips/facts/position';

import type { FollowedRoute } from './followedRoute';
import { getNextManeuver, isFerry, type NavigationManeuver } from './maneuvers';
import { findNearestPointOnRoute, metresBeyond } from './nearestPoint';
import {
  DEST_JOIN_THRESHOLD_M,
  lastMileStatus,
  type LastMileStatus,
  offRoadLegOf,
} from './offRoad';
import { estimateETA, offRoadLegSeconds, type TravelMode, travelOf } from './travel';

/** Where a traveller is on a route. */
export interface RouteProgress {
  /** -1 where there is no path. */
  nearestPointIndex: number;
  /** Metres. */
  distanceFromRoute: number;
  isOffRoute: boolean;
  /** Metres. */
  remainingDistance: number;
  etaSeconds: number;
  hasArrived: boolean;
}

/** The end of the road counts only where it is the goal's door too. */
function hasArrivedAt(
  at: Position,
  { path, segments }: Pick<FollowedRoute, 'path' | 'segments'>,
  { goal, mode, isExact }: Going,
): boolean {
  const { arrival, door } = travelOf(mode);
  if (goal && metresBetween(at, goal) < arrival) return true;
  const leg = offRoadLegOf(segments);
  const roadEnd = path[leg?.startIndex || path.length - 1];
  const farthest = isExact ? DEST_JOIN_THRESHOLD_M : door;
  const endsAtGoal = !goal || metresBetween(roadEnd, goal) <= farthest;
  return endsAtGoal && metresBetween(at, roadEnd) < arrival;
}

/** What is left from a point on, by the metres of each stretch that lie ahead. */
function remainingFrom(
  { along, segments }: Pick<FollowedRoute, 'along' | 'segments'>,
  index: number,
): { distance: number; duration: number } {
  let distance = 0;
  let duration = 0;
  for (const segment of segments) {
    const [start, end] = [along[segment.startIndex], along[segment.endIndex]];
    const ahead = end - Math.max(start, along[index]);
    const share = end > start ? Math.max(0, Math.min(1, ahead / (end - start))) : 0;
    distance += segment.distance * share;
    duration += segment.duration * share;
  }
  return { distance: Math.round(distance), duration: Math.round(duration) };
}

export interface Going {
  mode: TravelMode;
  goal?: Position;
  /** To the very spot, and not only to the street that it lies at. */
  isExact?: boolean;
  speed?: number | null;
  /** The direction of travel, where it is known. */
  course?: number | null;
  /** Where on the route the traveller was before. */
  hint?: number;
  /** Beyond the last road already. */
  onLastMile?: boolean;
  /** On the way back to the route, which one then has to come nearer than to stay on it. */
  isRejoining?: boolean;
}

export interface PlaceOnRoute {
  progress: RouteProgress;
  nextManeuver: NavigationManeuver | null;
  lastMile: LastMileStatus | null;
}

const NOWHERE: RouteProgress = {
  nearestPointIndex: -1,
  distanceFromRoute: Infinity,
  isOffRoute: true,
  remainingDistance: 0,
  etaSeconds: 0,
  hasArrived: false,
};

/** Ships go round sandbanks and each other. */
const OFF_FERRY_M = 2000;

/** The last point on the water for somebody who is on a ferry there. */
function ferryEnd({ path, steps }: FollowedRoute, index: number): number | null {
  const step = steps.findLastIndex(({ pathIndex }) => pathIndex <= index);
  if (step < 0 || !isFerry(steps[step])) return null;
  return (steps[step + 1]?.pathIndex ?? path.length) - 1;
}

/** A position that falls back by less hasn't turned round. */
const TREMBLE_M = 30;

function progressOf(at: Position, route: FollowedRoute, going: Going): RouteProgress {
  const { path, along, segments } = route;
  const { mode, speed, course, hint, isRejoining } = going;
  if (!path.length) return NOWHERE;
  const { offRoute } = travelOf(mode);
  const found = findNearestPointOnRoute(at, route, hint, course);
  const { distance: distanceFromRoute } = found;
  // From the sea the streets behind the harbour may be nearer than the ferry's line.
  const landing = distanceFromRoute > offRoute ? ferryEnd(route, hint ?? found.index) : null;
  const nearest = Math.min(found.index, landing ?? Infinity);
  const isAfloat = ferryEnd(route, nearest) !== null;
  const fallenBack = hint === undefined ? 0 : along[hint] - along[nearest];
  const index = fallenBack > 0 && fallenBack < TREMBLE_M ? hint! : nearest;
  const hasArrived = hasArrivedAt(at, route, going);
  const metres = along[path.length - 1] - along[index];
  const left = segments.length
    ? remainingFrom(route, index)
    : { distance: metres, duration: estimateETA(metres, mode, speed) };
  const farthest = isAfloat ? OFF_FERRY_M : offRoute;
  const isOffRoute = distanceFromRoute > (isRejoining ? farthest / 2 : farthest);
  const back = isRejoining && isOffRoute ? Math.round(distanceFromRoute) : 0;
  return {
    nearestPointIndex: index,
    distanceFromRoute,
    isOffRoute,
    remainingDistance: hasArrived ? 0 : left.distance + back,
    etaSeconds: hasArrived ? 0 : left.duration + offRoadLegSeconds(back, mode),
    hasArrived,
  };
}

/** Beyond the last road there is no way to lose: what counts is the line to the goal. */
export function progressOnRoute(at: Position, route: FollowedRoute, going: Going): PlaceOnRoute {
  const progress = progressOf(at, route, going);
  const { nearestPointIndex: index, distanceFromRoute: distance, hasArrived } = progress;
  const { mode, goal, onLastMile } = going;
  const lastMile = lastMileStatus(at, route, { index, distance }, mode, goal, onLastMile);
  const left = lastMile &&
    !hasArrived && {
      remainingDistance: Math.round(lastMile.distance),
      etaSeconds: lastMile.etaSeconds,
    };
  const next = getNextManeuver(route, index);
  const beyond = metresBeyond(at, route.path, index);
  return {
    progress: lastMile ? { ...progress, isOffRoute: false, ...left } : progress,
    nextManeuver: next && {
      ...next,
      distanceMeters: Math.max(0, next.distanceMeters - beyond),
    },
    lastMile,
  };
}
