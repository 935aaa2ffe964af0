/*
 * Checks that directions for a route keep the roads already known while new ones are fetched, and
 * what is stored for a day of a trip. A scripted backend answers the requests, and isRoad reduces
 * the state to one flag for each leg. The store is shared by the instances, which lets one test
 * load a day through a first instance and find it again through a second.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';

import { directionsCacheManager as cache } from './directionsCacheManager';
import { createPartialDirections, type PartialRoute } from './partialDirections';
import { straightSegment } from './segments';

const COMPUTE = 'POST /directions/compute';
/**
 * Points differ only in latitude, so one number names a point throughout.
 */
const at = (latitude: number) => ({ latitude, longitude: 1 });
const route = (...latitudes: number[]): PartialRoute => ({
  waypoints: latitudes.map(at),
  days: [],
});
/**
 * The same trip and day each time, so different routes count as versions of one day.
 */
const ofTrip = (...latitudes: number[]): PartialRoute => ({
  ...route(...latitudes),
  trip: { id: 1, type: 'user_trip' },
  dayId: 5,
});

/** Roads along the route but for the legs that are named, where the backend knows none. */
function roads(latitudes: number[], unknown: number[] = []) {
  const ends = latitudes.map((lat) => ({ lat, lng: 1 }));
  const segments = ends.slice(1).map((destination, index) => ({
    index,
    status: unknown.includes(index) ? 'fallback' : 'success',
    coordinates: [ends[index], { lat: ends[index].lat + 0.5, lng: 1.2 }, destination],
    origin: ends[index],
    destination,
    travel_mode: 'DRIVING',
  }));
  return [200, { segments }] as const;
}

const isRoad = (directions: ReturnType<typeof createPartialDirections>) =>
  directions.getState().segments.map(({ isFallback }) => !isFallback);

// Tests use the same trip and day, so roads kept by one would otherwise answer the next.
beforeEach(() => cache.clearAllCachedSegments());

test('an edit shows at once with the roads that stay, and a late answer never brings the old route back', async () => {
  let reply = (_: ReturnType<typeof roads>) => {};
  // Runs at once and puts the resolver into `reply`, so the second answer stays open until the
  // test sends it.
  const late = new Promise<ReturnType<typeof roads>>((done) => (reply = done));
  const { calls } = scriptBackend({ [COMPUTE]: [roads([1, 2, 3]), late, roads([1, 2])] });
  const directions = createPartialDirections();
  await directions.load(route(1, 2, 3));
  await directions.load(route(1, 2, 3));
  // The second load of an unchanged route made no request.
  expect([isRoad(directions), calls.length]).toEqual([[true, true], 1]);

  const edited = directions.load(route(1, 2, 7));
  expect([isRoad(directions), directions.getState().isLoading]).toEqual([[true, false], true]);
  await clock.advance(0);
  await directions.load(route(1, 2));
  // This answer has two legs, but the route now has one; the state must keep the one.
  reply(roads([1, 2, 7]));
  await edited;
  expect([isRoad(directions), directions.getState().isLoading]).toEqual([[true], false]);

  // Neither does one that comes when nothing is left to ask for.
  const { calls: none } = scriptBackend();
  await directions.load({ ...route(5, 6), days: [{ transportation_mode: 'plane' }] });
  expect(isRoad(directions)).toEqual([false]);
  // A single point has no legs, so the list ends up empty.
  await directions.load(route(5));
  expect([isRoad(directions), none.length]).toEqual([[], 0]);
});

test('what is kept of a day comes without a request, and fills the gaps of its next version', async () => {
  // The backend knows no road for the leg from 2 to 3, so the day is stored with a gap.
  scriptBackend({ [COMPUTE]: roads([1, 2, 3], [1]) });
  const first = createPartialDirections();
  await first.load(ofTrip(1, 2, 3));
  expect(isRoad(first)).toEqual([true, false]);

  // Nothing is scripted here, so the road can only come from the store.
  scriptBackend();
  const again = createPartialDirections();
  await again.load(ofTrip(1, 2, 3));
  expect(isRoad(again)).toEqual([true, false]);

  scriptBackend({ [COMPUTE]: 'lost' });
  const offline = createPartialDirections();
  await offline.load(ofTrip(1, 2, 4));
  expect(isRoad(offline)).toEqual([true, false]);
  // Half a route would pass for a whole one ever after.
  const kept = await cache.getCachedSegments({ id: 1, type: 'user_trip' }, 5);
  // Destinations 2 and 3 show that the older version is still stored, not the one that ends at 4.
  expect(kept?.map(({ destination }) => destination?.latitude)).toEqual([2, 3]);
  scriptBackend({ [COMPUTE]: roads([1, 2, 4]) });
  await offline.load(ofTrip(1, 2, 4), true);
  expect(isRoad(offline)).toEqual([true, true]);
});

test('straight lines in the store are worth another try', async () => {
  const { trip, dayId } = ofTrip();
  await cache.saveCachedSegments(trip!, dayId!, [straightSegment(0, at(1), at(2))]);
  scriptBackend({ [COMPUTE]: roads([1, 2]) });
  const directions = createPartialDirections();
  await directions.load(ofTrip(1, 2));
  expect(isRoad(directions)).toEqual([true]);
});
