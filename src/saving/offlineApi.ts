import { tripApi } from '@/core/client/tripApi';
import { network } from '@/platform/network';
import type { DayItinerary, Trip } from '@/records/trip';
import { imageCache } from '@/trips/copies/imageCache';
import { resolveCachedLocalPath } from '@/trips/copies/pictureFiles';
import { tripCache } from '@/trips/copies/tripCache';

interface Reading {
  tripType?: string;
  /** Reads the copy also while there is a network. */
  forceOffline?: boolean;
}

type TripReading = Reading & { userId?: number | null; shareToken?: string | null };
type DayReading = Reading & { tripId?: number; dayIndex?: number };

/** Asks the backend, and looks into the copy when that is not wished or not possible. */
async function read<T>(
  forceOffline: boolean | undefined,
  ask: () => Promise<T>,
  copy: () => Promise<T | null>,
): Promise<T | null> {
  if (!forceOffline && (await network.state()).connected) {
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
  getTrip: (
    tripId: number,
    { tripType = 'trip', forceOffline, ...target }: TripReading = {},
  ): Promise<Trip | null> =>
    read(
      forceOffline,
      () => tripApi.getTrip(tripId, { tripType, ...target }),
      () => tripCache.getTripData(tripId, tripType),
    ),

  /** The copy is found by the trip and the number of the day. */
  getDayItinerary: (
    dayId: number,
    { tripType = 'trip', tripId, dayIndex, forceOffline }: DayReading = {},
  ): Promise<DayItinerary | null> =>
    read(
      forceOffline,
      () => tripApi.getDayItinerary(dayId, { tripType }),
      async () =>
        tripId === undefined || dayIndex === undefined
          ? null
          : tripCache.getDayItinerary(tripId, tripType, dayIndex),
    ),

  /** A file of the phone where there is one, else the address itself. */
  async getImageSource(
    url: string,
    { tripId, tripType = 'trip' }: { tripId?: number; tripType?: string } = {},
  ): Promise<string> {
    const cached = await imageCache.getCachedPath(url);
    if (cached || tripId === undefined) return cached ?? url;
    const recorded = await tripCache.getImageLocalPath(tripId, tripType, url);
    return (await resolveCachedLocalPath(recorded)) ?? url;
  },
};
