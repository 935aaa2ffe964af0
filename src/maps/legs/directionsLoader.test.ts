/*
 * Loads whole routes through the loader, with a scripted backend and the real cache, and checks
 * where the lines came from and which legs are roads. The usual path is the phone first, then the
 * lines the backend keeps, then a computation, with known legs and straight lines as the last
 * resort. Many cases load twice, because what the first load leaves on the phone decides how the
 * second one ends.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';

import { directionsCacheManager as cache } from './directionsCacheManager';
import { createDirectionsLoader } from './directionsLoader';
import type { RouteToFind } from './findDirections';
import { directionsOf, straightSegment } from './segments';

const SAVED = 'GET /direction_segments';
const COMPUTE = 'POST /directions/compute';
const waypoints = [1, 2, 3].map((latitude) => ({ latitude, longitude: 1 }));
const road = (
  index: number,
  status = 'success',
  from = waypoints[index],
  to = waypoints[index + 1],
) => {
  const [origin, destination] = [from, to].map((p) => ({ lat: p.latitude, lng: p.longitude }));
  // The stops share longitude 1, so this point bends the line and makes it differ from a straight
  // one.
  const middle = { lat: origin.lat + 0.5, lng: 1.2 };
  const coordinates = [origin, middle, destination];
  return { index, status, coordinates, origin, destination, travel_mode: 'DRIVING' };
};
const trip = { id: 1, type: 'user_trip' } as const;
const route = (change: Partial<RouteToFind> = {}): RouteToFind => ({
  routeKey: 'route',
  waypoints,
  days: [],
  trip,
  dayId: 5,
  isOfflineMode: false,
  ...change,
});
const answer = (...segments: unknown[]) => [200, { segments }] as const;

beforeEach(() => cache.clearAllCachedSegments());

/**
 * Each call gets a new loader unless one is passed, so two loads normally share nothing but the
 * cache.
 */
async function load(change?: Partial<RouteToFind>, loader = createDirectionsLoader()) {
  await loader.load(route(change));
  const { segments, source, error, isLoading } = loader.getState();
  expect(isLoading).toBe(false);
  return { source, error, roads: segments.map(({ isFallback }) => !isFallback) };
}

test('lines that the backend keeps are fetched once and then come from the phone', async () => {
  const { calls } = scriptBackend({ [SAVED]: answer(road(0), road(1)) });
  const found = { error: null, roads: [true, true] };
  expect(await load({ trip: { ...trip, shareToken: 'abc' } })).toEqual({
    source: 'backend',
    ...found,
  });
  expect(calls[0].url.search).toBe('?type=user_day_itinerary&id=5&share_token=abc');
  // A new loader finds the lines although it has no state of its own, so they must come from the
  // cache.
  expect(await load()).toEqual({ source: 'cache', ...found });
  expect(calls).toHaveLength(1);
});

test('lines of other stops are computed anew; one lost request makes nothing to keep', async () => {
  const far = { latitude: 9, longitude: 9 };
  // The second line leads to a place that is not the third stop, so the saved answer no longer
  // fits the route.
  const old = answer(road(0), road(1, 'success', waypoints[1], far));
  scriptBackend({ [SAVED]: old, [COMPUTE]: 'lost' });
  expect(await load()).toEqual({ source: 'fallback', error: null, roads: [false, false] });
  const { names } = scriptBackend({ [SAVED]: old, [COMPUTE]: answer(road(0), road(1)) });
  expect(await load()).toMatchObject({ source: 'backend', roads: [true, true] });
  // Both requests are made again, which shows that the straight lines of the failed load were not
  // kept.
  expect(names()).toEqual([SAVED, COMPUTE]);
});

test('without a network the legs that were seen stay roads after a stop has changed', async () => {
  scriptBackend({ [SAVED]: answer(road(0), road(1)) });
  const loader = createDirectionsLoader();
  // This load is what makes the two legs known.
  await load({}, loader);
  scriptBackend({ [SAVED]: 'lost' });
  // Only the last stop moves. Leg 0 keeps both its ends and stays a road; leg 1 ends somewhere new
  // and becomes straight.
  const moved = [...waypoints.slice(0, 2), { latitude: 4, longitude: 1 }];
  expect(await load({ routeKey: 'moved', waypoints: moved }, loader)).toEqual({
    source: 'fallback',
    error: expect.any(String),
    roads: [true, false],
  });
});

test('offline nothing is asked: the saved copy shows when it still fits', async () => {
  scriptBackend();
  // Straight lines are saved here, so the source and not the roads tells whether the copy was
  // used.
  const lines = waypoints.slice(1).map((to, i) => straightSegment(i, waypoints[i], to));
  await cache.saveOfflineDirections(trip, 5, directionsOf(lines));
  const offline = { isOfflineMode: true };
  expect(await load(offline)).toMatchObject({ source: 'cache', roads: [false, false] });
  // The copy was made for three stops and is not taken for a route of two.
  const shorter = { ...offline, waypoints: waypoints.slice(1) };
  expect(await load(shorter)).toMatchObject({ source: 'fallback', roads: [false] });
});

test('the saved way from the airport shows the roads between the stops, whoever travels them', async () => {
  scriptBackend({ [SAVED]: answer({ ...road(0), travel_mode: 'TRANSIT' }, road(1)) });
  await load();
  const { segments } = (await cache.getCachedNormalizedDirections(trip, 5, 'route'))!;
  const airport = { latitude: 0, longitude: 1 };
  // The extra leg at the front moves the roads one place along, so they have to be found by their
  // ends and not by their position in the list.
  const way = [straightSegment(0, airport, waypoints[0]), ...segments];
  // Removes what the first load stored and remembered, so that only the saved copy can answer.
  await cache.clearAllCachedSegments();
  await cache.saveOfflineDirections(trip, 5, directionsOf(way));
  const found = await load({ isOfflineMode: true });
  expect(found).toMatchObject({ source: 'cache', roads: [true, true] });
});

test('a late answer to an older route does not replace the newer one', async () => {
  let reply = (_: ReturnType<typeof answer>) => {};
  // The promise runs this function at once, so `reply` is already the real one when the test calls
  // it.
  const late = new Promise<ReturnType<typeof answer>>((done) => (reply = done));
  scriptBackend({ [SAVED]: [late, answer(road(0))] });
  const loader = createDirectionsLoader();
  const first = loader.load(route());
  // Lets the first load get as far as its request, so that it takes the late answer and the second
  // load the ready one.
  await clock.advance(0);
  await loader.load(route({ routeKey: 'shorter', waypoints: waypoints.slice(0, 2) }));
  reply(answer(road(0), road(1)));
  await first;
  // The newer route has one leg; two would mean that the late answer had won.
  expect(loader.getState().segments).toHaveLength(1);
});
