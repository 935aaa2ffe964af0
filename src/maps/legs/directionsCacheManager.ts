/*
 * Keeps the lines of routes in the phone's store, in four families of keys: the segments of a day,
 * its normalized routes, the saved copy of a trip, and ways to a single place. Access to the store
 * goes through one wrapper that turns a failure into a default value, so callers see a miss
 * instead of an error. Beside the store, recently seen legs are remembered in memory; known legs
 * are read from both, so a leg can outlive the route it came from.
 */
import { clock } from '@/platform/clock/clock';
import { storedFamily, storedTexts } from '@/core/tools/stored';
import type { TripAddress, TripRef } from '@/records/tripAddress';

import { NAV_ROUTE_MAX_AGE_MS, normalizedDirectionsGroup } from './directionCleanup';
import { mergeRoadLegs } from './knownLegs';
import { rememberedLegs } from './rememberedLegs';
import type { Directions, GeoPoint, RouteSegment } from './route.types';
import { navRouteDestKey } from './routeHash';
import { ROUTE_KEYS, STORAGE_KEYS } from './storageKeys';

/** The id of a day, or "overview" for the whole trip. */
export type RouteDay = number | 'overview';

export interface NormalizedDirections extends Directions {
  /** The route that the lines were made for. */
  routeHash?: string;
  /**
   * Cleanup finds this field by its name in the raw text, without parsing, so renaming it would
   * make all routes look equally old.
   */
  cachedAt: number;
}

/** As the navigation hands it over. */
interface NavRoute {
  path: GeoPoint[];
  /**
   * Further fields are stored and handed back as they came.
   */
  [field: string]: unknown;
}

/**
 * Anything without a list of segments counts as not stored, including null.
 */
const readDirections = (value: unknown) =>
  Array.isArray((value as NormalizedDirections | null)?.segments)
    ? (value as NormalizedDirections)
    : null;

const cachedSegments = storedFamily<RouteSegment[]>({
  key: ROUTE_KEYS.cachedSegments,
  read: (value) => (Array.isArray(value) ? value : null),
});
const normalized = storedFamily<NormalizedDirections>({
  key: ROUTE_KEYS.normalizedDirections,
  read: readDirections,
});
const offline = storedFamily<NormalizedDirections>({
  key: ROUTE_KEYS.offlineDirections,
  read: readDirections,
});
const navRoutes = storedFamily<NavRoute & { cachedAt: number }>({
  key: ROUTE_KEYS.navRoute,
  read: (value) => ((value as NavRoute | null)?.path ? (value as never) : null),
});

/** Lines are kept by the trip's id alone: those of another trip don't fit its stops. */
const nameOf = ({ id }: TripAddress, day: RouteDay) => `${id}:${day}`;

/** A map without its cache still works, so a store that fails is reported and forgotten. */
async function orElse<T>(otherwise: T, step: string, run: () => Promise<T>): Promise<T> {
  try {
    // The await matters: a promise returned as it is would reject outside this try.
    return await run();
  } catch (error) {
    console.warn(`[DirectionsCacheManager] Error ${step}:`, error);
    return otherwise;
  }
}

async function removeKeys(isOld: (key: string) => boolean): Promise<void> {
  // The test sees the keys of the whole store, not only those of routes, so it must reject
  // whatever it does not know.
  const old = (await storedTexts.keys()).filter(isOld);
  if (old.length) await storedTexts.remove(old);
}

function segmentsIn(text: string | null): RouteSegment[] {
  try {
    // The segments of a day are stored as a bare list, the other routes as an object that holds
    // one. A missing text becomes null and gives an empty list, and a damaged one does not spoil
    // its neighbours.
    const value = JSON.parse(text ?? 'null');
    return (Array.isArray(value) ? value : value?.segments) ?? [];
  } catch {
    return [];
  }
}

const readStoredDaySegments = (trip: number, day: RouteDay): Promise<RouteSegment[]> =>
  orElse([], "reading the day's stored segments", async () => {
    // An empty route key leaves just the prefix, such as "normalized_directions:1:5:", which fits
    // every route of that day.
    const ofDay = STORAGE_KEYS.NORMALIZED_DIRECTIONS(trip, day, '');
    const texts = await storedTexts.get([
      STORAGE_KEYS.OFFLINE_DIRECTIONS(trip, day),
      STORAGE_KEYS.CACHED_SEGMENTS(trip, day),
      ...(await storedTexts.keys()).filter((key) => key.startsWith(ofDay)),
    ]);
    // The saved copy comes first, and repeated legs are still in here; merging them is left to the
    // caller.
    return texts.flatMap(segmentsIn);
  });

/** The lines of routes, kept on the phone. No operation fails. */
export const directionsCacheManager = {
  /** Those of the saved copy when there are no others. */
  async getCachedSegments(trip: TripAddress, day: RouteDay): Promise<RouteSegment[] | null> {
    if (!trip.id) return null;
    const cached = await orElse(null, 'getting cached segments', () =>
      cachedSegments.get(nameOf(trip, day)),
    );
    return cached ?? (await directionsCacheManager.getOfflineSegments(trip, day));
  },

  async getOfflineSegments(trip: TripAddress, day: RouteDay): Promise<RouteSegment[] | null> {
    const directions = await directionsCacheManager.getOfflineDirections(trip, day);
    return directions?.segments.length ? directions.segments : null;
  },

  async saveCachedSegments(
    trip: TripAddress,
    day: RouteDay,
    segments: RouteSegment[],
  ): Promise<void> {
    // An empty list is not stored, since on reading it would hide the lines of the saved copy.
    if (!trip.id || !segments.length) return;
    await orElse(undefined, 'saving cached segments', () =>
      cachedSegments.set(nameOf(trip, day), segments),
    );
  },

  async getCachedNormalizedDirections(
    trip: TripAddress,
    day: RouteDay,
    routeKey: string,
  ): Promise<NormalizedDirections | null> {
    if (!trip.id || !routeKey) return null;
    const found = await orElse(null, 'getting cached normalized directions', () =>
      normalized.get(`${nameOf(trip, day)}:${routeKey}`),
    );
    // An entry that does not name the route it was made for is treated as a miss.
    return found?.routeHash === routeKey ? found : null;
  },

  /** Takes the place of the day's older routes. */
  async saveCachedNormalizedDirections(
    trip: TripAddress,
    day: RouteDay,
    routeKey: string,
    directions: Directions,
  ): Promise<void> {
    // A result without lines must not push out an older route that has some.
    if (!trip.id || !routeKey || !directions.segments.length) return;
    const key = STORAGE_KEYS.NORMALIZED_DIRECTIONS(trip.id, day, routeKey);
    const group = normalizedDirectionsGroup(key);
    // The group of this key is not null, so unrelated keys, whose group is null, never match it.
    // The key itself is spared because it is overwritten next.
    await orElse(undefined, 'pruning superseded normalized directions', () =>
      removeKeys((other) => other !== key && normalizedDirectionsGroup(other) === group),
    );
    // Runs even when the pruning failed; the leftovers can still be found later by their group.
    await orElse(undefined, 'saving cached normalized directions', () =>
      normalized.set(`${nameOf(trip, day)}:${routeKey}`, {
        ...directions,
        routeHash: routeKey,
        cachedAt: clock.now(),
      }),
    );
  },

  /** Any route of the day, for readers that have no stops to compare. */
  async getAnyNormalizedDirections(
    trip: TripAddress,
    day: RouteDay,
  ): Promise<NormalizedDirections | null> {
    if (!trip.id) return null;
    return orElse(null, 'getting normalized directions', async () => {
      const names = await normalized.names();
      // The colon at the end keeps day 5 from matching day 50.
      const name = names.find((other) => other.startsWith(`${nameOf(trip, day)}:`));
      return name === undefined ? null : normalized.get(name);
    });
  },

  async saveOfflineDirections(
    trip: TripAddress,
    day: RouteDay,
    directions: Directions,
  ): Promise<void> {
    if (!trip.id || !directions.segments.length) return;
    await orElse(undefined, 'saving offline directions', () =>
      offline.set(nameOf(trip, day), { ...directions, cachedAt: clock.now() }),
    );
  },

  async getOfflineDirections(
    trip: TripAddress,
    day: RouteDay,
  ): Promise<NormalizedDirections | null> {
    if (!trip.id) return null;
    return orElse(null, 'getting offline directions', () => offline.get(nameOf(trip, day)));
  },

  async saveCachedNavRoute(destination: GeoPoint, mode: string, route: NavRoute): Promise<void> {
    // Written as a negation so that a missing path is refused too: undefined > 1 is false. A
    // single point makes no line.
    if (!(route.path?.length > 1)) return;
    await orElse(undefined, 'saving nav route', () =>
      navRoutes.set(navRouteDestKey(destination, mode), { ...route, cachedAt: clock.now() }),
    );
  },

  async getCachedNavRoute(destination: GeoPoint, mode: string): Promise<NavRoute | null> {
    const route = await orElse(null, 'getting nav route', () =>
      navRoutes.get(navRouteDestKey(destination, mode)),
    );
    // An expired route is only passed over here, not removed. One without a time gives NaN, fails
    // the comparison and counts as expired.
    return route && clock.now() - route.cachedAt <= NAV_ROUTE_MAX_AGE_MS ? route : null;
  },

  rememberDayLegs(trip: TripAddress, day: RouteDay, legs: RouteSegment[]): void {
    const name = nameOf(trip, day);
    // Held in memory only. The new legs are handed over ahead of those already remembered.
    if (trip.id && legs.length) rememberedLegs.add(name, legs, rememberedLegs.get(name));
  },

  async getKnownDayLegs(trip: TripAddress, day: RouteDay): Promise<RouteSegment[]> {
    if (!trip.id) return [];
    const stored = await readStoredDaySegments(trip.id, day);
    // Remembered legs go in first and stored ones after them, each leg once.
    return mergeRoadLegs(rememberedLegs.get(nameOf(trip, day)), stored);
  },

  /** Before the stops of a day change: the legs that stay are known although its route goes. */
  async retainDayLegs(trip: TripAddress, day: RouteDay): Promise<void> {
    if (!trip.id) return;
    // This reads the store, so it has to finish before the routes of the day are removed.
    const stored = await readStoredDaySegments(trip.id, day);
    rememberedLegs.add(nameOf(trip, day), rememberedLegs.get(nameOf(trip, day)), stored);
  },

  async clearTripNormalizedDirections({ id }: Pick<TripRef, 'id'>): Promise<void> {
    // Remembered legs are left alone, so roads between unchanged stops can still be reused.
    await orElse(undefined, 'clearing trip normalized directions', () =>
      removeKeys((key) => key.startsWith(`${ROUTE_KEYS.normalizedDirections}${id}:`)),
    );
  },

  async clearTripCachedSegments({ id }: Pick<TripRef, 'id'>): Promise<void> {
    // Memory is cleared first and at once, whatever happens to the store afterwards. The colon
    // keeps trip 1 from clearing trip 12.
    rememberedLegs.clear(`${id}:`);
    // Ways to a place are stored by destination and mode, not by trip, so they stay.
    const { navRoute, ...ofTrips } = ROUTE_KEYS;
    await orElse(undefined, 'clearing trip cached segments', () =>
      removeKeys((key) =>
        Object.values(ofTrips).some((family) => key.startsWith(`${family}${id}:`)),
      ),
    );
  },

  async clearAllCachedSegments(): Promise<void> {
    rememberedLegs.clear();
    // Here the ways to a place go as well.
    await orElse(undefined, 'clearing cached segments', () =>
      removeKeys((key) => Object.values(ROUTE_KEYS).some((family) => key.startsWith(family))),
    );
  },
};
