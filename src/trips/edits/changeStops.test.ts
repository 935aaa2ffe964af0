/*
 * Runs the phone's editing of stops against a real test server, from the change on the screen to
 * the day at the backend. Requests go through a replaced fetch, the network and the clock are
 * steered by hand, and the server can be told to fail, delay or lose answers. Most tests make a
 * change, flush the queue and then compare what the phone shows with what the server holds.
 * Session, cache and queue are shared by all tests, so a test that leaves something waiting can
 * disturb the next.
 */
import { ENV } from '@/core/client/env';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { DayItinerary, Trip } from '@/records/trip';
import type { KnownTrip } from '@/records/tripAddress';

import { openPhone, startTestServer } from '../../../server/testing/phone';
import { tripCache } from '../copies/tripCache';
import { readDay } from '../open/readDay';
import { startTrips } from '../start';
import { applyEntriesToDay } from './applyEntries';
import { addOwnPlace, removeStop, rowOf, setStopPlace, changeOwnPlace } from './changeStops';
import { orderStops } from './orderStops';
import type { PlaceWriteResult } from './placeEdit.types';
import { hasStuckEdit, placeQueue, queuedEdits } from './placeQueue';
import { flushPlaceQueue } from './placeSync';
import { setStayHotel } from './setStayHotel';

/**
 * Kept before the replacement below, which sends through it, and put back once all tests are done.
 */
const send = globalThis.fetch;
const CAFE = {
  name: 'Café',
  icon_key: 'cafe',
  latitude: 38.71,
  longitude: -9.14,
  source: 'pin',
} as const;
/** How another backend would tell the same. */
let retold: ((name: string, value: unknown) => unknown) | null = null;
let server: Awaited<ReturnType<typeof startTestServer>>;
let backend: ReturnType<typeof openPhone>;
let trip: Trip;
let address: KnownTrip;

// The order matters: the server has to have its origin before fetch can point there, and fetch has
// to be replaced before the trips and the session start, as these may send requests.
beforeAll(async () => {
  server = await startTestServer();
  globalThis.fetch = async (to, init) => {
    const answer = await send(String(to).replace(ENV.API_URL, server.origin), init);
    if (!retold) return answer;
    // The second argument of JSON.parse sees each value from the inside out and may replace it.
    // Passing the old answer as the options carries over its status and headers, so a retold
    // refusal is still a refusal.
    return new Response(JSON.stringify(JSON.parse(await answer.text(), retold)), answer);
  };
  startTrips();
  await session.start();
});
// Each test gets a newly planned trip in Lisbon, the phone signed in and the network on. The trip
// is saved to the cache as well, so that days can be read without a network from the first line of
// a test.
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  setNetwork({ connected: true });
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  backend = openPhone(server.origin, token);
  await session.signIn(token, user);
  const { id } = await backend
    .plan('5 days in Lisbon')
    .then(({ user_trip_preference }) => user_trip_preference);
  trip = await backend.get(`/users/${user.id}/user_trip_preferences/${id}`);
  address = { id, type: 'user_trip', userId: user.id };
  await tripCache.saveTrip(trip, trip.day_itineraries!);
});
// Rules that a test has not used up would otherwise hit the requests of the next one.
afterEach(() => backend.call('DELETE', '/dev/misbehave'));
afterAll(async () => {
  globalThis.fetch = send;
  await server.close();
});

/**
 * A rule holds for one request on the day paths unless the test says otherwise, because its own
 * fields are spread last.
 */
const misbehave = (rule: object) =>
  backend.post('/dev/misbehave', { match: '/user_day_itineraries', times: 1, ...rule });
/**
 * Each round moves the clock by five seconds before it flushes, so time passes between one try and
 * the next as it would on a phone.
 */
async function flushOften(times: number): Promise<void> {
  for (let i = 0; i < times; i++) {
    await clock.advance(5000);
    await flushPlaceQueue({ force: true });
  }
}
const namesOf = (day: DayItinerary | null) => day!.destinations!.map(({ name }) => name);
/**
 * Asks the server directly, past the phone's cache and queue. Comparing this with shownDay tells
 * whether both sides agree.
 */
const sentDay = (index: number): Promise<DayItinerary> =>
  backend.get(`/user_day_itineraries/${trip.day_itineraries![index].id}`);
/**
 * Reads the day as the phone would show it, waiting changes included. With offline set, a test
 * sees what the phone holds by itself, which proves that an earlier step has already saved it.
 */
async function shownDay(index: number, offline = false) {
  const day = await readDay(address, trip.day_itineraries![index].id, { trip, offline });
  return { trip: address, day: day!, offline };
}
const stopOf = ({ day }: { day: DayItinerary }, name: string) =>
  day.destinations!.find((stop) => stop.name === name)!;

// Café goes to position 1 and the first stop is then removed, so Café ends up first, followed by
// the rest. Until the flush the backend's day has to be unchanged. The note is given while the
// place itself still waits, so it has to reach the backend along with it.
test('without a network a change shows at once, and is the backend’s day afterwards', async () => {
  const before = namesOf(trip.day_itineraries![1]);
  setNetwork({ connected: false });
  const { pending } = await addOwnPlace(await shownDay(1, true), { place: CAFE, position: 1 });
  expect(pending).toBe(true);
  const shown = await shownDay(1, true);
  await changeOwnPlace(shown, stopOf(shown, 'Café'), { note: 'Behind the gate' });
  await removeStop(shown, shown.day.destinations![0]);
  const expected = ['Café', ...before.slice(1)];
  expect(namesOf((await shownDay(1, true)).day)).toEqual(expected);
  expect(namesOf(await sentDay(1))).toEqual(before);

  setNetwork({ connected: true });
  await flushPlaceQueue({ force: true });
  const sent = await sentDay(1);
  expect([namesOf(sent), sent.destinations![0].note]).toEqual([expected, 'Behind the gate']);
  // The saved copy has to equal the backend's answer, not just show the same names: the pending
  // stop must have been replaced by the real one.
  const saved = await tripCache.getDayItinerary(address, sent.day_index!);
  expect(saved!.destinations).toEqual(sent.destinations);
});

// Café and Bar are put between the second and the third stop. Once the first is deleted at the
// backend, a bare position 2 would mean the place after the third, so the expected order holds
// only if the phone remembers which rows came before. The entries are first laid over the server's
// day here, then sent, and both ways must agree.
test('what was added without a network goes where it was put, whatever changes before it', async () => {
  const [first, second, third] = trip.day_itineraries![0].destinations!;
  setNetwork({ connected: false });
  await addOwnPlace(await shownDay(0, true), { place: CAFE, position: 2 });
  await addOwnPlace(await shownDay(0, true), { place: { ...CAFE, name: 'Bar' }, position: 3 });
  const stops = `/user_day_itineraries/${trip.day_itineraries![0].id}/stops`;
  await backend.call('DELETE', `${stops}/${first.trip_day_destination_id}`, {});

  const expected = [second.name, 'Café', 'Bar', third.name];
  const changed = applyEntriesToDay(await sentDay(0), (await placeQueue.get())!);
  expect(namesOf(changed).slice(0, 4)).toEqual(expected);
  setNetwork({ connected: true });
  await flushPlaceQueue({ force: true });
  expect(namesOf(await sentDay(0)).slice(0, 4)).toEqual(expected);
});

// The phone can't tell these failures apart: with a lost answer the place has arrived, with the
// others it may not have. Whatever is done next has to hold in both cases. Two requests fail, one
// for each of the two days.
test.each([{ loseAnswer: true }, { refuse: true }, { status: 500 }])(
  'after a try that ended with %j, what was changed or taken back is so at the backend too',
  async (failure) => {
    await misbehave({ ...failure, method: 'POST', times: 2 });
    const before = namesOf(await sentDay(0));
    await addOwnPlace(await shownDay(0), { place: CAFE, position: 0 });
    await addOwnPlace(await shownDay(2), { place: CAFE, position: 0 });
    const [first, other] = [await shownDay(0), await shownDay(2)];
    // Whether it has arrived or not, it is shown once.
    expect(namesOf(first.day)).toEqual(['Café', ...before]);
    await removeStop(first, first.day.destinations![0]);
    await changeOwnPlace(other, other.day.destinations![0], { name: 'Tea room' });
    expect(namesOf((await shownDay(0)).day)).toEqual(before);

    // Removing must leave no Café behind on the first day, and the new name must reach the third.
    // A null queue shows that nothing is left to send.
    await flushPlaceQueue({ last: true });
    expect(namesOf(await sentDay(0))).toEqual(before);
    expect((await sentDay(2)).destinations![0].name).toBe('Tea room');
    expect(await placeQueue.get()).toBeNull();
  },
);

// The answer takes two seconds. The addition is not awaited, since its promise can settle only
// while the loop moves the clock, in steps of 100 ms up to five seconds. The result must say that
// the change is still being sent, and the phone shows it meanwhile.
test('on a slow network nobody waits for the answer', async () => {
  await misbehave({ delayMs: 2000, method: 'POST' });
  const shown = await shownDay(0);
  let result: PlaceWriteResult | null = null;
  void addOwnPlace(shown, { place: CAFE, position: 0 }).then((saved) => (result = saved));
  for (let ms = 0; ms < 5000 && !result; ms += 100) await clock.advance(100);
  expect(result).toMatchObject({ pending: true, isSending: true });
  expect(namesOf((await shownDay(0, true)).day)[0]).toBe('Café');
  await flushPlaceQueue({ force: true });
  expect(namesOf(await sentDay(0))[0]).toBe('Café');
  expect(await placeQueue.get()).toBeNull();
});

// Another phone puts its own place into the same row, so the stop that this phone wants to remove
// is no longer the one it saw. With a network the call itself fails and brings the present day
// along; no notice may follow, or the person would be told twice. Without a network the removal is
// queued, and a notice is the one way left to tell.
test('who changes what was changed elsewhere is told, at once or later', async () => {
  const notice = jest.spyOn(dialog, 'notice').mockImplementation();
  const shown = await shownDay(0);
  const [stop] = shown.day.destinations!;
  const path = `/user_day_itineraries/${shown.day.id}/stops/${stop.trip_day_destination_id}/place`;
  await backend.call('PUT', path, { client_key: 'other', custom_place: CAFE });
  const removal = removeStop(shown, stop);
  await expect(removal).rejects.toMatchObject({
    name: 'StopChangedError',
    day: { id: shown.day.id },
  });
  await flushPlaceQueue();
  expect(notice).not.toHaveBeenCalled();

  setNetwork({ connected: false });
  await removeStop(shown, stop);
  setNetwork({ connected: true });
  await flushPlaceQueue({ force: true });
  expect(notice).toHaveBeenCalledTimes(1);
  expect(namesOf((await shownDay(0, true)).day)[0]).toBe('Café');

  // Here the row has gone altogether and the refusal carries no day. The phone still has to end up
  // with the backend's day, without the stop that was removed elsewhere.
  const other = await shownDay(1);
  const [gone] = other.day.destinations!;
  setNetwork({ connected: false });
  await setStopPlace(other, gone, { place: CAFE });
  const row = `/user_day_itineraries/${other.day.id}/stops/${gone.trip_day_destination_id}`;
  await backend.call('DELETE', row, {});
  // It may refuse without a word on the day.
  await misbehave({ status: 422, method: 'PUT' });
  setNetwork({ connected: true });
  await flushPlaceQueue({ force: true });
  expect(notice).toHaveBeenCalledTimes(2);
  const seen = namesOf((await shownDay(1, true)).day);
  expect(seen).toEqual(namesOf(await sentDay(1)));
  expect(seen).not.toContain(gone.name);
});

// The place is meant for a row that was deleted elsewhere. After the refusal the day is read with
// offline set, so the phone must have fetched and saved the present one by itself.
test.each([404, 409])(
  'who is refused with %i, and isn’t told what has changed, sees the day as it is now',
  async (status) => {
    const shown = await shownDay(0);
    const [gone] = shown.day.destinations!;
    const row = `/user_day_itineraries/${shown.day.id}/stops/${gone.trip_day_destination_id}`;
    await backend.call('DELETE', row, {});
    await misbehave({ status, method: 'PUT' });
    await expect(setStopPlace(shown, gone, { place: CAFE })).rejects.toThrow();
    expect(namesOf((await shownDay(0, true)).day)).toEqual(namesOf(await sentDay(0)));
  },
);

// The rule hits PUT requests, which set the bed of the first day, but not the POST that adds Café
// to the third. Fifty failures are more than the fifteen rounds should use up, so the first change
// keeps failing while the other one must get through.
test('a change over which the backend fails each time stays, is told of on its day, and holds up no other', async () => {
  const notice = jest.spyOn(dialog, 'notice').mockClear().mockImplementation();
  await misbehave({ status: 500, method: 'PUT', times: 50 });
  const [first, third] = [await shownDay(0), await shownDay(2)];
  setNetwork({ connected: false });
  const bed = first.day.destinations!.at(-1)!;
  await setStopPlace(first, bed, { place: { ...CAFE, name: 'Aunt Rosa' }, scope: 'stay' });
  await addOwnPlace(third, { place: CAFE, position: 0 });
  setNetwork({ connected: true });
  await flushOften(15);
  const stuck = () =>
    [first, third].map(({ trip, day }) => hasStuckEdit(queuedEdits.state, trip, day.id));
  // Stuck is told per day: the first has the failing change, the third has none. The phone goes on
  // showing Aunt Rosa although the backend has yet to accept her.
  expect(stuck()).toEqual([true, false]);
  expect(namesOf(await sentDay(2))[0]).toBe('Café');
  expect(namesOf((await shownDay(0, true)).day).at(-1)).toBe('Aunt Rosa');

  // Without the rule one more round is enough, and no notice may have appeared at any time.
  await backend.call('DELETE', '/dev/misbehave');
  await flushOften(1);
  expect(namesOf(await sentDay(0)).at(-1)).toBe('Aunt Rosa');
  expect([stuck(), notice.mock.calls]).toEqual([[false, false], []]);
});

// A stay chosen on the first night covers the later ones too, and Hostel then replaces the second
// alone. The other way round, Hostel has already split the stay, so Aunt Rosa takes just the first
// night. The null stands for the hotel that was there before, which the third night keeps.
test.each([
  [
    [0, 'Aunt Rosa', 'stay'],
    [1, 'Hostel', 'night'],
    ['Aunt Rosa', 'Hostel', 'Aunt Rosa'],
  ],
  [
    [1, 'Hostel', 'night'],
    [0, 'Aunt Rosa', 'stay'],
    ['Aunt Rosa', 'Hostel', null],
  ],
] as const)(
  'nights that are chosen one after another are so at the backend, though it fails over the first: %j, %j',
  async (first, second, expected) => {
    const hotel = namesOf(trip.day_itineraries![2]).at(-1);
    setNetwork({ connected: false });
    for (const [index, name, scope] of [first, second]) {
      const shown = await shownDay(index, true);
      const place = { ...CAFE, name };
      await setStopPlace(shown, shown.day.destinations!.at(-1)!, { place, scope });
    }
    // One failure hits the first PUT that is sent. If the second choice overtook the first because
    // of it, the beds would come out as in the other row of the table.
    await misbehave({ status: 500, method: 'PUT' });
    setNetwork({ connected: true });
    await flushOften(2);
    const days = await Promise.all([0, 1, 2].map(sentDay));
    const beds = days.map((day) => namesOf(day).at(-1));
    expect(beds).toEqual(expected.map((name) => name ?? hotel));
  },
);

// Both removals are answered with 404, but the stop has really gone just for the first. That one
// counts as done and returns the present day. The other stop is still there, so its 404 has to
// reach the caller.
test('a stop that has gone meanwhile can be removed, but not one that stays', async () => {
  const shown = await shownDay(0);
  const [gone, other] = shown.day.destinations!;
  const row = `/user_day_itineraries/${shown.day.id}/stops/${gone.trip_day_destination_id}`;
  await backend.call('DELETE', row, {});
  await misbehave({ status: 404, method: 'DELETE', times: 2 });
  const { day } = await removeStop(shown, gone);
  expect(namesOf(day)).toEqual(namesOf(await sentDay(0)));
  await expect(removeStop(shown, other)).rejects.toMatchObject({ status: 404 });
});

// The first hotel may have reached the backend although the phone saw two failures. Choosing the
// second from the same old view must still work, because the change in between was the phone's
// own. After that answer has come, the old view no longer fits the night, and a third choice from
// it is refused.
test('a hotel takes the place of one whose answer was lost, and another phone’s is told', async () => {
  const found = await backend.get('/places/autocomplete?search_type=hotels&input=hotel');
  const [first, second, third] = found.suggestions.map(
    ({ placePrediction }: { placePrediction: { placeId: string } }) => placePrediction.placeId,
  );
  const shown = await shownDay(1);
  const night = shown.day.destinations!.at(-1)!;
  const choose = (placeId: string) => setStayHotel(shown, night, { placeId, scope: 'stay' });
  // All three nights are read from the phone itself, as the choice was made for the whole stay.
  const beds = async () =>
    Promise.all(
      [0, 1, 2].map(async (i) => (await shownDay(i, true)).day.destinations!.at(-1)!.place_id),
    );
  await misbehave({ loseAnswer: true, method: 'PUT', times: 2 });
  await expect(choose(first)).rejects.toThrow();
  await expect(choose(first)).rejects.toThrow();
  await choose(second);
  expect(await beds()).toEqual([second, second, second]);
  // It was made for the night as it was before.
  await expect(choose(third)).rejects.toMatchObject({ name: 'StopChangedError' });
  expect(await beds()).toEqual([second, second, second]);
});

// The phone works out other days by itself: where the next morning starts and which stay each
// night belongs to. Every value calculated while offline has to match what the backend answers
// after the flush, first for choosing the place and then for removing it.
test.each(['stay', 'night'] as const)(
  'another place for the %s shows on the phone as the backend will have it',
  async (scope) => {
    const nights = (days: DayItinerary[]) =>
      days.map(({ destinations, location_for_sleep: bed, location_to_start: start, stay }) => [
        destinations?.at(-1)?.name,
        typeof bed === 'object' && bed?.name,
        start?.name,
        stay?.name,
      ]);
    const days = () => Promise.all(trip.day_itineraries!.map((_, i) => shownDay(i, true)));
    const shown = await shownDay(1, true);
    setNetwork({ connected: false });
    await setStopPlace(shown, shown.day.destinations!.at(-1)!, { place: CAFE, scope });
    const pending = nights((await days()).map(({ day }) => day));
    setNetwork({ connected: true });
    await flushPlaceQueue({ force: true });
    const sent = await Promise.all(trip.day_itineraries!.map((_, i) => sentDay(i)));
    expect(nights(sent)).toEqual(pending);
    expect(nights((await days()).map(({ day }) => day))).toEqual(pending);
    // Five days have four nights in the stay, while the scope night changes a single one.
    expect(pending.filter(([bed]) => bed === 'Café').length).toBe(scope === 'night' ? 1 : 4);

    // shownDay passes this trip along, so it has to hold the days with Café before the second half
    // begins.
    trip = { ...trip, day_itineraries: sent };
    setNetwork({ connected: false });
    const chosen = await shownDay(1, true);
    await removeStop(chosen, stopOf(chosen, 'Café'));
    const without = nights((await days()).map(({ day }) => day));
    setNetwork({ connected: true });
    await flushPlaceQueue({ force: true });
    expect(nights(await Promise.all(sent.map((_, i) => sentDay(i))))).toEqual(without);
    expect(nights((await days()).map(({ day }) => day))).toEqual(without);
    // Where all other nights are spent, the next morning most likely begins.
    expect(without[2][2] === 'Café').toBe(scope === 'stay');
  },
);

/** Keeps the stops in the order of these names. Those that aren't named follow. */
async function order(index: number, ...names: string[]): Promise<string[]> {
  // Named stops come first and the whole day is added behind them. The Set drops the repeated
  // objects and keeps the first occurrence, so each stop is there once. Without names, the shown
  // order is sent as it stands.
  const shown = await shownDay(index, true);
  const first = names.map((name) => stopOf(shown, name));
  await orderStops(shown, [...new Set([...first, ...shown.day.destinations!])]);
  return namesOf((await shownDay(index, true)).day) as string[];
}

// Orders, additions and removals are mixed while nothing can be sent. An order may name stops that
// have no row at the backend yet, and stops it named may be removed afterwards; the flush has to
// bring all this to the same result as on the phone.
test('an order shows at once, with all that has changed around it, as the backend will have it', async () => {
  setNetwork({ connected: false });
  const [first, second, third] = namesOf(trip.day_itineraries![0]) as string[];
  await addOwnPlace(await shownDay(0, true), { place: CAFE });
  await addOwnPlace(await shownDay(0, true), { place: { ...CAFE, name: 'Bar' } });
  expect((await order(0, 'Bar', third, 'Café')).slice(0, 4)).toEqual(['Bar', third, 'Café', first]);
  for (const name of ['Bar', first]) {
    const shown = await shownDay(0, true);
    await removeStop(shown, stopOf(shown, name));
  }
  const expected = await order(0, 'Café', second, third);
  expect(expected.slice(0, 3)).toEqual(['Café', second, third]);
  const { day: shown } = await shownDay(0, true);

  setNetwork({ connected: true });
  await flushPlaceQueue({ force: true });
  const [sent, saved] = [await sentDay(0), (await shownDay(0, true)).day];
  expect([namesOf(sent), namesOf(saved)]).toEqual([expected, expected]);
  // Start and bed are compared as well, because a new order can change them without showing in the
  // names.
  const endsOf = ({ location_to_start: start, location_for_sleep: bed }: DayItinerary) =>
    [start, bed].map((place) => typeof place === 'object' && place?.name);
  expect(endsOf(shown)).toEqual(endsOf(sent));
});

// Ten PATCH requests fail before one gets through. The earlier order must not be sent in the end
// and overwrite the later one.
test('the last order wins, however often the backend has failed over the one before', async () => {
  setNetwork({ connected: false });
  const [first, second, third] = namesOf(trip.day_itineraries![0]) as string[];
  await order(0, second, first);
  const expected = await order(0, third, first, second);
  await misbehave({ status: 500, method: 'PATCH', times: 10 });
  setNetwork({ connected: true });
  await flushOften(15);
  expect(namesOf(await sentDay(0))).toEqual(expected);
});

// The server's answers are altered to say that the old text still stands and a new one is due in
// 30 seconds. The name is falsy for the outermost value, so just the day itself gets these fields.
// Once retold is reset, later reads bring the real text.
test('the text that the backend writes later for a new order is taken over then', async () => {
  const due = new Date(clock.now() + 30_000).toISOString();
  const former = { details: 'As before', description_status: 'ready' };
  retold = (name, value) =>
    name ? value : { ...(value as object), ...former, description_regenerates_at: due };
  await order(0, trip.day_itineraries![0].destinations![1].name!);
  await flushPlaceQueue();
  retold = null;
  const textOf = async () => (await shownDay(0, true)).day.details;
  expect(await textOf()).toBe('As before');
  // Forty seconds go past the due time, so the phone has to have fetched the text by itself. It is
  // read with offline set.
  await clock.advance(40_000);
  const { details } = await sentDay(0);
  expect(await textOf()).toBe(details);
});

// The phone sets Café on a row and then removes it, while another phone puts Bar on that row. The
// backend refuses Café, and the removal was meant for Café, so it must be dropped too. If it were
// sent for the row alone, Bar would vanish.
test('what was done to a place that the backend refuses is done to no other', async () => {
  jest.spyOn(dialog, 'notice').mockImplementation();
  const shown = await shownDay(0);
  const [stop] = shown.day.destinations!;
  setNetwork({ connected: false });
  await setStopPlace(shown, stop, { place: CAFE });
  const later = await shownDay(0, true);
  await removeStop(later, stopOf(later, 'Café'));
  const path = `/user_day_itineraries/${shown.day.id}/stops/${stop.trip_day_destination_id}/place`;
  const custom_place = { ...CAFE, name: 'Bar' };
  await backend.call('PUT', path, { client_key: 'another phone', custom_place });
  setNetwork({ connected: true });
  await flushPlaceQueue({ force: true });
  expect([namesOf(await sentDay(0))[0], await placeQueue.get()]).toEqual(['Bar', null]);
});

// Returning undefined makes JSON.parse leave the property out, so the phone can't recognise its
// own place by the client key. The drag and the later Bar must still refer to the right stop once
// Café has a row.
test('a place that was dragged while it waited stays there, also where the backend repeats no keys', async () => {
  retold = (name, value) => (name === 'client_key' ? undefined : value);
  setNetwork({ connected: false });
  const [first, second] = namesOf(trip.day_itineraries![0]) as string[];
  await addOwnPlace(await shownDay(0, true), { place: CAFE, position: 1 });
  await order(0, second, 'Café');
  await addOwnPlace(await shownDay(0, true), { place: { ...CAFE, name: 'Bar' }, position: 2 });
  const expected = namesOf((await shownDay(0, true)).day);
  expect(expected.slice(0, 4)).toEqual([second, 'Café', 'Bar', first]);

  await misbehave({ loseAnswer: true, method: 'POST' });
  setNetwork({ connected: true });
  // The answer to one addition is lost, so a second flush is needed to send what is left. Each
  // place must still be there once.
  await flushPlaceQueue({ force: true });
  await flushPlaceQueue({ force: true });
  retold = null;
  expect(namesOf(await sentDay(0))).toEqual(expected);
});

// Whatever the failure, the order stays in the queue without a notice. Before the next try,
// another phone removes the second stop and adds Café, so the order has to be fitted to a day it
// wasn't made for.
test.each([
  { loseAnswer: true },
  { refuse: true },
  { status: 500 },
  { status: 409 },
  { status: 422 },
])(
  'after a try that ended with %j, an order is sent once more, for the day as it is by then',
  async (failure) => {
    const notice = jest.spyOn(dialog, 'notice').mockClear().mockImplementation();
    const [first, second, third, ...others] = trip.day_itineraries![0].destinations!;
    await misbehave({ ...failure, method: 'PATCH' });
    await order(0, third.name!);
    await flushPlaceQueue();
    const stops = `/user_day_itineraries/${trip.day_itineraries![0].id}/stops`;
    await backend.call('DELETE', `${stops}/${second.trip_day_destination_id}`, {});
    // With a lost answer the backend already has third, first and so on, and position 2 is behind
    // the first stop. Otherwise it still has first, third, and position 1 is behind it. Café
    // therefore follows the same stop in each case.
    const added = { client_key: 'other', custom_place: CAFE, position: failure.loseAnswer ? 2 : 1 };
    await backend.call('POST', stops, added);

    await flushOften(1);
    const expected = [third.name, first.name, 'Café', ...others.map(({ name }) => name)];
    expect(namesOf(await sentDay(0))).toEqual(expected);
    expect(namesOf((await shownDay(0, true)).day)).toEqual(expected);
    expect([await placeQueue.get(), notice.mock.calls]).toEqual([null, []]);
  },
);

// This phone's order has arrived but its answer is lost, and then another phone swaps the two
// stops back. Sending the old order again would undo the newer one, so the phone has to give it up
// quietly and show the day as it was at first.
test('of two phones’ orders the last one to arrive holds; whoever may no longer change the day is told', async () => {
  const notice = jest.spyOn(dialog, 'notice').mockClear().mockImplementation();
  const path = `/user_day_itineraries/${trip.day_itineraries![0].id}/reorder_destinations`;
  const before = namesOf(trip.day_itineraries![0]) as string[];
  await misbehave({ loseAnswer: true, method: 'PATCH' });
  await order(0, before[1]);
  await flushPlaceQueue();
  const rows = (await sentDay(0)).destinations!.map((stop) => stop.trip_day_destination_id!);
  // Called without names, this keeps the order that is shown, which must have the former second
  // stop in front.
  expect((await order(0))[0]).toBe(before[1]);
  const [one, two, ...others] = rows;
  const body = { client_key: 'other', base_trip_day_destination_ids: rows };
  await backend.call('PATCH', path, { ...body, trip_day_destination_ids: [two, one, ...others] });
  // Before the order itself is sent again, the day can't be looked at.
  await misbehave({ status: 429, method: 'GET' });
  // The first flush meets the 429 and can't compare the days. A minute later the second one can,
  // and no notice is due, since nothing was refused.
  await flushPlaceQueue({ force: true });
  await clock.advance(60_000);
  await flushPlaceQueue({ force: true });
  expect(namesOf((await shownDay(0, true)).day)).toEqual(before);
  expect(notice).not.toHaveBeenCalled();

  // A 403 is different: trying again won't help, so the order is dropped, the backend's day is
  // shown again and the traveller is told once.
  await misbehave({ status: 403, method: 'PATCH' });
  await order(0, before[1]);
  await flushPlaceQueue({ force: true });
  expect(namesOf((await shownDay(0, true)).day)).toEqual(before);
  expect(notice).toHaveBeenCalledTimes(1);
});

// The first try fails with 500, so the addition is still waiting when the session ends. Signing
// out has to send it before the token is given up. The check uses a token of its own for the same
// traveller.
test('what waits at a sign-out is still sent with the traveller’s token', async () => {
  await misbehave({ status: 500, method: 'POST' });
  await addOwnPlace(await shownDay(0), { place: CAFE, position: 0 });
  expect(namesOf(await sentDay(0))).not.toContain('Café');
  await session.signOut();
  const { token } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  backend = openPhone(server.origin, token);
  expect(namesOf(await sentDay(0))[0]).toBe('Café');
});

// The hotel stands for rows 7 and 9. Where the day's bed has the same id, the later row 9 is
// meant, as the night comes last; where the bed is another place, it is the first row 7. The bed
// here has no row of its own, so the id has to decide.
test('a hotel that a day also passes is meant as the night’s stay, whether or not the backend names its row', () => {
  const hotel = { id: 3, trip_day_destination_ids: [7, 9] };
  const day = { id: 1, destinations: [hotel], location_for_sleep: { id: 3 } };
  const elsewhere = { ...day, location_for_sleep: { id: 4 } };
  expect(rowOf({ trip: address, day }, hotel)).toBe(9);
  expect(rowOf({ trip: address, day: elsewhere }, hotel)).toBe(7);
});
