import { storedTexts } from '@/core/tools/stored';
import type { TripRef } from '@/records/tripAddress';

import { directionsCacheManager } from './directionsCacheManager';
import type { GeoPoint } from './route.types';
import { navRouteDestKey } from './routeHash';
import { STORAGE_KEYS } from './storageKeys';

async function drop(isOld: (key: string) => boolean): Promise<void> {
  const old = (await storedTexts.keys()).filter(isOld);
  if (old.length) await storedTexts.remove(old);
}

/** The stored lines of a day whose stops have changed. Its legs stay known while the app runs. */
export async function invalidateDayDirections(trip: TripRef, dayId: number): Promise<void> {
  await directionsCacheManager.retainDayLegs(trip, dayId);
  const routes = STORAGE_KEYS.NORMALIZED_DIRECTIONS(trip.id, dayId, '');
  const lines = [
    STORAGE_KEYS.CACHED_SEGMENTS(trip.id, dayId),
    STORAGE_KEYS.OFFLINE_DIRECTIONS(trip.id, dayId),
  ];
  await drop((key) => key.startsWith(routes) || lines.includes(key));
}

/** Ways to a point that is no stop any more, by whatever means. */
export const dropNavRoutesTo = (point: GeoPoint): Promise<void> =>
  drop((key) => key.startsWith(STORAGE_KEYS.NAV_ROUTE(navRouteDestKey(point, ''))));
