/*
 * Tests poster orders, texts, place names and failures over HTTP, against a server started anew
 * for each test. A test signs in through traveller, orders a poster, moves the server's clock
 * instead of waiting, and reads the status back. phone.get and phone.post give the body of an
 * answer, while phone.call gives its status code too, so refusals are checked with call.
 */
import { holdDate } from '@/platform/clock/clock.testkit';
import { openPhone, startTestServer } from '../testing/phone';
import type { RunningServer } from '../startServer';

let server: RunningServer;
beforeAll(holdDate);
beforeEach(async () => {
  server = await startTestServer();
});
afterEach(() => server.close());

/**
 * Signs in to the sample account, then opens a second phone with the token, which the first one
 * didn't have. The result is that phone's methods plus the paths of the Lisbon trip and of its
 * first day, the two scopes that posters are ordered for here.
 */
async function traveller() {
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  const phone = openPhone(server.origin, token);
  const list = `/users/${user.id}/user_trip_preferences`;
  const { trips } = await phone.get(list);
  const trip = `${list}/${trips.find((one: { name: string }) => /Lisbon/.test(one.name)).id}`;
  const [first] = (await phone.get(trip)).day_itineraries;
  // The route adds milliseconds to the server's own clock: letPass(60) sends 60000, and a minute
  // of painting is over at once.
  const letPass = (seconds: number) => phone.post('/dev/clock', { addMs: seconds * 1000 });
  return { ...phone, trip, day: `/user_day_itineraries/${first.id}`, letPass };
}

const make = 'generate_trip_summary_images';

test('a poster waits for its map, costs one of the month however often it is asked for, and is a picture with the texts of its scope', async () => {
  const phone = await traveller();
  const status = (scope: string) => phone.get(`${scope}/trip_summary_status`);
  const before = (await status(phone.trip)).quota.remaining;
  const wish = { variant: 'details_table', overrides: { title: 'Our Lisbon' } };
  // The same wish is accepted twice but stays one poster. With the map poster below that makes
  // three orders and two posters, so the quota falls by 2.
  for (let i = 0; i < 2; i++)
    expect((await phone.call('POST', `${phone.trip}/${make}`, wish)).status).toBe(202);
  const [made] = (await status(phone.trip)).summaries;
  // Its map is being painted already, and does for both.
  const other = await phone.post(`${phone.trip}/${make}`, { variant: 'itinerary_map' });
  expect(other.summaries).toMatchObject([{ variant: 'itinerary_map', waiting_for_map: true }]);
  expect(made).toMatchObject({ variant: 'details_table', style: 'formal', waiting_for_map: true });
  // Posters belong to their scope: the day has none of the trip's, and an empty list counts as
  // done.
  expect(await status(phone.day)).toMatchObject({ summaries: [], all_done: true });

  // A poster that waits for its map ages at half speed, because posterStatus moves its start
  // midway between the order and now: these 60 seconds count as 30.
  await phone.letPass(60);
  const { summaries, quota, all_done } = await status(phone.trip);
  expect([quota.remaining, all_done]).toEqual([before - 2, true]);
  expect(summaries[0].user_overrides).toEqual(wish.overrides);
  expect((await phone.get(phone.trip)).trip_summary_images).toHaveLength(2);
  // The style counts as completed only when a finished map in it exists, so the map has to be done
  // by now as well.
  expect(await phone.get(`${phone.trip}/trip_summary_style_preview`)).toMatchObject({
    selected_style: 'formal',
    selected_style_completed: true,
  });
  const picture = await fetch(`${summaries[0].thumbnail_url}`);
  // Where no browser is installed, toPng gives null and the drawing goes out as SVG, so either
  // type is right.
  expect([picture.status, picture.headers.get('content-type')]).toEqual([
    200,
    expect.stringMatching(/^image\/(png|svg)/),
  ]);
});

test('texts are kept for each scope and poster, and what is none is refused', async () => {
  const phone = await traveller();
  const save = (scope: string, body: object) =>
    phone.call('PATCH', `${scope}/trip_summary_overrides`, body);
  const refused = { day_route_chain: { '1': { parts: 'Belém' } } };
  expect((await save(phone.day, { variant: 'details_table', overrides: refused })).status).toBe(
    422,
  );
  const texts = { title: 'Our first day' };
  await save(phone.day, { variant: 'details_table', overrides: texts });
  // Saving texts orders no poster, so summaries stays empty, and the other variant keeps its own
  // empty set.
  expect(await phone.get(`${phone.day}/trip_summary_status`)).toMatchObject({
    summaries: [],
    overrides: { itinerary_map: {}, details_table: texts },
  });
  const sign = (signature: string) =>
    phone.call('POST', `${phone.trip}/validate_trip_summary_signature`, { signature });
  const answers = await Promise.all(['@maya', 'Maya L.', 'velmora.com/me', '  '].map(sign));
  expect(answers.map(({ status }) => status)).toEqual([200, 200, 422, 422]);
  const stranger = openPhone(server.origin);
  await stranger.beGuest();
  expect((await stranger.call('GET', `${phone.day}/trip_summary_defaults`)).status).toBe(404);
});

test('a trip through two countries is in both, and a day in its town', async () => {
  // afterEach closes only the server that the variable holds last, so the one from beforeEach has
  // to be closed here.
  await server.close();
  server = await startTestServer({ planSeconds: 0 });
  const phone = await traveller();
  await phone.post('/change_locale', { locale: 'ja' });
  const { user_trip_preference: trip } = await phone.plan('ローマとウィーン6日間');
  // Swaps the number at the end of the Lisbon path for that of the new trip: one ending in /12
  // would end in /31.
  const path = phone.trip.replace(/\d+$/, trip.id);
  const locatorOf = async (scope: string) =>
    (await phone.get(`${scope}/trip_summary_defaults`)).locator;
  expect(await locatorOf(path)).toMatchObject({ region: 'イタリア、オーストリア', area: null });
  expect(await locatorOf(phone.day)).toMatchObject({ region: 'リスボン', area: 'ポルトガル' });
});

test('a poster that fails can be made again, and a style of another plan is refused by its code', async () => {
  const phone = await traveller();
  await phone.post('/dev/painting', { fails: 'itinerary_map' });
  const order = () => phone.call('POST', `${phone.day}/${make}`, { variant: 'itinerary_map' });
  await order();
  await phone.letPass(60);
  const status = async () => (await phone.get(`${phone.day}/trip_summary_status`)).summaries;
  expect(await status()).toMatchObject([{ status: 'failed' }]);
  // Nothing is sent to /dev/painting again, so the failure was used up by the first order. One
  // entry is still expected: the new poster takes the place of the failed one.
  await order();
  await phone.letPass(60);
  expect(await status()).toMatchObject([{ status: 'completed' }]);
  // The style is set on the trip but counts for the day's posters too, since styleOf looks it up
  // by the trip's id.
  await phone.call('PATCH', `/api/mobile${phone.trip}`, {
    user_trip_preference: { map_style: 'plushie' },
  });
  expect(await order()).toMatchObject({ status: 403, body: { error: 'style_not_in_tier' } });
});
