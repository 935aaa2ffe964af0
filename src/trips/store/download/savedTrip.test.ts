/*
 * Plans a trip against a local test server, downloads it, closes the server and checks that
 * sections, days and picture files can still be read.
 */
import { setBuildValue } from '@/platform/build.node';
import { files } from '@/platform/files';
import type { Trip } from '@/records/trip';

import { openPhone, startTestServer } from '../../../../server/testing/phone';

test('a planned trip opens whole after the network is gone', async () => {
  const server = await startTestServer();
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('9 days in Portugal');
  // Address and token are in place before the download code is imported and first calls the
  // server.
  setBuildValue('apiUrl', server.origin);
  const { saveAuthToken } = await import('@/core/session/credentials');
  await saveAuthToken(phone.token() ?? '');
  const { startTripDownload } = await import('./tripDownloads');
  const { tripCache } = await import('../tripCache');

  const result = await startTripDownload(trip.id, 'user_trip', { userId: user.id });
  // From here on, only what the phone has stored can answer.
  await server.close();
  expect(result).toMatchObject({ success: true, dayCount: 9, tripName: trip.name });
  expect(result.destinationCount).toBeGreaterThan(9);

  const saved = await tripCache.getTrip(trip.id, 'user_trip');
  expect(saved?.trip.trip_sections).toHaveLength((trip as Trip).trip_sections?.length ?? 0);
  const stops = [...(saved?.dayItineraries.values() ?? [])].flatMap(
    (day) => day.destinations ?? [],
  );
  const pictures = stops.flatMap((stop) => stop.photos_with_attribution ?? []);
  // Without this check, the loop below would also pass with no pictures at all. Nine days must
  // bring at least ten.
  expect(pictures.length).toBeGreaterThan(9);
  for (const { localPath } of pictures)
    expect((await files.info(localPath ?? '')).exists).toBe(true);
});
