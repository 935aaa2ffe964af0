import { directionsCacheManager } from '@/maps/legs/directionsCacheManager';
import type { RouteSegment } from '@/maps/legs/route.types';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { setNetwork } from '@/platform/network/network.node';

import { at, type Metres, road } from '../engine/tracks.testkit';
import {
  getNavigationStartPosition,
  loadNavigationRoute,
  type RouteWanted,
} from './loadNavigationRoute';

const goal = at([0, 2000]);
const wanted: RouteWanted = { goal, mode: 'DRIVING', from: at([0, 0]) };
const streets = road(
  [
    [0, 0],
    [0, 2000],
  ],
  [],
);

afterEach(() => {
  jest.restoreAllMocks();
  setNetwork({ connected: true, reachable: true });
});

it.each([
  ['its own streets after a few seconds', async () => streets, 4, 'offline-road-file'],
  ['the direction where it has none, a little later', async () => null, 10, 'offline-direct'],
])('a connected phone that gets no answers takes %s', async (_, offlineRouter, seconds, source) => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(globalThis, 'fetch').mockImplementation(() => new Promise(() => undefined));
  let found: string | undefined;
  const load = loadNavigationRoute({ ...wanted, offlineRouter }).then(
    (route) => (found = route?.source),
  );
  for (let i = 1; i < seconds; i++) await clock.advance(1000);
  expect(found).toBeUndefined();
  await clock.advance(1000);
  await load;
  expect(found).toBe(source);
  // The request ends, too.
  await clock.advance(30_000);
});

it('in a hotel without satellites or answers one sets out from where one was last seen', async () => {
  setNetwork({ reachable: false });
  const seen = { ...goal, accuracy: 10, timestamp: clock.now() - 3_600_000 };
  jest.spyOn(location, 'askPermission').mockResolvedValue(true);
  jest
    .spyOn(location, 'lastKnown')
    .mockImplementation(async (maxAge?: number) => (maxAge ? null : seen));
  const silent = jest.spyOn(location, 'current').mockResolvedValue(null);
  expect(await getNavigationStartPosition()).toEqual(goal);
  expect(silent).toHaveBeenCalledTimes(1);
});

const trip = { id: 12, type: 'user_trip' as const };
const legs = (...corners: Metres[]): RouteSegment[] =>
  corners.slice(1).map((corner, index) => ({
    index,
    coordinates: [corners[index], corner].map(at),
  })) as RouteSegment[];

it('without a network or streets: along the line of the day, unless that leads elsewhere first', async () => {
  setNetwork({ connected: false });
  await directionsCacheManager.saveCachedSegments(
    trip,
    7,
    legs([300, 100], [300, 1900], [0, 2000]),
  );
  await directionsCacheManager.saveCachedSegments(trip, 8, legs([0, 0], [9000, 0], [0, 2000]));
  const along = await loadNavigationRoute({ ...wanted, trip, dayId: 7 });
  expect([along?.source, along?.path[0]]).toEqual(['offline-cache', at([300, 100])]);
  expect((await loadNavigationRoute({ ...wanted, trip, dayId: 8 }))?.source).toBe('offline-direct');
});
