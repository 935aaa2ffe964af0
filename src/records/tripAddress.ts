import type { Trip, TripKind } from './trip';

/** Which trip: the same id means another trip in each kind. */
export interface TripRef {
  id: number;
  type: TripKind;
}

/** The trip's name in a map, and in stored keys: its form stays. */
export const tripKey = ({ id, type }: TripRef): string => `${type}:${id}`;

export const isSameTrip = (a: TripAddress, b: TripAddress): boolean =>
  a.id === b.id && a.type === b.type;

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

/** The address of a trip that is found by its id. */
export type KnownTrip = TripRef & TripAddress;
