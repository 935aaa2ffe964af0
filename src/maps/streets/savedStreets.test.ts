import { setBuildValue } from '@/platform/app/build.node';
import { files } from '@/platform/files/files';

import type { RunningServer } from '../../../server/startServer';
import { openPhone, startTestServer } from '../../../server/testing/phone';
import { routeOnRoadGraph } from './routeOnRoadGraph';
import type { RoadGraph } from './street.types';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
  setBuildValue('apiUrl', server.origin);
});
afterAll(() => server.close());

const placesOf = (path: { latitude: number; longitude: number }[]) =>
  path.map(({ latitude, longitude }) => `${latitude} ${longitude}`);

/** The steps of a way that go against a one-way street or a rule for turning. */
function offences({ lat, lng, edgeA, edgeB, flags, turns }: RoadGraph, path: string[]): string[] {
  const place = (node: number) => `${lat[node]} ${lng[node]}`;
  const forbidden = new Set<string>();
  edgeA.forEach((from, edge) => {
    if ((flags[edge] & 3) === 1) forbidden.add(`${place(edgeB[edge])}, ${place(from)}`);
  });
  turns.forEach((rules, at) =>
    rules
      .filter(({ only }) => !only)
      .forEach(({ from, to }) => forbidden.add([from, at, to].map(place).join(', '))),
  );
  return path.flatMap((_, i) =>
    [2, 3]
      .map((count) => path.slice(i, i + count).join(', '))
      .filter((step) => forbidden.has(step)),
  );
}

test('the phone finds the ways of a saved trip as the backend does, without a network', async () => {
  // The client takes the address of the backend when it loads.
  const { holdAuthToken } = jest.requireActual('@/core/client/credentials');
  const { startSaving } = jest.requireActual<typeof import('@/saving/start')>('@/saving/start');
  const { startTripDownload, removeSavedTrip } = jest.requireActual<
    typeof import('@/saving/download/tripDownloads')
  >('@/saving/download/tripDownloads');
  const { tripParts } = jest.requireActual<typeof import('@/saving/download/tripParts')>(
    '@/saving/download/tripParts',
  );
  const { roadGraphStore } = jest.requireActual<typeof import('./streetFiles')>('./streetFiles');

  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('3 days in Lisbon');
  const mine = { id: trip.id, type: 'user_trip' } as const;
  holdAuthToken(phone.token());
  startSaving();
  // The ways and maps that are saved with a trip have tests of their own.
  delete tripParts.directions;
  delete tripParts.mapPacks;

  const order = { trip_type: 'user_trip', trip_id: trip.id };
  let build = await phone.post('/api/mobile/road_graphs', order);
  expect(build.status).toBe('pending');
  while (build.status === 'pending') {
    await new Promise((resolve) => setTimeout(resolve, 100));
    build = await phone.get(`/api/mobile/road_graphs/${build.id}`);
  }
  const stranger = openPhone(server.origin);
  await stranger.beGuest();
  const theirs = await stranger.call('GET', `/api/mobile/road_graphs/${build.id}/download`);
  expect([build.status, theirs.status]).toEqual(['ready', 404]);

  const ask = globalThis.fetch;
  globalThis.fetch = async (address, init) =>
    String(address).includes('/pictures/') ? new Response('picture') : ask(address, init);
  const saved = await startTripDownload({ ...mine, userId: user.id });
  expect([saved.success, saved.incomplete]).toEqual([true, undefined]);
  expect(await roadGraphStore.getRoadGraphBytes(mine)).toBe(build.byte_size);

  const stops: { lat: number; lng: number }[] = [];
  for (const { id } of trip.day_itineraries) {
    const day = await phone.get(`/user_day_itineraries/${id}`);
    for (const { latitude, longitude } of day.destinations)
      stops.push({ lat: Number(latitude), lng: Number(longitude) });
  }
  const waypoints = stops.slice(0, 25);
  const asked = { DRIVING: 'car', WALKING: 'foot' } as const;
  const answers = Object.fromEntries(
    await Promise.all(
      Object.entries(asked).map(async ([mode, roadMode]) => {
        const { segments } = await phone.post('/directions/compute', { mode, waypoints });
        return [roadMode, segments];
      }),
    ),
  );

  globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
  const graph = (await roadGraphStore.getRoadGraph(mine))!;
  const ways = { car: [] as string[][], foot: [] as string[][] };
  for (const mode of ['car', 'foot'] as const) {
    for (const [i, segment] of answers[mode].entries()) {
      const [from, to] = [waypoints[i], waypoints[i + 1]].map(({ lat, lng }) => ({
        latitude: lat,
        longitude: lng,
      }));
      const way = placesOf((await routeOnRoadGraph(graph, from, to, mode))!.path);
      const line = segment.coordinates.map(
        ({ lat, lng }: { lat: number; lng: number }) => `${lat} ${lng}`,
      );
      // People also walk to the doors.
      expect(way).toEqual(mode === 'car' ? line : line.slice(1, -1));
      ways[mode].push(way);
    }
  }
  expect(ways.car.length).toBeGreaterThan(5);
  expect(ways.car.flatMap((way) => offences(graph, way))).toEqual([]);
  expect(ways.foot.flatMap((way) => offences(graph, way))).not.toEqual([]);

  await removeSavedTrip(mine);
  expect(await roadGraphStore.getRoadGraph(mine)).toBeNull();
  expect(await files.list(`${files.documents}offline_road_graphs/`)).toEqual([]);
});
