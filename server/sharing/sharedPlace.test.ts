/*
 * Opens places and their names as a phone does, against one server with a short planning time. The
 * first test goes from a featured trip to one of its stops and back to the trips that visit it.
 * The second has a name corrected and moves the server's clock instead of waiting.
 */
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0.05 });
});
afterAll(() => server.close());

test('a stranger opens a shared place, and finds the public trips that go there', async () => {
  const { get, call } = openPhone(server.origin);
  // Asked for in Korean first, so that the Spanish region expected below can't come from the
  // language of the first request.
  await get('/api/featured_trips?locale=ko');
  const [{ preference }] = (await get('/api/featured_trips')).featured_trips;
  const { trip } = await get(`/public_trips/${preference.share_token}`);
  const stop = trip.day_itineraries[0].destinations.find(
    ({ has_details }: { has_details: boolean }) => has_details,
  );
  const path = `/destinations/${stop.share_token}/with_public_trips.json`;
  const { destination, public_trips } = await get(`${path}?locale=es`);
  expect(destination).toMatchObject({ name: stop.name, stop_key: stop.stop_key });
  const { share_token } = preference;
  expect(public_trips).toMatchObject([{ share_token, region: 'Lisboa, Portugal' }]);
  const shared = await get(`/destinations/${stop.id}/share_data.json`);
  expect(shared.shareable_url).toBe(`${server.origin}/destination/${stop.share_token}`);
  // The token has the right form, so it is the lookup of place 1 that ends in a 404.
  expect((await call('GET', '/destinations/place-1/with_public_trips.json')).status).toBe(404);
});

test('a name that is put right stays so in the traveller’s trips', async () => {
  const phone = openPhone(server.origin);
  await phone.signInWithGoogle('Ana');
  const { body: asked } = await phone.call('POST', '/trips?locale=de', {
    query: '2 Tage Lissabon',
    focus_tags: [],
  });
  // Finds the first stop of day one whose name can still be put right. It is called again at the
  // end, when that stop must have left the choice.
  const stopToFix = async () => {
    const trip = await phone.get(`/trips/${asked.id}`);
    return trip.day_itineraries[0].destinations.find(
      (stop: { can_fix_name?: boolean }) => stop.can_fix_name,
    );
  };
  await phone.finished(asked.id);
  const { id, name } = await stopToFix();
  const fix = () => phone.post(`/destinations/${id}/fix_translation`, { locale: 'de' });
  expect(await fix()).toEqual({ status: 'queued' });
  // The request is queued, so until the clock moves the old name must still be shown, and not be
  // marked as corrected.
  expect(await phone.get(`/destinations/${id}.json?locale=de`)).toMatchObject({
    name,
    name_corrected: false,
  });
  // Five seconds on the server's clock are enough for the correction to be there.
  await phone.post('/dev/clock', { addMs: 5000 });
  const { name: fixed, name_corrected } = await phone.get(`/destinations/${id}.json?locale=de`);
  expect([name_corrected, fixed !== name]).toEqual([true, true]);
  expect(await fix()).toEqual({ status: 'already_corrected' });
  // There may be no such stop left, hence the question mark: undefined also differs from the old
  // id.
  expect((await stopToFix())?.id).not.toBe(id);
});
