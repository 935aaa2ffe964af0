import { setBuildValue } from '@/platform/app/build.node';
import { files } from '@/platform/files/files';
import type { Trip } from '@/records/trip';

import type { RunningServer } from '../../../server/startServer';
import { openPhone, startTestServer } from '../../../server/testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
  setBuildValue('apiUrl', server.origin);
});
afterAll(() => server.close());

test('a planned trip opens whole after the network is gone', async () => {
  // The client takes the address of the backend when it loads.
  const { holdAuthToken } = jest.requireActual('@/core/client/credentials');
  const { startTripDownload } =
    jest.requireActual<typeof import('./tripDownloads')>('./tripDownloads');
  const { tripCache } = jest.requireActual<typeof import('@/trips/copies/tripCache')>(
    '@/trips/copies/tripCache',
  );

  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('9 days in Portugal');
  const mine = { id: trip.id, type: 'user_trip' } as const;
  holdAuthToken(phone.token());
  // The local backend paints its pictures, which takes it long.
  const ask = globalThis.fetch;
  globalThis.fetch = async (address, init) =>
    String(address).includes('/pictures/') ? new Response('picture') : ask(address, init);
  const result = await startTripDownload({ ...mine, userId: user.id });
  expect(result).toMatchObject({ success: true, dayCount: 9, tripName: trip.name });
  expect(result.destinationCount).toBeGreaterThan(9);

  globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
  const saved = await tripCache.getTrip(mine);
  expect(saved?.trip.trip_sections).toHaveLength((trip as Trip).trip_sections?.length ?? 0);
  const stops = [...(saved?.dayItineraries.values() ?? [])].flatMap(
    (day) => day.destinations ?? [],
  );
  const pictures = stops.flatMap((stop) => stop.photos_with_attribution ?? []);
  expect(pictures.length).toBeGreaterThan(9);
  for (const { localPath } of pictures)
    expect((await files.info(localPath ?? '')).exists).toBe(true);
});
