import type { RunningServer } from '../../startServer';
import { openPhone, startTestServer } from '../../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const PATH = '/api/mobile/package_recommendations';

async function withTrip(name: string) {
  const phone = openPhone(server.origin, null);
  const { token, user } = await phone.post('/dev/sample', { name });
  return { phone: openPhone(server.origin, token), user };
}

const idsOf = (packages: { id: number }[]) => packages.map(({ id }) => id);

test('tours are recommended for a trip until they are not wanted', async () => {
  const { phone } = await withTrip('emil');
  const feed = () => phone.get(`${PATH}/feed`);
  const [first] = (await feed()).recommendations;
  expect(first).toMatchObject({ reason: { kind: 'trip' }, package: { id: 203 } });
  const ofTrip = `${PATH}?user_trip_preference_id=${Math.floor(first.id / 100_000)}`;
  // The tour to Vienna next year has nothing to do with this trip to Italy.
  expect(idsOf((await phone.get(ofTrip)).packages)).toEqual([203]);

  await phone.post(`${PATH}/dismiss`, { id: first.id });
  expect((await feed()).recommendations).toEqual([]);
  expect((await phone.get(ofTrip)).packages).toEqual([]);
  const stranger = openPhone(server.origin);
  await stranger.beGuest();
  expect((await stranger.call('POST', `${PATH}/dismiss`, { id: first.id })).status).toBe(404);

  const user = { package_recommendations_enabled: false };
  await phone.call('PATCH', '/api/mobile/user_preferences', { user });
  expect(await feed()).toEqual({ enabled: false, recommendations: [] });
});

test('where one tour isn’t wanted, the others for the trip stay', async () => {
  const { phone, user: maya } = await withTrip('maya');
  const { trips } = await phone.get(`/users/${maya.id}/user_trip_preferences`);
  const lisbon = trips.find(({ name }: { name: string }) => name.includes('Lisbon')).id;
  const recommended = async () =>
    idsOf((await phone.get(`${PATH}?user_trip_preference_id=${lisbon}`)).packages);
  const [first, ...others] = await recommended();
  expect(others.length).toBeGreaterThan(0);
  await phone.post(`${PATH}/dismiss`, { package_id: first, user_trip_preference_id: lisbon });
  expect(await recommended()).toEqual(others);
  const user = { package_recommendations_enabled: false };
  await phone.call('PATCH', '/api/mobile/user_preferences', { user });
  expect(await recommended()).toEqual([]);
});

test('wishes find tours, and agencies that answer', async () => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const search = (query: string) => phone.get(`/api/mobile/package_search?${query}`);
  /** The next day on which a group sets out. */
  const startIn = async (place: string) =>
    (await search(`place=${place}`)).best[0].departure.start_date;
  const inIceland = `place=Iceland&start_on=${await startIn('Iceland')}&days=5`;
  const family = `${inIceland}&adults=2&ages[]=5&budget=2000`;
  expect(await search(family)).toMatchObject({
    best: [],
    close: [{ id: 202, differences: ['min_age', 'no_child_price'], party: { ok: false } }],
    query: { country_codes: ['IS'], party_size: 3, budget_cents: 200_000 },
  });
  const { best } = await search(
    `place=Porto&start_on=${await startIn('Porto')}&days=4&language=en`,
  );
  expect(best).toMatchObject([{ id: 101 }, { id: 102, kind: 'custom', differences: [] }]);
  expect(await search('place=Xyzzyland')).toMatchObject({ needs_place: true });

  const wish = { place: 'Porto', days: 4, adults: 2, ages: [3] };
  expect(await phone.post('/api/mobile/travel_requests', wish)).toEqual({ sent: 1 });
  const { conversations } = await phone.get('/api/mobile/agency_conversations');
  expect(conversations).toMatchObject([
    {
      last_message: {
        body: 'Hello! I’m looking for a tour: 4 days in Porto · ages of the children: 3',
      },
    },
  ]);
});
