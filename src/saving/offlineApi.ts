import { tripApi } from '@/core/client/tripApi';
import { network } from '@/platform/network/network';
import type { DayItinerary, Trip } from '@/records/trip';
import type { KnownTrip, TripRef } from '@/records/tripAddress';
import { imageCache } from '@/trips/copies/imageCache';
import { resolveCachedLocalPath } from '@/trips/copies/pictureFiles';
import { tripCache } from '@/trips/copies/tripCache';

interface Reading {
  /** Reads the copy also while there is a network. */
  forceOffline?: boolean;
}

/** Asks the backend, and looks into the copy when that is not wished or not possible. */
async function read<T>(
  forceOffline: boolean | undefined,
  ask: () => Promise<T>,
  copy: () => Promise<T | null>,
): Promise<T | null> {
  if (!forceOffline && network.state().online) {
    try {
      return await ask();
    } catch (error) {
      console.warn('[OfflineApi] API fetch failed, trying cache:', error);
    }
  }
  return copy();
}

/** Trips for those who don't care whether there is a network. */
export const offlineApi = {
  getTrip: (trip: KnownTrip, { forceOffline }: Reading = {}): Promise<Trip | null> =>
    read(
      forceOffline,
      () => tripApi.getTrip(trip),
      () => tripCache.getTripData(trip),
    ),

  /** The copy is found by the trip and the number of the day. */
  getDayItinerary: (
    trip: TripRef,
    day: { id: number; dayIndex?: number },
    { forceOffline }: Reading = {},
  ): Promise<DayItinerary | null> =>
    read(
      forceOffline,
      () => tripApi.getDayItinerary(day.id, trip.type),
      async () =>
        day.dayIndex === undefined ? null : tripCache.getDayItinerary(trip, day.dayIndex),
    ),

  /** A file of the phone where there is one, else the address itself. */
  async getImageSource(trip: TripRef | null, url: string): Promise<string> {
    const cached = await imageCache.getCachedPath(url);
    if (cached || !trip) return cached ?? url;
    const recorded = await tripCache.getImageLocalPath(trip, url);
    return (await resolveCachedLocalPath(recorded)) ?? url;
  },
};
