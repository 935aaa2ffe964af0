import type { TripKind } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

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

export type DayParam = 'dayId' | 'tripId' | 'tripType' | 'userId' | 'shareToken' | 'stop';

const KINDS: readonly string[] = ['trip', 'user_trip', 'public_trip'] satisfies TripKind[];

const numberIn = (text: string | undefined): number | null =>
  /^\d{1,15}$/.test(text ?? '') ? Number(text) : null;

/** The parameters may come from any link, so each is checked. */
export function readDayAddress(params: Partial<Record<DayParam, string>>): DayAddress {
  const { tripType = '', shareToken, stop = '' } = params;
  return {
    dayId: numberIn(params.dayId) || null,
    trip: {
      id: numberIn(params.tripId) || null,
      type: KINDS.includes(tripType) ? (tripType as TripKind) : 'trip',
      userId: numberIn(params.userId) || null,
      shareToken: shareToken || null,
    },
    stopIndex: numberIn(stop),
    stopKey: /^[a-z]:[\w-]{1,80}$/.test(stop) ? stop : undefined,
  };
}
