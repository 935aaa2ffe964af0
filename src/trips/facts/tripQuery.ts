import type { TripAddress } from '@/records/tripAddress';
import type { TripKind } from '@/records/trip';

export type TripParam = 'tripId' | 'tripType' | 'userId' | 'shareToken';

const KINDS: readonly string[] = ['trip', 'user_trip', 'public_trip'] satisfies TripKind[];

export const numberIn = (text: string | undefined): number | null =>
  /^\d{1,15}$/.test(text ?? '') ? Number(text) : null;

/** Names a trip in the address of a screen that shows something of it. */
export function tripQueryOf({ id, type, userId, shareToken }: TripAddress): URLSearchParams {
  const query = new URLSearchParams();
  if (id) query.append('tripId', String(id));
  query.append('tripType', type);
  if (userId) query.append('userId', String(userId));
  if (shareToken) query.append('shareToken', shareToken);
  return query;
}

/** The parameters may come from any link, so each is checked. */
export function readTripAddress(params: Partial<Record<TripParam, string>>): TripAddress {
  const { tripType = '', shareToken } = params;
  return {
    id: numberIn(params.tripId) || null,
    type: KINDS.includes(tripType) ? (tripType as TripKind) : 'trip',
    userId: numberIn(params.userId) || null,
    shareToken: shareToken || null,
  };
}
