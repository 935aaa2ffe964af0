import type { Trip, TripKind } from './trip';

/** Which trip: the same id means another trip in each kind. */
export interface TripRef {
  id: number;
  type: TripKind;
}

/** What is known of a trip that is to be opened. It stays what it is when an answer leaves a field out. */
export interface TripAddress {
  /** Null when a link names the trip by its token alone. */
  id: number | null;
  type: TripKind;
  userId?: number | null;
  shareToken?: string | null;
  isWatchOverMe?: boolean;
  publicSource?: Trip['public_source'];
}
