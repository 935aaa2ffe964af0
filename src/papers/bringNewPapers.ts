import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { tripCache } from '@/trips/copies/tripCache';
import { savedTrip } from '@/trips/open/savedTrip';
import { isTripOver } from '@/trips/timing/tripDayNow';

import { bringPapers } from './bringPapers';

/** Brings what was added on another phone since a trip was saved on this one. */
export async function bringNewPapers(userId: number): Promise<void> {
  for (const { id, type } of await tripCache.getAllCachedTripIds()) {
    if (type !== 'user_trip') continue;
    const trip = { id, type, userId };
    const copy = await savedTrip(trip, { pictures: false });
    if (!copy || isTripOver(copy)) continue;
    const { overMobile } = await tripCache.getTripCacheInfo(trip);
    if (!(overMobile || isOnUnmeteredWifi())) continue;
    await bringPapers(trip, copy.booking_documents).catch((error) =>
      console.warn('[Papers] Those of a saved trip are not all here yet:', error),
    );
  }
}
