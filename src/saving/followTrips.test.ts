/*
 * Runs the saving functions against a scripted backend, a network that can be set and a clock
 * moved by hand, and checks what the saved copy holds and what was asked for. Each test begins
 * with a signed-in user on Wi-Fi and one saved copy whose single day leads to Castle. The helper
 * copy() reads that copy as one short string, and wait() carries timers and promise chains on
 * until a result, or its absence, can be seen.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { Trip } from '@/records/trip';
import { isOfflineMode } from '@/trips/copies/offlineMode';
import { tripCache } from '@/trips/copies/tripCache';
import { settledDays } from '@/trips/edits/editNews';
import { tripNews } from '@/trips/open/tripNews';

import { getJournalEntries } from './download/downloadJournal';
import { getAllTripDownloads } from './download/tripDownloads';
import { followTrips } from './followTrips';
import { keepPlan } from './keepPlan';
import { keepShown } from './keepShown';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const ref = { id: 7, type: 'user_trip' } as const;
const own = { ...ref, userId: 1 };
const path = 'GET /users/1/user_trip_preferences/7';
/**
 * The template puts one zero before the number, so only 1 to 9 give a valid time.
 */
const time = (date: number) => `2026-05-0${date}T08:00:00Z`;
const day = (date: number, ...names: string[]) => ({
  id: 1,
  day_index: 1,
  updated_at: time(date),
  destinations: names.map((name, i) => ({ id: i, name })),
});
const trip = (date: number, more: Partial<Trip> = {}): Trip => ({
  ...ref,
  user_id: 1,
  state: 'planned',
  updated_at: time(date),
  day_itineraries: [day(1, 'Castle')],
  ...more,
});
/** How old the copy is, and where its first day leads. */
async function copy(): Promise<string> {
  const saved = await tripCache.getTrip(ref);
  const names = saved?.dayItineraries.get(1)?.destinations?.map(({ name }) => name);
  // The outer join flattens the names too, so the first copy reads '01,Castle'. The number comes
  // from the trip and not from its day: '01,Museum' is a new plan in a copy that still counts as
  // old.
  return [saved?.trip.updated_at?.slice(8, 10), names].join();
}

/** Until the copy is updated, or long enough to see that it isn't. */
async function wait(ms = 3000): Promise<void> {
  await clock.advance(ms);
  // What a timer starts awaits many promises in a row; these steps let that chain run on without
  // moving the time.
  for (let i = 0; i < 200; i++) await clock.advance(0);
}

afterAll(async () => {
  // Without a user followAll has no trips to go through, so a timer that is left over ends without
  // a request.
  session.store.setState({ user: null });
  await wait();
});
beforeEach(async () => {
  setNetwork({ wifi: true });
  session.store.setState({ user: { id: 1 } });
  await tripCache.clearAll();
  await tripCache.saveTrip(trip(1), [day(1, 'Castle')]);
});

test('the days of a copy follow on mobile data, all else on Wi-Fi, and nobody is told', async () => {
  const inWork = trip(2, { post_plan: { run_id: 1, state: 'running' } });
  const now = trip(3, { day_itineraries: [day(3, 'Museum')] });
  const { names } = scriptBackend({
    [path]: [[200, inWork], [200, now], [200, now], 'lost'],
    'GET /user_day_itineraries/1': [200, day(3, 'Museum')],
  });
  followTrips();
  await wait();
  // Nothing has been heard of the trip yet, so follow returns before it asks.
  expect(names()).toEqual([]);

  setNetwork({ wifi: false });
  tripNews.hear(ref, inWork);
  followTrips();
  await wait();
  expect([names(), await copy()]).toEqual([[path], '01,Castle']);
  // The trip was in work, so off Wi-Fi the next look comes after COSTLY_WORK_MS, 60 000 ms.
  await wait(60_000);
  expect(await copy()).toBe('01,Museum');
  await wait(60_000);
  // The copy has the newest plan by now and the rest waits for Wi-Fi, so another minute brings no
  // third request.
  expect(names()).toEqual([path, path]);

  setNetwork({ wifi: true });
  followTrips();
  await wait();
  expect(await copy()).toBe('03,Museum');
  // The traveller has not asked for it.
  expect([await isOfflineMode(ref), getAllTripDownloads(), getJournalEntries()]).toEqual([
    false,
    [],
    [],
  ]);
});

test('a change is in the copy before its pictures and maps are', async () => {
  const now = trip(4, { name: 'Lisboa', day_itineraries: [day(4, 'Museum')] });
  scriptBackend({ [path]: [200, now] });
  await keepPlan(own);
  expect([await copy(), (await tripCache.getTripData(ref))?.name]).toEqual(['01,Museum', 'Lisboa']);
});

test('a day is in the copy once it was seen, and the others are asked for', async () => {
  const seen = { address: own, trip: trip(1), day: day(5, 'Museum') };
  const { names } = scriptBackend({ [path]: ['lost', [200, trip(6, { no_of_days: 1 })]] });
  await keepShown(seen).catch(() => undefined);
  expect(await copy()).toBe('01,Museum');
  // This day is older than the saved one, 4 against 5, so it is no news and asks for nothing.
  await keepShown({ ...seen, day: day(4, 'Castle') });
  expect([names(), await copy()]).toEqual([[path], '01,Museum']);
  // The answer still lists the day as of 1 with Castle. That must not replace Park as of 6, while
  // no_of_days is taken from it.
  await keepShown({ ...seen, day: day(6, 'Park') });
  expect([(await tripCache.getTripData(ref))?.no_of_days, await copy()]).toEqual([1, '01,Park']);
});

test('an answer undoes no change that has arrived meanwhile, and reaches nobody else', async () => {
  let answer = (_: readonly [number, Trip]) => {};
  const late = () => new Promise<readonly [number, Trip]>((done) => (answer = done));
  const leadingTo = (date: number, name: string) =>
    trip(date, { day_itineraries: [day(date, name)] });
  const { names } = scriptBackend({ [path]: [late(), [200, leadingTo(7, 'Café')]] });
  const kept = keepPlan(own);
  // Lets keepPlan get as far as its request, so that the change below arrives while the answer is
  // still open.
  await wait(0);
  // The backend has taken a new name, which comes without a day.
  const settle = () => [day(1, 'Café')];
  await tripCache.updateDays(ref, settle);
  // This marks the running keepPlan as outdated, and it asks a second time: hence two requests,
  // and Café instead of 'Own place'.
  settledDays.tell({ trip: ref, settle });
  answer([200, leadingTo(6, 'Own place')]);
  await kept;
  expect([names(), await copy()]).toEqual([[path, path], '01,Café']);

  scriptBackend({ [path]: late() });
  const left = keepPlan(own);
  await wait(0);
  // keepPlan checks the user once the answer is there and returns before takePlan, so Museum is
  // not written.
  session.store.setState({ user: { id: 2 } });
  answer([200, leadingTo(8, 'Museum')]);
  await left;
  expect(await copy()).toBe('01,Café');
});
