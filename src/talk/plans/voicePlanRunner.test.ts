/*
 * Follows planned trips from the request to the page that opens, against a scripted backend and a
 * clock that is moved by hand. Each test starts a runner over a set of plans, asks for a trip and
 * advances the clock, then looks at the stored row and at what was announced as ready. Storage
 * outlives a start, which is how the end of the app is played through.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { getPendingAnonymousTrips } from '@/core/session/adoption';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import { createVoicePlanRunner } from './voicePlanRunner';
import { createVoicePlans, voicePlans } from './voicePlans';

const KEY = 'voice_planned_trips_v1';
const CREATE = 'POST /trips';
const STATUS = 'GET /trips/7/status';
const going = [200, { state: 'planning' }] as const;
const begun = (days: number) =>
  [201, { id: 7, type: 'trip', state: 'created', name: 'Lisbon', no_of_days: days }] as const;
/** Not every backend says of a traveller's copy that it is one. */
const planned = [200, { state: 'planned', user_trip_preference: { id: 9, trip_id: 7 } }] as const;

/** The app as it starts anew, with what is stored. */
function start(plans = createVoicePlans()) {
  const runner = createVoicePlanRunner(plans);
  const seen: string[] = [];
  // A from means that a page which may already be open is replaced by another, so it is noted
  // differently from a first opening.
  runner.onReady(({ path, from }) => seen.push(from ? `${from} becomes ${path}` : `open ${path}`));
  const ask = (historyId = 'a', noOfDays = 3) =>
    runner.start({ historyId, query: 'Lisbon', noOfDays });
  return { plans, runner, seen, ask, row: (id = 'a') => plans.store.state.links[id] };
}

beforeEach(async () => {
  await kv.remove(KEY);
  jest.spyOn(console, 'warn').mockImplementation();
});

test('a short trip opens when it is planned, a long one also while it is written', async () => {
  // The answers are used up in order: the first request gets three days and the second twelve, and
  // each is still going before it is planned.
  scriptBackend({ [CREATE]: [begun(3), begun(12)], [STATUS]: [going, planned, going, planned] });
  const app = start();
  app.ask();
  expect(app.row()).toMatchObject({ phase: 'starting', label: 'Lisbon', isLong: false });
  await clock.advance(0);
  expect(app.row()).toMatchObject({ phase: 'planning', name: 'Lisbon' });
  // Without an account the trip is remembered, so that it can be adopted at a later sign-in.
  expect(await getPendingAnonymousTrips()).toMatchObject([{ tripId: 7 }]);
  expect(app.seen).toEqual([]);
  await clock.advance(5000);
  expect(app.seen).toEqual(['open /user-trip/9']);
  expect(app.row()).toMatchObject({ phase: 'planned', tripId: 7, name: 'Lisbon', owned: true });

  app.ask('b', 12);
  await clock.advance(0);
  await clock.advance(5000);
  // The first entry belongs to the short trip. The long one is announced twice, first as the trip
  // being written and then as the traveller's copy.
  expect(app.seen.slice(1)).toEqual(['open /trip/7', '/trip/7 becomes /user-trip/9']);
});

test('an answer that holds nothing but the state leads to the trip that was asked about', async () => {
  // With no traveller's copy in the answer, the id from creation is all there is to build the path
  // from.
  scriptBackend({ [CREATE]: begun(3), [STATUS]: [200, { state: 'planned' }] });
  const app = start();
  app.ask();
  await clock.advance(0);
  expect(app.seen).toEqual(['open /trip/7']);
});

test('a lost network ends no plan, and neither does the end of the app', async () => {
  scriptBackend({ [CREATE]: begun(3), [STATUS]: 'lost' });
  const first = start();
  first.ask();
  await clock.advance(0);
  // Half a minute of lost answers still counts as planning, unlike the broken answers of the
  // backend further down.
  await clock.advance(30_000);
  expect(first.row().phase).toBe('planning');

  scriptBackend({ [STATUS]: planned });
  const next = start();
  await next.runner.resume();
  await clock.advance(0);
  expect(next.row()).toMatchObject({ phase: 'planned', href: '/user-trip/9' });
  // A trip that was finished after a relaunch is marked as planned but doesn't open by itself.
  expect(next.seen).toEqual([]);
});

test('a plan that the backend breaks at each time has failed, and makes room for another', async () => {
  scriptBackend({ [CREATE]: begun(3), [STATUS]: [500, { error: 'undefined method' }] });
  const app = start();
  app.ask();
  await clock.advance(0);
  // Errors of the backend are borne for a while; within these 20 seconds the runner has given up.
  await clock.advance(20_000);
  expect(app.row()).toMatchObject({ phase: 'failed', errorKind: 'server' });
  expect(app.plans.running()).toBeNull();
});

test('what was cut off before the backend had it has failed, and what is no plan is dropped', async () => {
  // Rows 1 and 2 have no trip to ask about, so they fail. Row 3 is planned but leads nowhere and
  // is dropped, as is the null. Row 4 has an unknown phase, yet its trip and href make it count as
  // planned.
  const rows = {
    1: { phase: 'starting', startedAt: 1 },
    2: { phase: 'planning', startedAt: 2 },
    3: { phase: 'planned', startedAt: 3 },
    4: { phase: 'strange', href: '/trip/4', tripId: 4 },
    5: null,
    here: { phase: 'failed' },
  };
  await kv.set(KEY, JSON.stringify(rows));
  const app = start();
  // Begun before the stored rows are read, so this plan must win over the failed one stored under
  // the same id.
  app.plans.begin('here', { query: 'Rome', isLong: false });
  await app.runner.resume();
  const phases = app.plans.rows().map(({ historyId, phase }) => [historyId, phase]);
  expect(Object.fromEntries(phases)).toEqual({
    1: 'failed',
    2: 'failed',
    4: 'planned',
    here: 'starting',
  });
  expect(app.row('1')).toMatchObject({ errorKind: 'network' });
  expect(app.plans.running()?.historyId).toBe('here');
});

test('who is at a limit without an account can sign in, and others hear what went wrong', async () => {
  const error = 'You have planned 10 trips.';
  // The first request is refused at the limit; the second is created, but its planning fails.
  scriptBackend({
    [CREATE]: [[422, { error, upgrade_required: true }], begun(3)],
    [STATUS]: [200, { state: 'plan_failed', failure_reason: 'no', error_code: 'x' }],
  });
  const app = start();
  app.ask();
  await clock.advance(0);
  expect(app.row()).toMatchObject({ phase: 'failed', error, signInToLift: true });
  app.ask();
  await clock.advance(0);
  // The same row is used again, so the offer to sign in must not linger from the first failure.
  expect(app.row()).toMatchObject({ phase: 'failed', signInToLift: false });
  expect(app.row().error).toMatch(/^Oops/);
  expect(app.seen).toEqual([]);
});

test('nobody is shown a trip of the traveller who has signed out', async () => {
  await session.signIn('a', { id: 1 });
  scriptBackend({
    [CREATE]: begun(3),
    [STATUS]: [going, planned],
    'DELETE /api/mobile/auth/logout': [204],
  });
  // The shared plans are needed here, as they are the ones that signing out empties.
  const app = start(voicePlans);
  app.ask();
  await clock.advance(0);
  await session.signOut();
  expect(app.plans.rows()).toEqual([]);
  // By now the planned answer would have arrived, and it must neither open a page nor bring the
  // row back into storage.
  await clock.advance(5000);
  expect(app.seen).toEqual([]);
  expect(await kv.get(KEY)).toBeNull();
});
