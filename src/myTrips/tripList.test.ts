import { scriptBackend } from '@/core/client/scriptedBackend';
import { newWaiting } from '@/core/outbox/newWaiting';
import { offlineDataOwner } from '@/core/session/offlineDataOwner';
import { session } from '@/core/session/session';
import { setLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { network, setNetwork } from '@/platform/network/network.node';
import type { Trip, TripListItem } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';
import { placeQueue } from '@/trips/edits/placeQueue';

import { createTripList } from './tripList';

jest.spyOn(console, 'warn').mockImplementation(() => {});

type Reply = [status: number, body: unknown];

let me = 0;
let list: ReturnType<typeof createTripList>;
let path: string;
beforeEach(() => {
  me++;
  session.store.setState({ user: { id: me }, token: 'token' });
  setNetwork({ connected: true });
  list = createTripList(me);
  path = `GET /users/${me}/user_trip_preferences`;
});
afterEach(() => {
  list.stop();
  return tripCache.clearAll();
});

const page = (...ids: number[]): Reply => [
  200,
  { trips: ids.map((id): TripListItem => ({ id, updated_at: '2025-03-01T00:00:00Z' })) },
];
const save = (id: number, more: Partial<Trip> = {}) =>
  tripCache.saveTrip({ id, type: 'user_trip', user_id: me, ...more }, [{ id: 1, day_index: 1 }]);
const shown = () => list.store.state.trips.map(({ id }) => id);
function later() {
  let answer = (_: Reply) => {};
  const promise = new Promise<Reply>((done) => (answer = done));
  return { promise, answer: (reply: Reply) => answer(reply) };
}

test('reads page after page until one is empty, and later the first and those that are seen', async () => {
  const { calls } = scriptBackend({
    [path]: [
      page(1, 2),
      page(3, 4),
      page(5),
      page(),
      // A new trip has moved the others on, and 4 was deleted.
      page(9, 1),
      page(2, 3),
      page(5),
    ],
  });
  const asked = () => calls.splice(0).map(({ url }) => Number(url.searchParams.get('page')));
  await list.load();
  for (let i = 0; i < 3; i++) await list.loadMore();
  expect([shown(), asked(), list.store.state.more]).toEqual([[1, 2, 3, 4, 5], [1, 2, 3, 4], false]);

  await list.load();
  await clock.advance(0);
  expect([shown(), asked()]).toEqual([[9, 1, 2, 3, 4, 5], [1]]);
  list.see([1, 2]);
  list.see([2, 3]);
  while (calls.length < 1 || shown().length > 6) await clock.advance(0);
  await clock.advance(0);
  list.see([4, 5]);
  while (shown().includes(4)) await clock.advance(0);
  expect([shown(), asked()]).toEqual([
    [9, 1, 2, 3, 5],
    [2, 3],
  ]);
});

test('a list that never fills the screen asks with every change, and has all in the end', async () => {
  scriptBackend({ [path]: [page(1), page(2), page(3), page()] });
  let drawn = list.store.state.trips;
  list.store.subscribe(({ trips }) => {
    if (trips === drawn) return;
    drawn = trips;
    void list.loadMore();
  });
  await list.load();
  for (let turns = 0; list.store.state.more && turns < 20; turns++) await clock.advance(0);
  expect(shown()).toEqual([1, 2, 3]);
});

test('a page that is refused is asked for once, until the list is loaded anew', async () => {
  const { calls } = scriptBackend({ [path]: [page(1), [500, {}], page(1), page(2)] });
  await list.load();
  for (let i = 0; i < 3; i++) await list.loadMore();
  expect(calls).toHaveLength(2);
  await list.retry();
  await list.loadMore();
  expect(shown()).toEqual([1, 2]);
});

test.each([
  ['of another account', () => session.store.setState({ user: { id: 999 } })],
  ['in another language', () => setLocale('fr')],
  ['after a newer one', () => void list.load()],
])('drops an answer %s', async (_, change) => {
  const slow = later();
  scriptBackend({ [path]: [slow.promise, page(2)] });
  const load = list.load();
  await clock.advance(0);
  change();
  await clock.advance(0);
  const before = shown();
  slow.answer(page(1));
  await load;
  expect(shown()).toEqual(before);
  setLocale('en');
});

test('a slow backend lets the saved trips be read meanwhile', async () => {
  await save(7, { name: 'Saved', no_of_adults: 0 });
  await save(8, { user_id: 999 });
  await save(9, { type: 'trip' });
  const slow = later();
  scriptBackend({ [path]: slow.promise });
  const load = list.load();
  await clock.advance(900);
  expect(list.store.state).toMatchObject({ loading: true, trips: [] });
  await clock.advance(200);
  expect(shown()).toEqual([7]);
  expect(list.store.state).toMatchObject({ loading: false, loadingMore: true, offline: null });
  expect(list.store.state.trips[0]).toMatchObject({ name: 'Saved', no_of_adults: 1 });

  slow.answer(page(7, 1));
  await load;
  expect(shown()).toEqual([7, 1]);
  expect(list.store.state).toMatchObject({ loadingMore: false, offline: null });
});

test('a network that is only slow is not called dead while the list is on its way', async () => {
  const slow = later();
  const { calls } = scriptBackend({ [path]: [slow.promise, later().promise] });
  const unfollow = list.followNetwork();
  const load = list.load();
  await clock.advance(0);
  network.learn(false);
  await clock.advance(4000);
  expect(list.store.state).toMatchObject({ loading: true, failure: null });
  slow.answer(page(1));
  await load;
  expect([shown(), calls.length]).toEqual([[1], 1]);

  void list.load();
  await clock.advance(0);
  network.learn(false);
  await clock.advance(6000);
  expect(list.store.state).toMatchObject({ trips: [{ id: 1 }], offline: 'offline' });
  unfollow();
  network.learn(true);
});

test('saved trips that are shown stay when the phone is too busy to read them again', async () => {
  await save(7);
  scriptBackend({ [path]: later().promise });
  void list.load();
  await clock.advance(1100);
  expect(shown()).toEqual([7]);
  const reading = jest
    .spyOn(tripCache, 'getAllCachedTripIds')
    .mockReturnValue(later().promise as never);
  setNetwork({ connected: false });
  const load = list.load();
  await clock.advance(11_000);
  await load;
  reading.mockRestore();
  expect(shown()).toEqual([7]);
  expect(list.store.state).toMatchObject({ offline: 'offline', failure: null });
});

test('what a guest has saved stays in the list of the account', async () => {
  await save(7, { user_id: 999 });
  await offlineDataOwner.set({ id: me, anonymous: false });
  scriptBackend({ [path]: 'lost' });
  await list.load();
  expect(shown()).toContain(7);
  await offlineDataOwner.remove();
});

test('without a network what was seen stays, and a new start finds the saved trips and names the others', async () => {
  scriptBackend({ [path]: [page(1, 2), 'lost'] });
  await list.load();
  await list.load();
  expect(shown()).toEqual([1, 2]);
  expect(list.store.state).toMatchObject({ offline: 'offline', failure: null });

  setNetwork({ connected: false });
  list = createTripList(me);
  await list.load();
  expect(list.store.state).toMatchObject({
    failure: 'No internet connection and no cached trips available',
    loading: false,
    trips: [],
  });
  expect(list.store.state.away).toMatchObject([{ id: 1 }, { id: 2 }]);
  await save(2);
  await list.load();
  expect(shown()).toEqual([2]);
  expect(list.store.state).toMatchObject({ failure: null, offline: 'offline', away: [{ id: 1 }] });
});

test('who has saved nothing but a trip that others share isn’t told that nothing is saved', async () => {
  setNetwork({ connected: false });
  await save(9, { type: 'public_trip' });
  await list.load();
  expect(list.store.state.failure).toMatch(/^Network connection failed/);
});

test('an error of the backend is told, and takes nothing away', async () => {
  scriptBackend({ [path]: [page(1), [500, {}], [200, { message: 'no list' }]] });
  await list.load();
  await list.load();
  expect(list.store.state.failure).toMatch(/^Velmora isn’t working/);
  await list.load();
  expect(shown()).toEqual([1]);
  // An answer that makes no sense is no lost connection.
  expect(list.store.state.offline).toBeNull();
});

test('tells which trips are on the phone, and which copies are out of date or lack a part', async () => {
  await save(1, { updated_at: '2025-03-01T00:00:00Z' });
  await tripCache.noteLacks({ id: 1, type: 'user_trip' }, ['map']);
  await save(2, { updated_at: '2025-02-01T00:00:00Z' });
  await save(3, { updated_at: '2025-04-01T00:00:00Z' });
  const day = { tripId: 3, tripType: 'user_trip', dayIndex: 1 } as const;
  const request = { kind: 'remove', dayId: 1, tripDayDestinationId: 2 } as const;
  await placeQueue.set([{ ...newWaiting('key'), ...day, request }]);
  scriptBackend({ [path]: page(1, 2, 3, 4) });
  await list.load();
  const states = list.store.state.trips.map((trip) => [
    trip.offline_available,
    trip.offline_stale,
    trip.offline_incomplete,
  ]);
  expect(states).toEqual([
    [true, true, true],
    [true, true, false],
    [true, false, false],
    [false, false, false],
  ]);
});

test('a change outlives an answer that was asked for before it', async () => {
  const slow = later();
  const fresh: Reply = [200, [{ id: 1, name: 'new' }]];
  scriptBackend({ [path]: [[200, [{ id: 1, name: 'old' }]], slow.promise, fresh] });
  await list.load();
  const load = list.load();
  await clock.advance(0);
  list.change((trips) => trips.map((trip) => ({ ...trip, name: 'new' })));
  slow.answer([200, [{ id: 1, name: 'old' }]]);
  await load;
  await clock.advance(0);
  expect(list.store.state.trips).toMatchObject([{ name: 'new' }]);
});
