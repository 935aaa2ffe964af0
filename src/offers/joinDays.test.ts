/*
 * Tries out adding offers to the days of a trip and taking them off, mostly against a test server
 * that all tests share. Tests that write plan a trip of their own, change a day through the app's
 * code, and then read that day from the server again, so they check what was stored. Two others
 * need no server and work on plain objects.
 */
import { ENV } from '@/core/client/env';
import { session } from '@/core/session/session';
import type { Activity } from '@/records/activity';
import type { DayItinerary, Trip } from '@/records/trip';
import { removeStop } from '@/trips/edits/changeStops';
import { startTrips } from '@/trips/start';
import { DINNER } from '@/trips/timing/meals';

import { openPhone, startTestServer } from '../../server/testing/phone';
import { daysToJoin, dayWith, joinDay, joinedStop, type JoiningPlace, leaveDay } from './joinDays';
import { hoursToJoin } from './joinHours';

/**
 * Kept from before the swap: the replacement sends through it, and would otherwise call itself
 * without end.
 */
const send = globalThis.fetch;
let server: Awaited<ReturnType<typeof startTestServer>>;
// The order matters: the server's origin must be known before `fetch` is replaced, and `fetch`
// replaced before trips and session start, so that their requests go to the test server.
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

/**
 * Signs the app's session in, and opens a second connection with the same token for reading
 * results past the app's own code.
 */
async function planTrip() {
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  await session.signIn(token, user);
  const backend = openPhone(server.origin, token);
  const { id } = (await backend.plan('3 days in Lisbon')).user_trip_preference;
  const trip: Trip = await backend.get(`/users/${user.id}/user_trip_preferences/${id}`);
  // `joinDay` answers only whether it has worked, so the stops have to be fetched. The argument
  // merely gives the id and may be outdated.
  const dayNow = (day: DayItinerary): Promise<DayItinerary> =>
    backend.get(`/user_day_itineraries/${day.id}`);
  return { trip, joins: daysToJoin({ trip, offline: false })!, dayNow };
}

const namesOf = ({ destinations }: DayItinerary) => destinations!.map(({ name }) => name);

test('a restaurant joins a day on its way, and a hotel takes over from the night’s stay', async () => {
  const { trip, joins, dayNow } = await planTrip();
  expect(joins.days.map(({ number }) => number)).toEqual([1, 2, 3]);

  const [{ day }, other] = joins.days;
  // The table is put halfway between the first two stops, so the shortest way leads to it at index
  // 1.
  const [first, second] = day.destinations!;
  const table = { name: 'Table', icon_key: 'restaurant', ...between(first, second) } as const;
  // The trip's own record may know no stops.
  expect(await joinDay(joins, { ...day, destinations: undefined }, table)).toBe(true);
  const fed = await dayNow(day);
  expect(namesOf(fed).indexOf('Table')).toBe(1);

  // It has the same coordinates as the table, but a hotel goes to the end of the day and not where
  // it is least out of the way.
  const hotel = { ...table, name: 'Hotel of a search', icon_key: 'hotel' } as const;
  // Takes the day just read, which already contains the table.
  expect(await joinDay(joins, fed, hotel)).toBe(true);
  const slept = await dayNow(day);
  expect(namesOf(slept).at(-1)).toBe(hotel.name);
  expect(slept.stay).toMatchObject({ name: hotel.name });

  // Whoever looks at one day is told of the others, but sleeps where they like.
  const known = { ...trip, day_itineraries: [slept, other.day] };
  // `days` holds only the second day now, and the first is among `others`.
  const joinsOther = daysToJoin({ trip: known, offline: false }, other.day)!;
  // The table is found on day 1. The hotel isn't, because other days aren't searched for hotels,
  // and the third has the right spot but another name.
  const found = [table, hotel, { ...table, name: 'Another' }].map((place) =>
    dayWith(joinsOther, place),
  );
  expect(found.map((one) => one?.number)).toEqual([1, undefined, undefined]);
});

test('a sight is seen before dinner, though it lies beside the hotel', async () => {
  const { joins, dayNow } = await planTrip();
  const { day } = joins.days[1];
  // The sample day ends with dinner and then the night's stay. The next check makes sure of the
  // dinner, since the test means nothing without it.
  const [dinner, bed] = day.destinations!.slice(-2);
  // Times are minutes from midnight, so 18 * 60 is 1080, or 18:00.
  expect(dinner.visit!.from).toBeGreaterThanOrEqual(18 * 60);
  // The middle between a stop and itself is its own spot, so by distance alone the sight would go
  // next to the hotel.
  const sight = { name: 'Sight', icon_key: 'ticket', ...between(bed, bed) } as const;
  expect(await joinDay(joins, day, sight)).toBe(true);
  const seen = (await dayNow(day)).destinations!.find(({ name }) => name === 'Sight')!;
  expect(seen.visit!.to).toBeLessThan(18 * 60);
});

test('a place of the guide is open when one gets there, and can leave the day again', async () => {
  const { joins, dayNow } = await planTrip();
  const { day } = joins.days[1];
  const { activities } = await openPhone(server.origin).get(
    '/activities/search?location=Lisbon&count=60',
  );
  const name = 'Bairro Alto after dark';
  const bar: Activity = activities.find(({ title }: Activity) => title === name);
  // An activity has a title, while joining needs a name. The spread also brings the id that is
  // expected on the stop below.
  const place = { ...bar, name, icon_key: 'ticket', hours: bar.parsed_open_hours } as JoiningPlace;
  await joinDay(joins, day, place);
  const after = await dayNow(day);
  // Has to be looked up in the day as stored, because `leaveDay` takes the stop and not the offer.
  const stop = joinedStop(after, place)!;
  expect(stop).toMatchObject({ id: bar.id, has_details: true });
  expect(stop.visit!.from).toBeGreaterThanOrEqual(19 * 60);

  await leaveDay(joins, after, stop);
  // The same names in the same order as before the bar was added.
  expect(namesOf(await dayNow(day))).toEqual(namesOf(day));
});

test('what a traveller has added can leave the day, also where it has no key', () => {
  const place = { name: 'Table', icon_key: 'restaurant', latitude: 41, longitude: 12 } as const;
  // Has neither an id nor a `client_key`, so it can only be recognised as the traveller's own by
  // its other fields.
  const stop = { ...place, stop_kind: 'custom' };
  // `toBe` asks for the very object out of the day, not a copy.
  expect(joinedStop({ id: 1, destinations: [stop] }, place)).toBe(stop);
});

test('a second restaurant is for another meal', () => {
  // From 12:30 to 13:45, which takes up lunch and leaves only dinner.
  const lunch = { icon_key: 'restaurant', visit: { from: 750, to: 825 } };
  const hours = hoursToJoin({ icon_key: 'restaurant' }, { destinations: [lunch] });
  expect(hours).toEqual([DINNER]);
});

test('on a day with only its hotel, and on one without, nobody sleeps at a restaurant', async () => {
  const { joins, dayNow } = await planTrip();
  const [{ day }] = joins.days;
  const shown = { trip: joins.trip, day };
  const bed = day.destinations!.at(-1)!;
  const table = { name: 'Table', icon_key: 'restaurant', ...between(bed, bed) } as const;
  // One removal after the other, each finished before the next begins. The slice spares the last
  // stop, the hotel.
  for (const stop of day.destinations!.slice(0, -1)) await removeStop(shown, stop);
  // `day` still lists the removed stops, so the table must join the day as it is now.
  await joinDay(joins, await dayNow(day), table);
  const withBed = await dayNow(day);
  expect([namesOf(withBed), withBed.stay?.name]).toEqual([['Table', bed.name], bed.name]);

  // Goes through the stops of `withBed`, as the table isn't in the older record. The hotel goes
  // too this time.
  for (const stop of withBed.destinations!) await removeStop({ ...shown, day: withBed }, stop);
  await joinDay(joins, await dayNow(day), table);
  const withoutBed = await dayNow(day);
  // The table is the last stop now, where a hotel would stand, and still doesn't become the stay.
  expect([namesOf(withoutBed), withoutBed.stay]).toEqual([['Table'], null]);
});

type Stops = NonNullable<DayItinerary['destinations']>;
/**
 * The middle of two stops, good enough over the distances within a city. `Number` also takes
 * coordinates that come as text.
 */
const between = (a: Stops[number], b: Stops[number]) => ({
  latitude: (Number(a.latitude) + Number(b.latitude)) / 2,
  longitude: (Number(a.longitude) + Number(b.longitude)) / 2,
});
