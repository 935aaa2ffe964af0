/*
 * Tries the trackings of trips from outside, as a phone would, by HTTP against a running server.
 * `traveller` makes a guest with one planned trip and binds the calls that the tests repeat to it.
 * A test then changes the trip or its trackings and reads what the server says of them. Dates
 * count from today, so trips lie ahead whenever the tests run.
 */
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
// Each test has its own server, so no guest's trackings count against the limit of another.
beforeEach(async () => {
  // No waiting for plans: runs and matches can end within the next calls.
  server = await startTestServer({ planSeconds: 0 });
});
afterEach(() => server.close());

const DAY = 86_400_000;
/**
 * A date in UTC, as `YYYY-MM-DD`. Sixty days on leaves room before the trip, so its prices still
 * count as bookable.
 */
const dayFrom = (days: number) => new Date(Date.now() + days * DAY).toISOString().slice(0, 10);

async function traveller(query: string) {
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan(query);
  const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
  // Changes fields of the trip but keeps its days, so that the trackings have something to drift
  // from.
  const set = (fields: object) =>
    phone.call('PATCH', path, { user_trip_preference: fields, keep_plan: true });
  // Gives the run as it is read afterwards, not as the POST first told of it.
  const setUp = async (origin: string) => {
    const asked = { user_trip_preference_id: trip.id, origin, adults: 1 };
    const { run } = await phone.post('/trip_concierge_runs', asked);
    return (await phone.get(`/trip_concierge_runs/${run.id}`)).run;
  };
  // The POST asks for the match, and the GET reads its result.
  const match = async () => {
    await phone.post(`${path}/trip_tracking_reconcile`);
    return phone.get(`${path}/trip_tracking_reconcile`);
  };
  const trackings = async () =>
    (await phone.get(`/price_trackings?user_trip_preference_id=${trip.id}`)).trackings;
  const list = async () => (await phone.get(`/users/${user.id}/user_trip_preferences`)).trips;
  return { ...phone, id: trip.id, list, set, setUp, match, trackings, trip: () => phone.get(path) };
}

test('a trip asks from where one leaves, and its trackings then follow its dates but keep what was chosen', async () => {
  // Four days from day 60 end on day 63 and have three nights, hence the return and checkout on
  // day 63 below.
  const phone = await traveller(`4 days in Rome from ${dayFrom(60)}`);
  expect(await phone.trip()).toMatchObject({
    price_trackings: [],
    tracking_setup: { needs_input: true },
    price_trackings_missing: false,
  });
  // Who has told it elsewhere tracks nothing yet.
  await phone.set({ arrival_from: 'Paris' });
  expect(await phone.trip()).toMatchObject({
    tracking_setup: { needs_input: true, origin: 'Paris' },
    price_trackings_missing: false,
  });
  const run = await phone.setUp('London');
  expect(run).toMatchObject({ status: 'completed', needs_input: false });
  // The newest come first, and flights are added before stays, so the stay leads.
  const [stay, flight] = await phone.trackings();
  expect(flight).toMatchObject({ origin: 'London', destination: 'Rome', return_date: dayFrom(63) });
  expect(stay).toMatchObject({ kind: 'hotel', checkin: dayFrom(60), checkout: dayFrom(63) });

  await phone.call('PATCH', `/price_trackings/${flight.id}`, { cabin_class: 'BUSINESS' });
  // A tracking deleted by hand isn't wanted: it must not count as missing, nor come back with the
  // match.
  await phone.call('DELETE', `/price_trackings/${stay.id}`);
  await phone.set({ from_date: dayFrom(70), to_date: dayFrom(73) });
  expect(await phone.trip()).toMatchObject({
    price_trackings_stale: true,
    price_trackings_missing: false,
  });
  expect((await phone.list())[0]).toMatchObject({ price_trackings_stale: true });
  const { status, result } = await phone.match();
  // Only the flight is left to update. The deleted stay is neither added nor retired.
  expect([status, result.summary]).toEqual([
    'done',
    { kept: 0, updated: 1, added: 0, retired: 0, failed: 0 },
  ]);
  // The same id shows that the tracking was changed in place, and the cabin chosen by hand
  // outlives the new dates.
  expect(await phone.trackings()).toMatchObject([
    { id: flight.id, cabin_class: 'BUSINESS', depart_date: dayFrom(70), return_date: dayFrom(73) },
  ]);
  expect(await phone.trip()).toMatchObject({ price_trackings_stale: false });
  expect((await phone.list())[0]).toMatchObject({ price_trackings_stale: false });
});

test('more friends than one room holds have several tracked', async () => {
  const phone = await traveller(`3 days in Rome for ten people from ${dayFrom(60)}`);
  await phone.setUp('London');
  // Rooms are the party divided by `MOST_IN_ROOM`, rounded up: ten people in two rooms.
  expect((await phone.trackings())[0]).toMatchObject({ kind: 'hotel', adults: 10, rooms: 2 });
});

test('a flight through the night is tracked so that one lands on the first day', async () => {
  const phone = await traveller(`5 days in Bangkok from ${dayFrom(60)}`);
  await phone.setUp('London');
  // The flight leaves on day 59 to land on day 60, the first day. Five days end on day 64, when it
  // goes back.
  expect((await phone.trackings()).at(-1)).toMatchObject({
    kind: 'flight',
    depart_date: dayFrom(59),
    return_date: dayFrom(64),
  });
  // Leaving a day before the trip starts must not look like drift.
  expect(await phone.trip()).toMatchObject({ price_trackings_stale: false });
});

// Hours count from midnight UTC on the eve, day 59. At 16:00 it is already 01:00 on day 60 in
// Tokyo, so the trip has begun. Thirty hours make 06:00 UTC on day 60, which is still late evening
// on day 59 in Los Angeles.
test.each([
  ['Tokyo', 16, false],
  ['Los Angeles', 30, true],
])(
  'until a trip begins by the clocks of %s, its prices are tracked',
  async (city, hour, isAhead) => {
    const phone = await traveller(`3 days in ${city} from ${dayFrom(60)}`);
    const eve = Date.parse(`${dayFrom(59)}T00:00Z`);
    await phone.post('/dev/clock', { now: eve + hour * 3_600_000 });
    expect(!!(await phone.trip()).tracking_setup).toBe(isAhead);
  },
);

test('a price that was chosen by hand is none for a trip that has moved, and follows it when asked', async () => {
  const phone = await traveller(`4 days in Rome from ${dayFrom(60)}`);
  const search = { city: 'Rome', check_in_date: dayFrom(60), check_out_date: dayFrom(63) };
  const { hotels } = await phone.get(`/hotels/search?${new URLSearchParams(search)}`);
  // Made by the form and not by a setup, so the match has to recognise it without a slot.
  await phone.post('/price_trackings', {
    kind: 'hotel',
    hotel_id: hotels.at(-1).hotelId,
    destination: 'Rome',
    checkin: dayFrom(60),
    checkout: dayFrom(63),
    user_trip_preference_id: phone.id,
  });
  // Asks the list, which works out staleness by a route of its own, apart from that of the single
  // trip.
  const isStale = async () => (await phone.list())[0].price_trackings_stale;
  expect(await isStale()).toBe(false);
  await phone.set({ from_date: dayFrom(90), to_date: dayFrom(93) });
  expect(await isStale()).toBe(true);
  // Updated and not retired: the hotel picked by hand stays, and only its nights move.
  expect((await phone.match()).result.summary).toMatchObject({ updated: 1, retired: 0 });
  expect(await isStale()).toBe(false);
  expect((await phone.trackings()).at(-1)).toMatchObject({
    hotel_id: String(hotels.at(-1).hotelId),
    checkin: dayFrom(90),
    checkout: dayFrom(93),
  });
});

test('a child is as old in the plane as in the hotel, in one room with all, and prices follow a birthday', async () => {
  const phone = await traveller(`3 days in Rome for two from ${dayFrom(60)}`);
  // Three adults and a child of 13 make four, who fit in one room.
  await phone.set({ no_of_adults: 3, no_of_kids: 1, children_ages: [13] });
  await phone.setUp('London');
  expect((await phone.trackings())[0]).toMatchObject({ kind: 'hotel', rooms: 1, adults: 3 });
  const ages = async () =>
    (await phone.trackings()).map((each: { children_ages: number[] }) => each.children_ages);
  // Flight and stay both take the written age. The usual ages, which differ between the two, are
  // only for children without one.
  expect(await ages()).toEqual([[13], [13]]);
  // The age is part of what is priced, so a birthday makes the trackings stale though no date has
  // moved.
  await phone.set({ children_ages: [14] });
  expect(await phone.trip()).toMatchObject({ price_trackings_stale: true });
  await phone.match();
  expect(await ages()).toEqual([[14], [14]]);
  // An age that is no number is refused, not replaced by a usual one.
  expect((await phone.set({ children_ages: ['old'] })).status).toBe(422);
  // Whoever stays at home is asked about nowhere.
  await phone.set({ no_of_kids: 0 });
  // With no children left, their ages have to go as well.
  expect(await phone.trip()).toMatchObject({ children_ages: [] });
});

test('no hotel is tracked for whoever sleeps at friends’', async () => {
  const phone = await traveller(`3 days in Rome from ${dayFrom(60)}`);
  // Only the first night's bed is replaced, yet no stay is left for the whole trip.
  const [{ id, stay }] = (await phone.trip()).day_itineraries;
  const bed = `/user_day_itineraries/${id}/stops/${stay.trip_day_destination_id}/place`;
  const rosa = { name: 'Aunt Rosa', latitude: 41.9, longitude: 12.48 };
  await phone.call('PUT', bed, { client_key: 'rosa', custom_place: rosa });
  const { search_criteria } = await phone.setUp('London');
  // Nights at a pinned place are skipped when stays are gathered, so there is nothing to track for
  // them. The flight doesn't depend on the bed and is still tracked.
  expect(search_criteria).toMatchObject({ pinned_stays: true, stays: [] });
  expect(await phone.trackings()).toMatchObject([{ kind: 'flight' }]);
});

test('what a guest has no room for is missing, and joins when there is room', async () => {
  const phone = await traveller(`3 days in Lisbon from ${dayFrom(60)}`);
  const other = { kind: 'flight', origin: 'Paris', destination: 'Rome', one_way: true, adults: 1 };
  const own = [];
  // Four trackings outside the trip leave a guest one free place, though the trip wants two: a
  // flight and a stay.
  for (let i = 0; i < 4; i++)
    own.push(await phone.post('/price_trackings', { ...other, depart_date: dayFrom(20 + i) }));
  expect(await phone.setUp('London')).toMatchObject({ tracking_limit_reached: true });
  expect(await phone.trackings()).toHaveLength(1);
  // As long as there is no room, the trip doesn't offer to add what it lacks.
  expect(await phone.trip()).toMatchObject({ price_trackings_missing: false });
  // Makes room for one, and only then does the other count as missing.
  await phone.call('DELETE', `/price_trackings/${own[0].tracking.id}`);
  expect(await phone.trip()).toMatchObject({ price_trackings_missing: true });
  // The one from the setup is kept, and the one that had no room is added.
  expect((await phone.match()).result.summary).toMatchObject({ kept: 1, added: 1 });
  expect(await phone.trip()).toMatchObject({ tracking_limit_reached: false });
});

test('a guest saves a shared trip for its prices, and words become a trip with trackings', async () => {
  const owner = openPhone(server.origin);
  const { user } = await owner.signInWithGoogle('Cleo');
  const { user_trip_preference: planned } = await owner.plan(`2 days in Berlin on ${dayFrom(30)}`);
  const page = `/users/${user.id}/user_trip_preferences/${planned.id}/make_public`;
  const { share_token: token } = (await owner.call('PATCH', page, {})).body;
  const phone = openPhone(server.origin);
  const { user: guest } = await phone.beGuest();
  // A plain copy is refused to a guest, while the same call with `start_tracking` goes through.
  expect((await phone.call('POST', `/public_trips/${token}/clone`, {})).status).toBe(403);
  const { user_trip_preference: copy } = await phone.post(`/public_trips/${token}/clone`, {
    start_tracking: true,
  });
  const saved = await phone.get(`/users/${guest.id}/user_trip_preferences/${copy.id}`);
  // The run id shows that saving has started a run. `needs_input` beside it means that the run has
  // ended and the trip still has no trackings.
  expect(saved.tracking_setup).toMatchObject({ run_id: expect.any(Number), needs_input: true });

  const words = { query: '3 days in Porto', start_date: dayFrom(50), origin: 'Berlin', adults: 2 };
  const { run } = await phone.post('/trip_concierge_runs', words);
  // Each call carries runs on before it answers, so the run is read once to move it along and
  // again for its end.
  await phone.get(`/trip_concierge_runs/${run.id}`);
  const { run: ended } = await phone.get(`/trip_concierge_runs/${run.id}`);
  // Three days from day 50 end on day 52.
  expect(ended).toMatchObject({
    status: 'completed',
    from_date: dayFrom(50),
    to_date: dayFrom(52),
    steps: { plan: { state: 'done' }, flights: { state: 'done' }, trackings: { state: 'done' } },
  });
  expect(ended.trackings).toHaveLength(2);
  // The run shows the flights it has found with their prices, not just that the step is done.
  expect(ended.flight_results[0].price.grandTotal).toBeGreaterThan(0);
});
