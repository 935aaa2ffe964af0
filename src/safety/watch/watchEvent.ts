import { newWaiting } from '@/core/outbox/newWaiting';
import type { Waiting } from '@/core/outbox/outbox.types';
import { clock } from '@/platform/clock/clock';

/** Where the traveller is. The radius is unknown for a place that goes by the IP address. */
export interface Fix {
  latitude: number;
  longitude: number;
  accuracy: number | null;
}

/** Who tells it, and on which trip. */
export interface Traveller {
  userId: number;
  tripId: number;
  /** Today's day of the trip, from 1. */
  dayIndex: number | null;
  /** When the newest sign was given that the phone knows of the trip, by the clock of the backend. */
  heardAt?: number;
}

/** A sign of life, or a call for help, on its way to those who watch over a trip. */
export interface WatchEvent extends Waiting, Fix, Traveller {
  kind: 'check_in' | 'sos';
  userId: number;
  /** When it was meant, however late it arrives. */
  recorded_at: string;
  /** The key of a call for help that was made while this check-in waited, and leaves before it. */
  beforeSos?: string;
  /** Made while this phone knew of no call for help: it ends none that another phone has made. */
  isUnaware?: boolean;
  /** When an earlier call for help was made that stood as this one began. */
  calledBefore?: number | null;
}

export const generateClientKey = (kind: WatchEvent['kind']): string =>
  `${kind}_${clock.now()}_${Math.random().toString(36).slice(2, 10)}`;

export const newWatchEvent = (
  kind: WatchEvent['kind'],
  { userId, tripId, dayIndex, heardAt }: Traveller,
  { latitude, longitude, accuracy }: Fix,
): WatchEvent => ({
  ...newWaiting(generateClientKey(kind)),
  kind,
  userId,
  tripId,
  dayIndex,
  heardAt,
  latitude,
  longitude,
  accuracy,
  recorded_at: new Date(clock.now()).toISOString(),
});
