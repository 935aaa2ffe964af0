import type { DayMode, GoogleTravelMode, LocatedWaypoint } from './route.types';
import { getSegmentTransportInfo } from './legTransport';
import { getGoogleTravelMode, type LegDirections } from './transportModes';

/** What is asked for each leg when the caller has worked it out already. */
export interface LegModes {
  segments: { googleTravelMode: GoogleTravelMode | null; supportsDirections: boolean }[];
}

const SAME_POINT = 0.00001;

/** How the directions service is to travel a leg. */
export function getSegmentTravelMode(
  leg: number,
  waypoints: LocatedWaypoint[],
  days: DayMode[],
  precomputed?: LegModes | null,
): LegDirections {
  const known = precomputed?.segments[leg];
  if (known)
    return { travelMode: known.googleTravelMode, supportsDirections: known.supportsDirections };
  const day = days.length === 1 ? days[0] : days[leg + 1];
  const [from, to] = [waypoints[leg], waypoints[leg + 1]];
  const word = to.leg_transportation_mode || from.transportation_mode || day?.transportation_mode;
  const named = getGoogleTravelMode(word);
  if (named.supportsDirections) return named;
  // On a day by plane nobody flies to the next street.
  const { googleTravelMode, supportsDirections } = getSegmentTransportInfo(from, to, word);
  return { travelMode: googleTravelMode, supportsDirections };
}

/** Null for a leg that nobody can route: by air, by water, or to the same spot. */
export function requestMode(
  ...[leg, waypoints, days, precomputed]: Parameters<typeof getSegmentTravelMode>
): GoogleTravelMode | null {
  const [from, to] = [waypoints[leg], waypoints[leg + 1]];
  const isSameSpot =
    Math.abs(to.latitude - from.latitude) < SAME_POINT &&
    Math.abs(to.longitude - from.longitude) < SAME_POINT;
  if (isSameSpot) return null;
  const mode = getSegmentTravelMode(leg, waypoints, days, precomputed);
  return mode.supportsDirections ? mode.travelMode || 'DRIVING' : null;
}

export interface PrimaryTravelMode {
  /** Null when the days differ. */
  travelMode: GoogleTravelMode | null;
  supportsDirections: boolean;
  isUniform: boolean;
}

export function getPrimaryTravelMode(days: DayMode[]): PrimaryTravelMode {
  const words = days.map(({ transportation_mode: word }) => word ?? undefined);
  if (words.every((word) => word === words[0]))
    return { ...getGoogleTravelMode(words[0]), isUniform: true };
  const supportsDirections = words.some((word) => getGoogleTravelMode(word).supportsDirections);
  return { travelMode: null, supportsDirections, isUniform: false };
}

/** The mode of the legs for which nothing better is known. */
export function fallbackModeOf(
  days: DayMode[],
  otherwise: GoogleTravelMode = 'DRIVING',
): GoogleTravelMode {
  const { travelMode, supportsDirections, isUniform } = getPrimaryTravelMode(days);
  return (isUniform && supportsDirections && travelMode) || otherwise;
}
