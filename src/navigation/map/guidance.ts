import type { ParsedOpenHours } from '@/records/destination';
import type { Position } from '@/trips/facts/position';

import type { NavigationState } from '../engine/navigationEngine';
import { showsOffRoadPresentation } from '../panels/lastMileWords';
import { type LastMileStatus, offRoadLegOf } from '../route/offRoad';
import { facingHeading, navHeading } from './cameraRules';

export interface Destination extends Position {
  name: string;
  /** The traveller's own place: no address, perhaps in the middle of a wood. */
  isPinned: boolean;
}

export interface GoalHours {
  /** Null where nobody knows them. */
  hours: ParsedOpenHours | null;
  /** All times on the way there are the place's. Null for the phone's own. */
  timezone: string | null;
}

/** Whether the end of the way is a stretch without a road that is worth a word. */
export function endsOffRoad({ route }: NavigationState, { isPinned }: Destination): boolean {
  const leg = offRoadLegOf(route.segments);
  return leg?.offRoad === 'no-streets' || showsOffRoadPresentation(leg?.distance, isPinned);
}

/** The way straight back to the route, for who has no other. */
function wayToRoute({ isRejoining, progress, bearingToRoute }: NavigationState) {
  if (!isRejoining || !progress || bearingToRoute === null) return null;
  const { distanceFromRoute: distance, etaSeconds } = progress;
  return { kind: 'to-route' as const, distance, bearing: bearingToRoute, etaSeconds };
}

/** Null while there is a road to follow. */
export const shownLastMile = (state: NavigationState, to: Destination): LastMileStatus | null =>
  state.isTracking ? (wayToRoute(state) ?? (endsOffRoad(state, to) ? state.lastMile : null)) : null;

/** Where the traveller goes, and where they look while they stand. */
export function headingsOf(state: NavigationState) {
  const known = { ...state, isOffRoute: !!state.progress?.isOffRoute };
  return { heading: navHeading(known), facing: facingHeading(known) };
}
