/*
 * Exercises the stored routes through the cache manager, together with the cleanup functions that
 * look for outdated keys in the same store. Entries are written, the clock is moved on, and both
 * what can still be read and which keys remain are checked.
 */
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import {
  findExpiredNavRouteKeys,
  findRedundantCachedSegmentKeys,
  findSupersededNormalizedDirectionKeys,
} from './directionCleanup';
import { directionsCacheManager as cache } from './directionsCacheManager';
import type { RouteSegment } from './route.types';
import { generateDirectionsCacheKey, hashRouteWaypoints } from './routeHash';
import { directionsOf } from './segments';

/**
 * The start latitude tells the legs apart: two legs with the same `from` have the same ends.
 */
const leg = (from: number, travelMode = 'WALKING'): RouteSegment => ({
  index: 0,
  status: 'success',
  isFallback: false,
  coordinates: [
    { latitude: from, longitude: 1 },
    { latitude: from + 1, longitude: 1 },
  ],
  origin: { latitude: from, longitude: 1 },
  destination: { latitude: from + 1, longitude: 1 },
  travelMode,
});
const directions = directionsOf([leg(1)]);
const trip = { id: 1, type: 'user_trip' } as const;
/**
 * Its id begins with the id of the first trip, so clearing by a prefix that lacks the colon would
 * remove its lines too.
 */
const other = { ...trip, id: 12 };
const WEEK = 7 * 86_400_000;

// Legs remembered in memory outlive a test just as the stored ones do; this clears both.
beforeEach(() => cache.clearAllCachedSegments());

test('the key of a route names its places, and stays the same in every version', () => {
  const paris = { latitude: '48.8566', longitude: 2.3522 };
  const london = { latitude: 51.5074, longitude: -0.1278 };
  // A latitude given as text counts like a number, and a place without coordinates is left out:
  // the next key starts with the same hash without it.
  expect(hashRouteWaypoints([paris, { latitude: null }, london])).toBe('1cqh575');
  expect(generateDirectionsCacheKey([paris, london], '2024-05-01T10:00:00Z')).toBe(
    '1cqh575_2024-05-01T10:00:00Z',
  );
  // Without a usable place there is no key, and the manager neither saves nor reads under an empty
  // one.
  expect(generateDirectionsCacheKey([{ latitude: 'x', longitude: 1 }], 'now')).toBe('');
});

test('a day keeps its newest route with and without the time of its last change', async () => {
  const save = (key: string) => cache.saveCachedNormalizedDirections(trip, 5, key, directions);
  for (const key of ['a', 'a_10:00', 'b', 'b_11:00']) await save(key);
  await cache.saveCachedNormalizedDirections(trip, 'overview', 'a', directions);
  const found = await Promise.all(
    ['a', 'a_10:00', 'b', 'b_11:00'].map((key) =>
      cache.getCachedNormalizedDirections(trip, 5, key),
    ),
  );
  // Keys with an underscore form a group of their own: "b" replaces "a", and "b_11:00" replaces
  // "a_10:00", but neither touches the other group.
  expect(found.map(Boolean)).toEqual([false, false, true, true]);
  expect(await cache.getCachedNormalizedDirections(trip, 'overview', 'a')).toMatchObject(
    directions,
  );

  // Written past the manager, which would have pruned "b" itself. One millisecond makes "c" the
  // newer of the two.
  await clock.advance(1);
  await kv.set(
    'normalized_directions:1:5:c',
    JSON.stringify({ segments: [], cachedAt: clock.now() }),
  );
  expect(await findSupersededNormalizedDirectionKeys(await kv.keys())).toEqual([
    'normalized_directions:1:5:b',
  ]);
});

test('the saved copy answers for a day that has no lines of its own', async () => {
  await cache.saveOfflineDirections(trip, 5, directions);
  expect(await cache.getCachedSegments(trip, 5)).toEqual(directions.segments);
  await cache.saveCachedSegments(trip, 5, [leg(2)]);
  expect(await cache.getCachedSegments(trip, 5)).toEqual([leg(2)]);
  // Both copies exist for this day, so the one outside the saved trip can go.
  expect(findRedundantCachedSegmentKeys(await kv.keys())).toEqual(['cached_segments:1:5']);

  await cache.saveCachedSegments(other, 5, [leg(2)]);
  await cache.clearTripCachedSegments(trip);
  expect(await cache.getCachedSegments(trip, 5)).toBeNull();
  expect(await cache.getCachedSegments(other, 5)).toEqual([leg(2)]);
});

test('a way to a place serves for a week', async () => {
  const place = { latitude: 48.8566, longitude: 2.3522 };
  const path = directions.directionsPath;
  await cache.saveCachedNavRoute(place, 'walking', { path });
  await clock.advance(WEEK - 5000);
  expect(await cache.getCachedNavRoute(place, 'WALKING')).toMatchObject({ path });
  const keys = await kv.keys();
  // The mode is stored in capitals, which is why "walking" and "WALKING" find the same route.
  expect(keys).toEqual(['nav_route:48.85660,2.35220:WALKING']);
  expect(await findExpiredNavRouteKeys(keys)).toEqual([]);
  // Now the route is one millisecond older than a week; an age of exactly a week would still
  // serve.
  await clock.advance(5001);
  expect(await cache.getCachedNavRoute(place, 'WALKING')).toBeNull();
  expect(await findExpiredNavRouteKeys(keys)).toEqual(keys);
});

test('legs that were seen are known, each once, within bounds', async () => {
  const many = Array.from({ length: 70 }, (_, i) => leg(i));
  cache.rememberDayLegs(trip, 5, [leg(3, 'walking'), ...many]);
  await cache.saveCachedSegments(trip, 5, [leg(3), leg(99)]);
  const known = await cache.getKnownDayLegs(trip, 5);
  // The first leg repeats leg(3) but for the spelling of its mode, and the stored leg(3) repeats
  // it again. Of the 70 different ones not all are kept; leg(99), known only from the store, comes
  // last.
  expect(known).toHaveLength(65);
  expect(known.at(-1)).toEqual(leg(99));

  for (let day = 10; day < 21; day++) cache.rememberDayLegs(trip, day, [leg(1)]);
  expect(await cache.getKnownDayLegs(trip, 10)).toHaveLength(1);
  cache.rememberDayLegs(trip, 21, [leg(1)]);
  // Day 5 and the days 10 to 20 are twelve remembered days. Day 21 is one more and pushes out day
  // 5, which is left with its two stored legs.
  expect(await cache.getKnownDayLegs(trip, 5)).toHaveLength(2);
});
