/*
 * Runs the readiness list against a scripted backend and the real trip cache, and compares the
 * published trips, the copies left and the requests made. The first test checks the choice of
 * trips alone; the others go through `refreshReadiness`, where the number and order of requests
 * matter as much as the result.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { offlineDataOwner } from '@/core/session/offlineDataOwner';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import type { TripListItem } from '@/records/trip';
import { dateAfter, localToday } from '@/trips/facts/tripDates';
import { tripCache } from '@/trips/copies/tripCache';

import { getReadiness, refreshReadiness } from './tripReadiness';
import { upcomingTrips } from './upcomingTrips';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const LIST = 'GET /users/1/user_trip_preferences';
const ask = (id: number) => `HEAD /users/1/user_trip_preferences/${id}`;
/**
 * A trip lasts from `startsIn` to two days later, counted from today, so the tests don't depend on
 * the date.
 */
const trip = (id: number, startsIn: number, more: Partial<TripListItem> = {}): TripListItem => ({
  id,
  from_date: dateAfter(localToday(), startsIn),
  to_date: dateAfter(localToday(), startsIn + 2),
  updated_at: '2026-05-02T08:00:00Z',
  ...more,
});
/**
 * The copy belongs to traveller 1 unless `more` names another owner.
 */
const save = (id: number, more = {}) =>
  tripCache.saveTrip({ id, type: 'user_trip', user_id: 1, ...more }, []);
const told = () => getReadiness().trips.map(({ id, offline }) => `${id} ${offline}`);
const savedIds = async () => (await tripCache.getAllCachedTripIds()).map(({ id }) => id).sort();

beforeEach(async () => {
  // Entering as nobody empties the published state, so the next refresh for traveller 1 starts
  // from a fresh entry.
  await refreshReadiness();
  await tripCache.clearAll();
  await offlineDataOwner.set({ id: 1, anonymous: false });
  session.store.setState({ user: { id: 1 } });
});

test('the next trips are those that are under way or begin within two weeks', () => {
  const trips = [
    trip(1, 15),
    trip(2, 14),
    trip(3, 2),
    trip(4, -1),
    trip(5, -3),
    trip(6, -1, { to_date: null }),
    trip(7, 1, { is_watched: true }),
    trip(8, 2, { from_date: null }),
  ];
  // Trip 4 began yesterday, ends tomorrow and counts as 0 days away. Trip 2 is just within the 14
  // days and trip 1, at 15, is not. Trip 5 ended yesterday, and trip 6 began yesterday without an
  // end date.
  expect(
    upcomingTrips(trips, localToday()).map(({ id, daysUntil, active }) => [id, daysUntil, active]),
  ).toEqual([
    [4, 0, true],
    [3, 2, false],
    [2, 14, false],
  ]);
});

test('each copy is told of as it is, also without a network', async () => {
  const isNew = { updated_at: '2026-05-02T08:00:00Z' };
  await save(2, isNew);
  await save(3, { updated_at: '2026-05-01T08:00:00Z' });
  const { names } = scriptBackend({
    [LIST]: [
      [200, { trips: [trip(1, 1), trip(2, 2), trip(3, 3)], pagination: { total_pages: 1 } }],
      'lost',
    ],
  });
  // The second call joins the first, which is still running, so even with `force` there is one
  // request.
  await Promise.all([
    refreshReadiness({ userId: 1 }),
    refreshReadiness({ userId: 1, force: true }),
  ]);
  expect(told()).toEqual(['1 missing', '2 saved', '3 stale']);
  await save(3, isNew);
  await tripCache.removeTrip({ id: 2, type: 'user_trip' });
  // The two changes of the cache start looks that nobody awaits; this gives them time to finish.
  await clock.advance(0);
  expect(told()).toEqual(['1 missing', '2 missing', '3 saved']);
  await refreshReadiness({ userId: 1 });
  // The refresh just before came within ten minutes of the answer and asked nothing.
  expect(names()).toEqual([LIST]);

  // Another traveller sees none of them, and the first one all of them again.
  await refreshReadiness();
  expect(told()).toEqual([]);
  // Entering again forgets when the backend was last asked, so it is asked once more. That request
  // is lost, and the stored list takes its place.
  await refreshReadiness({ userId: 1 });
  expect(told()).toEqual(['1 missing', '2 missing', '3 saved']);
});

test('an older look at the copies never wins over a newer one', async () => {
  scriptBackend({ [LIST]: [200, [trip(1, 1)]], [ask(1)]: [200] });
  await save(1);
  await refreshReadiness({ userId: 1, force: true });
  const info = await tripCache.getTripCacheInfo({ id: 1, type: 'user_trip' });
  // Replaced by the promise's own `done` below, so the test decides when the older look gets its
  // answer.
  let answer = (_: typeof info) => {};
  jest
    .spyOn(tripCache, 'getTripCacheInfo')
    .mockReturnValueOnce(new Promise((done) => (answer = done)));
  // The change drops the remembered answer, so the next look has to ask and gets the promise that
  // is held back.
  await save(1);
  const early = refreshReadiness({ userId: 1 });
  await tripCache.removeTrip({ id: 1, type: 'user_trip' });
  // The late answer still says that the copy is there, though it was removed meanwhile.
  answer(info);
  await early;
  expect(told()).toEqual(['1 missing']);
});

test('a copy goes only when the backend says that the traveler’s own trip is gone', async () => {
  // None of these stands on the listed page, and trip 4 is another traveller's.
  await Promise.all([save(1), save(2), save(3), save(4, { user_id: 9 })]);
  const { names } = scriptBackend({
    [LIST]: [200, { trips: [trip(5, 1)], pagination: { total_pages: 2 } }],
    [ask(1)]: [404],
    [ask(2)]: [200],
    [ask(3)]: [[500], 'lost'],
  });
  await refreshReadiness({ userId: 1, force: true });
  // Four requests: the list and one question each for 1, 2 and 3. Trip 4 is kept without a
  // question, and the 500 for trip 3 proves nothing, so it stays.
  expect([await savedIds(), names().length]).toEqual([[2, 3, 4], 4]);
  await refreshReadiness({ userId: 1, force: true });
  // Trips 2 and 4 are remembered as confirmed; only 3, which got no clear answer, is asked about
  // again.
  expect([await savedIds(), names().slice(4)]).toEqual([
    [2, 3, 4],
    [LIST, ask(3)],
  ]);

  // Somebody else has signed in meanwhile, for whom no trip of the former one exists.
  session.store.setState({ user: { id: 9 } });
  // The 404 for trip 3 must not count: the session's user is no longer the one whose trips are
  // checked.
  scriptBackend({ [LIST]: [200, []], [ask(3)]: [404] });
  await refreshReadiness({ userId: 1, force: true });
  expect(await savedIds()).toEqual([2, 3, 4]);
});
