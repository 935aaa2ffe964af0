import { ENV } from '@/core/client/env';
import { session } from '@/core/session/session';
import type { DayItinerary, Trip } from '@/records/trip';
import { startTrips } from '@/trips/start';

import { openPhone, startTestServer } from '../../server/testing/phone';
import { daysToJoin, joinDay, leadsTo } from './joinDays';

const send = globalThis.fetch;
let server: Awaited<ReturnType<typeof startTestServer>>;
beforeAll(async () => {
  server = await startTestServer();
  globalThis.fetch = (to, init) => send(String(to).replace(ENV.API_URL, server.origin), init);
  startTrips();
  await session.start();
});
afterAll(async () => {
  globalThis.fetch = send;
  await server.close();
});

test('a restaurant joins a day on its way, and a hotel takes over from the night’s stay', async () => {
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  await session.signIn(token, user);
  const backend = openPhone(server.origin, token);
  const { id } = (await backend.plan('3 days in Lisbon')).user_trip_preference;
  const trip: Trip = await backend.get(`/users/${user.id}/user_trip_preferences/${id}`);
  const joins = daysToJoin({ trip, offline: false })!;
  expect(joins.days.map(({ number }) => number)).toEqual([1, 2, 3]);

  const [{ day }] = joins.days;
  const dayNow = (): Promise<DayItinerary> => backend.get(`/user_day_itineraries/${day.id}`);
  const namesOf = ({ destinations }: DayItinerary) => destinations!.map(({ name }) => name);
  const [first, second] = day.destinations!;
  const table = { name: 'Table', icon_key: 'restaurant', ...between(first, second) } as const;
  // The trip's own record may know no stops.
  expect(await joinDay(joins, { ...day, destinations: undefined }, table)).toBe(true);
  const fed = await dayNow();
  expect(namesOf(fed).indexOf('Table')).toBe(1);
  expect([leadsTo(day, table), leadsTo(fed, table)]).toEqual([false, true]);

  const hotel = { ...table, name: 'Hotel of a search', icon_key: 'hotel' } as const;
  expect(await joinDay(joins, fed, hotel)).toBe(true);
  const slept = await dayNow();
  expect(namesOf(slept).at(-1)).toBe(hotel.name);
  expect(slept.stay).toMatchObject({ name: hotel.name });
});

type Stops = NonNullable<DayItinerary['destinations']>;
const between = (a: Stops[number], b: Stops[number]) => ({
  latitude: (Number(a.latitude) + Number(b.latitude)) / 2,
  longitude: (Number(a.longitude) + Number(b.longitude)) / 2,
});
