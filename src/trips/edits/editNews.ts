import type { DayItinerary } from '@/records/trip';
import type { KnownTrip, TripRef } from '@/records/tripAddress';

import type { Position } from '../facts/position';
import { announcer } from './announcer';
import type { CustomPlaceEvent } from './placeEdit.types';

const events = announcer<CustomPlaceEvent>('CustomPlaces');

/**
 * A listener that tells the traveller of a conflict answers `true`. Without one a notice opens, so
 * that nothing goes without a word.
 */
export const subscribeCustomPlaceEvents = events.listen;
export const emitCustomPlaceEvent = events.tell;

export interface SettledDays {
  trip: KnownTrip;
  /** Answers those of the trip's days that are others now. */
  settle: (days: readonly DayItinerary[]) => DayItinerary[];
}

/** The backend has answered a change: whoever holds days of the trip takes its word over. */
export const settledDays = announcer<SettledDays>('CustomPlaces');

export interface ChangedStops {
  trip: TripRef;
  dayIds: number[];
  /** Only the phone knows of it yet. */
  isPending: boolean;
  /** What was a stop, and is none any more. */
  previousPoint?: Position | null;
  newPoint?: Position | null;
}

/**
 * The stops of days have changed, on the phone or at the backend: what was worked out from them, as
 * ways and alarms, is to be worked out anew.
 */
export const changedStops = announcer<ChangedStops>('CustomPlaces');
