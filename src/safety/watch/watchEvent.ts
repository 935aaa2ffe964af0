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
}

/** A sign of life, or a call for help, on its way to those who watch over a trip. */
export interface WatchEvent extends Waiting, Fix, Traveller {
  kind: 'check_in' | 'sos';
  userId: number;
  /** When it was meant, however late it arrives. */
  recorded_at: string;
  /** The keys of the calls for help that this check-in ends: its traveller knew of no others. */
  ends?: string[];
}

export const generateClientKey = (kind: WatchEvent['kind']): string =>
  `${kind}_${clock.now()}_${Math.random().toString(36).slice(2, 10)}`;

export const newWatchEvent = (
  kind: WatchEvent['kind'],
  { userId, tripId, dayIndex }: Traveller,
  { latitude, longitude, accuracy }: Fix,
): WatchEvent => ({
  ...newWaiting(generateClientKey(kind)),
  kind,
  userId,
  tripId,
  dayIndex,
  latitude,
  longitude,
  accuracy,
  recorded_at: new Date(clock.now()).toISOString(),
});
