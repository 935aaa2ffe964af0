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
  hours: ParsedOpenHours;
  timezone?: string | null;
}

/** Whether the end of the way is a stretch without a road that is worth a word. */
export const endsOffRoad = ({ route }: NavigationState, { isPinned }: Destination): boolean =>
  showsOffRoadPresentation(offRoadLegOf(route.segments)?.distance, isPinned);

/** Null while there is a road to follow. */
export const shownLastMile = (state: NavigationState, to: Destination): LastMileStatus | null =>
  state.isTracking && endsOffRoad(state, to) ? state.lastMile : null;

/** Where the traveller goes, and where they look while they stand. */
export function headingsOf(state: NavigationState) {
  const known = { ...state, isOffRoute: !!state.progress?.isOffRoute };
  return { heading: navHeading(known), facing: facingHeading(known) };
}
