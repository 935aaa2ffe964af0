import type { RouteSegment, SegmentEnd } from './route.types';
import { isRoadLeg, segmentEndpointsMatch } from './segments';

const TOLERANCE_METERS = 30;

/** The first leg along a road between the two points that one of the modes travels. */
export function findKnownLeg(
  knownLegs: RouteSegment[] | null | undefined,
  from: SegmentEnd,
  to: SegmentEnd,
  modes: (string | null | undefined)[],
): RouteSegment | undefined {
  const wanted = modes.flatMap((mode) => (mode ? [mode.toUpperCase()] : []));
  return knownLegs?.find(
    (leg) =>
      isRoadLeg(leg) &&
      (!leg.travelMode || wanted.includes(leg.travelMode.toUpperCase())) &&
      segmentEndpointsMatch(leg, from, to, TOLERANCE_METERS),
  );
}

const placeOf = (end?: SegmentEnd): string =>
  [end?.latitude, end?.longitude].map((value) => Number(value).toFixed(5)).join();

const legIdentity = ({ origin, destination, travelMode }: RouteSegment): string =>
  `${placeOf(origin)}>${placeOf(destination)}:${travelMode?.toUpperCase() ?? ''}`;

/** The legs along roads, each once. Earlier ones win. */
export function mergeRoadLegs(...lists: RouteSegment[][]): RouteSegment[] {
  const legs = new Map<string, RouteSegment>();
  for (const leg of lists.flat().filter(isRoadLeg)) {
    const identity = legIdentity(leg);
    if (!legs.has(identity)) legs.set(identity, leg);
  }
  return [...legs.values()];
}
