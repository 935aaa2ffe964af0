import type { Trip } from '@/records/trip';

/** The screen of a trip. What others share is found by its link. */
export function tripPath({ id, type, share_token }: Pick<Trip, 'id' | 'type' | 'share_token'>) {
  if (type === 'public_trip' && share_token)
    return `/public-trip/${encodeURIComponent(share_token)}` as const;
  return type === 'user_trip' ? (`/user-trip/${id}` as const) : (`/trip/${id}` as const);
}
