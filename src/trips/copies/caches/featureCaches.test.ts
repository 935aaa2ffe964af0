/*
 * Runs the caches of featured trips and destinations against the key-value store, with a clock
 * that is moved by hand. It checks how long entries last, what tells them apart, and what goes
 * when the store is full. The store is emptied after each test, as the tests compare its whole
 * list of keys.
 */
import { setLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import {
  getCachedDestination,
  getCachedDestinationDetails,
  setCachedDestination,
  setCachedDestinationDetails,
} from './destinationCaches';
import { getCachedFeaturedTrips, setCachedFeaturedTrips } from './featuredTripsCache';
import { cleanUpOfflineStoreOnce, evictRegenerableCaches } from '@/saving/download/storeEviction';
import { offerTripParts } from '@/saving/download/tripParts';

const HOUR = 3_600_000;
const featured = [{ id: 1, trip: {}, preference: { share_token: 's' }, photos: ['p'] }];

afterEach(async () => {
  jest.restoreAllMocks();
  await kv.removeMany(await kv.keys());
});

test('featured trips count for their language, their currency and half an hour', async () => {
  await setCachedFeaturedTrips(featured, 'en', 'EUR');
  expect(await getCachedFeaturedTrips('fr')).toBeNull();
  expect(await getCachedFeaturedTrips('en', { currency: 'USD' })).toBeNull();
  expect(await getCachedFeaturedTrips('en', { currency: 'EUR' })).toEqual(featured);
  // Exactly half an hour is already too old. The read that finds this out also removes the entry,
  // hence the empty store below.
  await clock.advance(HOUR / 2);
  expect(await getCachedFeaturedTrips('en')).toBeNull();
  expect(await kv.keys()).toEqual([]);
});

test('a full store makes room for the featured trips', async () => {
  await kv.set('offline_trips_cache', 'old');
  // Only the first write fails; the next one reaches the real store. The old key was set before
  // the spy, so it is not among the two calls.
  const set = jest.spyOn(kv, 'set').mockRejectedValueOnce(new Error('SQLITE_FULL (code 13)'));
  await setCachedFeaturedTrips(featured, 'en');
  expect(set).toHaveBeenCalledTimes(2);
  expect(await kv.keys()).toEqual(['featured_trips_cache']);
});

test('coordinates last a week, details a day and in their language', async () => {
  await setCachedDestination(' Lisbon', { lat: 38.7, lng: -9.1 });
  await setCachedDestinationDetails(42, { history: 'Old' });
  expect(await getCachedDestination('LISBON ')).toEqual({ lat: 38.7, lng: -9.1 });
  setLocale('fr');
  expect(await getCachedDestinationDetails(42)).toBeNull();
  setLocale('en');
  expect(await getCachedDestinationDetails(42)).toEqual({ history: 'Old' });
  // The details have now reached their full day and no longer count, while the coordinates have
  // six days left.
  await clock.advance(24 * HOUR);
  expect(await getCachedDestinationDetails(42)).toBeNull();
  expect(await getCachedDestination('lisbon')).not.toBeNull();
});

test('a full store gives up what can be fetched again, and nothing that was saved', async () => {
  const saved = ['offline_bundle:user_trip:1', 'offline_directions:1:2', 'offline_mode_1'];
  const gone = ['featured_trips_cache', 'nav_route:1', 'destination_details:1:en'];
  for (const key of [...saved, ...gone]) await kv.set(key, '{"version":1}');
  offerTripParts({
    directions: {
      // Also offers `offline_directions:1:2`, which is on the saved list. The count of 3 and the
      // keys left show that it is kept all the same.
      findEvictableKeys: async (keys: string[]) =>
        keys.filter((key) => ['nav_route:1', saved[1]].includes(key)),
    } as never,
  });
  expect(await evictRegenerableCaches()).toBe(3);
  expect(await kv.keys()).toEqual(saved);
  await kv.set('featured_trips_cache', '{}');
  // The first call removes the key that was just set; the second finds its work done and answers
  // 0.
  expect([await cleanUpOfflineStoreOnce(), await cleanUpOfflineStoreOnce()]).toEqual([1, 0]);
});
