import type { DayItinerary } from '@/records/trip';
import type { KnownTrip, TripRef } from '@/records/tripAddress';

import type { Position } from '../facts/position';
import { announcer } from './announcer';
import type { PlaceEvent } from './placeEdit.types';

const events = announcer<PlaceEvent>('Places');

/**
 * A listener that tells the traveller of a conflict answers `true`. Without one a notice opens, so
 * that nothing goes without a word.
 */
export const subscribePlaceEvents = events.listen;
export const emitPlaceEvent = events.tell;

export interface SettledDays {
  trip: KnownTrip;
  /** Answers those of the trip's days that are others now. */
  settle: (days: readonly DayItinerary[]) => DayItinerary[];
}

/** The backend has answered a change: whoever holds days of the trip takes its word over. */
export const settledDays = announcer<SettledDays>('Places');

export interface ChangedStops {
  trip: TripRef;
  dayIds: number[];
  /** Only the phone knows of it yet. */
  isPending: boolean;
  /** What was a stop, and is none any more. */
  previousPoint?: Position | null;
  newPoint?: Position | null;
  /** A place that waited has a key of the backend's now. */
  renamed?: { from: string; to: string };
}

/**
 * The stops of days have changed, on the phone or at the backend: what was worked out from them, as
 * ways and alarms, is to be worked out anew.
 */
export const changedStops = announcer<ChangedStops>('Places');
