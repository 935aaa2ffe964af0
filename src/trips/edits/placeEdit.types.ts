import type { Waiting } from '@/core/outbox/outbox.types';
import type { DayItinerary, Place, TripKind } from '@/records/trip';
import type { TripRef } from '@/records/tripAddress';

import type { Position } from '../facts/position';

/** A place of the traveller's own, as the form gives it. */
export interface OwnPlace extends Position {
  /** Null for a place without a name. */
  name: string | null;
  icon_key: string;
  /** Of a position that the phone has measured. */
  accuracy_m?: number | null;
  source: 'pin' | 'paste' | 'gps';
  /** How to find it. */
  note?: string | null;
}

/** Of the night's stay: every night there, or this one alone. */
export type StayScope = 'stay' | 'night';

/** The stops of a day in order, each by its rows; a place that the backend doesn't know yet by its key. */
export type StopOrder = (number | string)[];

/** One change of a day's stops, as it is sent. */
export type PlaceWriteRequest = { dayId: number } & (
  | {
      kind: 'add';
      place: OwnPlace;
      /** Among the stops that are shown. */
      position?: number;
      /** The same among the backend's rows, of which a stop may stand for several. */
      rowPosition?: number;
      /** Behind which stops that is, should the day change while the place waits. */
      rowsBefore?: StopOrder;
      /** The rows that the traveller saw. The backend refuses when the day has others. */
      baseTddIds?: number[];
    }
  | {
      kind: 'set_place';
      tripDayDestinationId: number;
      place?: OwnPlace;
      /** In place of a new one. */
      customPlaceId?: number;
      scope?: StayScope;
      /** The stop that the traveller saw there. */
      baseStopKey?: string;
    }
  | { kind: 'remove'; tripDayDestinationId: number; baseStopKey?: string }
  | { kind: 'update_place'; customPlaceId: number; changes: Partial<OwnPlace> }
  | {
      kind: 'reorder';
      order: StopOrder;
      /** The rows in the order in which the day has them until then. */
      baseTddIds?: number[];
    }
);

/** A change that waits on the phone. Its form is that of the stored queue. */
export interface PlaceQueueEntry extends Waiting {
  tripId: number | null;
  tripType: TripKind;
  dayIndex: number | null;
  request: PlaceWriteRequest;
  /** The key of the stop that shows a place which the backend doesn't know yet. */
  pendingStopKey?: string;
  /** The key of the change that has put the stop there. When that is refused, the stop is another one. */
  follows?: string;
  /** Under which key the backend knows it. Without one it is that of the entry. */
  sentAs?: string;
  /** Where the stop was before. */
  previousPoint?: Position | null;
  /** The place was changed after a try, which may have told the backend the former one. */
  rewrittenAfterSend?: boolean;
}

/** What a traveller sees when changing a day. */
export interface ShownDay {
  trip: TripRef;
  day: DayItinerary;
  /** The trip is open in offline mode: the change waits, also while there is a network. */
  offline?: boolean;
}

export interface PlaceWriteResult {
  /** It waits on the phone and shows at once. Otherwise the backend has it, or need never hear of it. */
  pending: boolean;
  /** It is on its way already: there is nothing to tell the traveller. */
  isSending?: boolean;
  /** As it is to be shown now. */
  day: DayItinerary;
}

export type PlaceAction = 'stay' | 'stop' | 'move' | 'order' | 'remove' | 'note';

/**
 * The backend has kept its own day:
 * - `stale`: the day was changed meanwhile
 * - `refused`: the change isn't allowed
 */
export type ConflictReason = 'stale' | 'refused';

/** What has become of changes that waited. The pages follow the changes by themselves. */
export type PlaceEvent = { dayId: number } & (
  | { type: 'synced' }
  | { type: 'conflict'; reason: ConflictReason }
  /** A form tells that its change waits. */
  | { type: 'saved_offline'; action: PlaceAction }
);

/** What the backend answers to a change: its day, and what the change has made. */
export interface DayWriteReply extends DayItinerary {
  changed?: boolean;
  custom_place?: Place | null;
  /** The row that holds it. */
  trip_day_destination_id?: number | null;
  /** Other days that have changed with it. */
  affected_days?: { id: number }[];
  description_regenerates_at?: string | null;
}

/** The backend refuses a change, or nothing could be changed. `code` says why, when it is known. */
export class PlaceSaveError extends Error {
  override name = 'PlaceSaveError';
  constructor(
    readonly status: number | null,
    readonly code: string | null,
  ) {
    super(code ?? 'place_save_failed');
  }
}

/** The day was changed elsewhere. */
export class StopChangedError extends Error {
  override name = 'StopChangedError';
  constructor(/** As the backend has it now. */ readonly day: DayItinerary | null) {
    super('stop_changed');
  }
}
