import { getCurrentLocale } from '@/core/texts/texts';
import { inSlices } from '@/core/tools/inSlices';
import { waysOf } from '@/maps/streets/roadWays';
import { routeOnRoadGraph } from '@/maps/streets/routeOnRoadGraph';
import { MAX_SNAP_M, snapCandidates } from '@/maps/streets/snapCandidates';
import type { RoadGraph, RoadMode, RoadRoute, RoadWays } from '@/maps/streets/street.types';
import { roadGraphStore } from '@/maps/streets/streetFiles';
import { streetKeyOf, type StreetTrip } from '@/maps/streets/streetFileTrip';
import { haversine } from '@/trips/facts/haversine';
import { metresBetween, type Position, positionBetween, turnBetween } from '@/trips/facts/position';

import type { RoadWay } from './navigationRoute.types';
import { besideStretch } from './nearestPoint';
import { addOffRoadLastLeg, DEST_JOIN_THRESHOLD_M, wholePath } from './offRoad';
import { roadRouteToNavSteps } from './steps';
import { estimateETA, type TravelMode } from './travel';

/** Finds a way without a network, or null. Never fails. */
export type OfflineRouter = (
  from: Position,
  to: Position,
  mode: TravelMode,
) => Promise<RoadWay | null>;

/** A road further from the goal than this leads elsewhere. */
const MAX_OFF_ROAD_LEG_M = 25_000;
const OFF_ROAD_TARGET_TRIES = 3;
const MIN_JOIN_GAP_M = 15;

const ROAD_MODES: Partial<Record<TravelMode, RoadMode>> = { DRIVING: 'car', WALKING: 'foot' };

/** Straight on to a goal on the same street. The router knows only where streets meet or bend. */
function alongOneStreet(
  graph: RoadGraph,
  from: Position,
  goal: Position,
  ways: RoadWays,
): RoadRoute | null {
  const { offsets, targets, edgeIds, seconds } = ways;
  const at = (node: number) => ({ latitude: graph.lat[node], longitude: graph.lng[node] });
  const stretches = [from, goal]
    .flatMap((place) => snapCandidates(graph, place, ways))
    .flatMap(({ node }) =>
      Array.from(targets.subarray(offsets[node], offsets[node + 1]), (target, i) => {
        const ends = [at(node), at(target)] as const;
        const [here, there] = [from, goal].map((place) => besideStretch(place, ...ends));
        return { edge: edgeIds[offsets[node] + i], ends, here, there };
      }),
    )
    .sort((a, b) => a.here.away - b.here.away);
  const way = stretches.find(
    ({ edge, here, there }) => edge === stretches[0].edge && there.on > here.on,
  );
  if (!way || Math.max(way.here.away, way.there.away) > DEST_JOIN_THRESHOLD_M) return null;
  const { edge, ends, here, there } = way;
  // The goal stands on another street, to which no straight way leads.
  if (stretches.some((other) => other.there.away < there.away - 1)) return null;
  const length = graph.length[edge];
  const distance = there.on - here.on;
  return {
    path: [from, positionBetween(...ends, there.on / length)],
    distance,
    duration: (seconds[edge] * distance) / length,
    steps: [],
  };
}

/** The open node nearest to a goal that lies off the streets, apart from those tried before. */
function nodeNear(
  graph: RoadGraph,
  goal: Position,
  { offsets, back }: RoadWays,
  tried: Position[],
) {
  const shrink = Math.cos((goal.latitude * Math.PI) / 180);
  let best = -1;
  let least = Infinity;
  for (let node = 0; node < graph.lat.length; node++) {
    const north = graph.lat[node] - goal.latitude;
    const east = turnBetween(goal.longitude, graph.lng[node]) * shrink;
    const far = north * north + east * east;
    const isOpen = offsets[node] < offsets[node + 1] || back.offsets[node] < back.offsets[node + 1];
    if (far >= least || !isOpen) continue;
    const isTried = ({ latitude, longitude }: Position) =>
      haversine(latitude, longitude, graph.lat[node], graph.lng[node]) <= MAX_SNAP_M;
    if (tried.some(isTried)) continue;
    best = node;
    least = far;
  }
  return best < 0 ? null : { latitude: graph.lat[best], longitude: graph.lng[best] };
}

/** As near as the streets lead to a place away from them. */
async function routeTowardOffRoadDestination(
  graph: RoadGraph,
  from: Position,
  goal: Position,
  mode: RoadMode,
  preferAlternateNames: boolean,
): Promise<RoadRoute | null> {
  const ways = await inSlices(waysOf(graph, mode));
  const tried: Position[] = [];
  while (tried.length < OFF_ROAD_TARGET_TRIES) {
    const near = nodeNear(graph, goal, ways, tried);
    const gap = near ? metresBetween(near, goal) : Infinity;
    // A goal on the streets has failed already.
    if (!near || gap > MAX_OFF_ROAD_LEG_M || (!tried.length && gap <= MAX_SNAP_M)) return null;
    const route = await routeOnRoadGraph(graph, from, near, mode, preferAlternateNames);
    if (route) return route;
    tried.push(near);
  }
  return null;
}

/** From where the traveller stands to the goal, with the short gaps before and after the streets. */
function joined(
  route: RoadRoute,
  from: Position,
  goal: Position,
  mode: TravelMode,
  roadMode: RoadMode,
): RoadWay | null {
  const [start, end] = [route.path[0], route.path.at(-1)];
  // Round one corner. A car might go against a one-way.
  const isCorner = route.path.length === 1;
  if (!start || !end || (isCorner && roadMode === 'car')) return null;
  const before = metresBetween(from, start);
  const after = metresBetween(end, goal);
  const isBefore = isCorner || before > MIN_JOIN_GAP_M;
  const isAfter = after > MIN_JOIN_GAP_M && after <= DEST_JOIN_THRESHOLD_M;
  const path = [...(isBefore ? [from] : []), ...route.path, ...(isAfter ? [goal] : [])];
  const extra = (isBefore ? before : 0) + (isAfter ? after : 0);
  const whole = wholePath(path, route.distance + extra, route.duration + estimateETA(extra, mode));
  const way = { path, segments: [whole], steps: roadRouteToNavSteps(route, roadMode) };
  return addOffRoadLastLeg(way, goal, mode);
}

/** Finds ways on the streets that were saved with a trip. Null for trips that have none. */
export function createRoadFileRouter(trip: StreetTrip): OfflineRouter | null {
  if (!streetKeyOf(trip)) return null;
  return async (from, to, mode) => {
    const roadMode = ROAD_MODES[mode];
    if (!roadMode) return null;
    try {
      const graph = await roadGraphStore.getRoadGraph(trip);
      if (!graph) return null;
      const english = getCurrentLocale() === 'en';
      const route =
        alongOneStreet(graph, from, to, await inSlices(waysOf(graph, roadMode))) ??
        (await routeOnRoadGraph(graph, from, to, roadMode, english)) ??
        (await routeTowardOffRoadDestination(graph, from, to, roadMode, english));
      return route && joined(route, from, to, mode, roadMode);
    } catch (error) {
      console.warn('[navigationRoute] Offline road-file routing failed:', error);
      return null;
    }
  };
}
