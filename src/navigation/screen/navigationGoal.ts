import type { KnownTrip } from '@/records/tripAddress';
import { type Position, positionOf } from '@/trips/facts/position';
import { destinationIdOf, isOwnPlace } from '@/trips/facts/stopKey';

import { type GuidedMode, normalizeTravelMode } from '../panels/travelModes';

/** Where an address of this screen leads. */
export interface NavigationGoal {
  /** Null where the address names no place on earth. */
  at: Position | null;
  name: string;
  isPinned: boolean;
  destinationId: number | null;
  trip: KnownTrip | null;
  dayId: number | null;
  /** Among the stops of its day. */
  stopIndex?: number;
  /** Null where the address leaves it to the day. */
  mode: GuidedMode | null;
  /** By bus or train, in which nobody is led. */
  isByTransit: boolean;
}

export type GoalParams = Partial<
  Record<
    | 'destLat'
    | 'destLng'
    | 'destName'
    | 'destId'
    | 'stopKey'
    | 'tripId'
    | 'dayId'
    | 'tripType'
    | 'shareToken'
    | 'travelMode'
    | 'destIndex',
    string
  >
>;

const TRIP_TYPES = ['user_trip', 'trip', 'public_trip'] as const;

const countOf = (text = ''): number | null => (/^\d{1,15}$/.test(text) ? Number(text) : null);

/** Anybody may write a link: what names no trip of ours is no trip. */
function tripOf({ tripId, tripType, shareToken }: GoalParams): KnownTrip | null {
  const id = countOf(tripId);
  const type = TRIP_TYPES.find((one) => one === (tripType || 'user_trip'));
  return id && type ? { id, type, shareToken } : null;
}

export function readGoal(params: GoalParams): NavigationGoal {
  const isByTransit = params.travelMode?.toUpperCase() === 'TRANSIT';
  const stop = { stop_key: params.stopKey, id: params.destId };
  return {
    at: positionOf({ latitude: params.destLat, longitude: params.destLng }),
    name: params.destName ?? '',
    isPinned: isOwnPlace(stop),
    destinationId: destinationIdOf(stop),
    trip: tripOf(params),
    dayId: countOf(params.dayId) || null,
    stopIndex: countOf(params.destIndex) ?? undefined,
    mode: params.travelMode && !isByTransit ? normalizeTravelMode(params.travelMode) : null,
    isByTransit,
  };
}
