import type { TripAddress } from '@/records/tripAddress';
import { numberIn, readTripAddress, type TripParam } from '@/trips/facts/tripQuery';

/** Which day a screen shows, and of which trip. */
export interface DayAddress {
  /** Null when a link names none. */
  dayId: number | null;
  trip: TripAddress;
  /** The stop to show first, by its place in the list. */
  stopIndex: number | null;
  /** The same by its key, for who doesn't know the list. */
  stopKey?: string;
}

export type DayParam = TripParam | 'dayId' | 'stop';

/** The parameters may come from any link, so each is checked. */
export function readDayAddress(params: Partial<Record<DayParam, string>>): DayAddress {
  const { stop = '' } = params;
  return {
    dayId: numberIn(params.dayId) || null,
    trip: readTripAddress(params),
    stopIndex: numberIn(stop),
    stopKey: /^[a-z]:[\w-]{1,80}$/.test(stop) ? stop : undefined,
  };
}
