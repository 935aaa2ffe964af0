/*
 * Follows the related trips of a freshly planned trip from the first empty answers to the finished
 * list. The short planning time matters, because the list is held back for about as long again
 * after the plan is made.
 */
import type { RelatedTrip } from '../../src/records/trip';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0.05 });
});
afterAll(() => server.close());

test('trips like this one come a while after it, and everyone can open them', async () => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const { asked } = await phone.plan('3 days in Lisbon with food and art');
  const path = `/trips/${asked}/relevant_trips_status`;
  let found = await phone.get(path);
  // Asks without a pause until the server says complete; until then the list has to be empty.
  while (!found.complete) {
    expect(found.trips).toEqual([]);
    found = await phone.get(path);
  }
  const [first]: RelatedTrip[] = found.trips;
  expect(first).toMatchObject({ region: 'Lisbon, Portugal', created_by: 'Inês Carvalho' });
  const { trips: inSpanish } = await phone.get(`${path}?locale=es`);
  expect(inSpanish[0].region).toBe('Lisboa, Portugal');
  const stranger = openPhone(server.origin);
  expect(await stranger.get(`/trips/${first.id}/status`)).toMatchObject({ state: 'planned' });
  // This phone has no account and the trip belongs to the guest, so it isn't found.
  expect((await stranger.call('GET', path)).status).toBe(404);
});
