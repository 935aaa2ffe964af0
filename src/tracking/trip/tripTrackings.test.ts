import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import type { TrackingMatch, TripConciergeRun } from '@/records/conciergeRun';
import type { Trip } from '@/records/trip';
import { onTripChanged } from '@/trips/open/changedTrips';

import { createTripTrackings } from './createTripTrackings';
import { matchOutcome } from './matchOutcome';
import { setupPhase, setupSummary } from './setupPhase';

const RUN = 'GET /trip_concierge_runs/5';
const MATCH = '/users/1/user_trip_preferences/7/trip_tracking_reconcile';
const none = [200, { trackings: [] }] as const;
const run = (status: string, more: Partial<TripConciergeRun> = {}) =>
  [200, { run: { id: 5, status, ...more } }] as const;
const ofTrip = (reload = jest.fn(async () => {})) => createTripTrackings(7, 1, reload);

const told: Partial<Trip> = { state: 'planned', price_trackings: [] };
const ended = { id: 5, status: 'completed' };
test.each<[string, Partial<Trip>, TripConciergeRun | null, string | null]>([
  ['nobody says anything of them', { state: 'planned' }, null, null],
  ['the trip is still being planned', { ...told, state: 'created' }, null, 'planning'],
  ['the trip has none', told, null, 'ready'],
  [
    'nobody knows the start',
    { ...told, tracking_setup: { needs_input: true } },
    null,
    'needs_input',
  ],
  [
    'the run has ended since the trip was read',
    { ...told, tracking_setup: { run_id: 5, status: 'searching' } },
    ended,
    'ready',
  ],
  [
    'the start was told elsewhere since the run',
    { ...told, tracking_setup: { run_id: 5, status: 'completed' } },
    { ...ended, needs_input: true },
    'ready',
  ],
])('the phase when %s', (_, trip, latest, phase) => expect(setupPhase(trip, latest)).toBe(phase));

test('a flight that the traveller found makes up for an unknown start', () => {
  const source = { search_criteria: { flight: { destination: 'Rome' }, stays: [{ city: '' }] } };
  expect(setupSummary(source, [])?.missing).toEqual(['origin', 'stays']);
  expect(setupSummary(source, [{ kind: 'flight' }])?.missing).toEqual(['stays']);
  expect(setupSummary({ search_criteria: { pinned_stays: true, stays: [] } }, [])).toBeNull();
});

test('a run is followed through lost answers to its end, ever more seldom, and then its trackings are read', async () => {
  const reload = jest.fn(async () => {});
  const trackings = ofTrip(reload);
  const { names } = scriptBackend({
    [RUN]: [run('searching'), 'lost', run('searching'), run('completed')],
    'GET /price_trackings': none as never,
  });
  trackings.follow(5);
  await clock.advance(0);
  expect(trackings.store.getState().run?.status).toBe('searching');
  // A busy machine answers a little late.
  await clock.advance(4000 + 6000 + 500);
  expect(names()).toHaveLength(3);
  await clock.advance(8000);
  expect(names()).toHaveLength(3);
  await clock.advance(1000);
  await clock.advance(0);
  expect(names()).toEqual([RUN, RUN, RUN, RUN, 'GET /price_trackings']);
  expect(reload).toHaveBeenCalledTimes(1);
  expect(trackings.store.getState().run?.status).toBe('completed');
});

test.each<[string, Partial<Trip>, number[], object | null]>([
  ['the children that it has', { no_of_kids: 1, children_ages: [14] }, [14], null],
  ['a child of no known age', { no_of_kids: 1 }, [5], null],
  ['a child of another age', { no_of_kids: 1 }, [14], { no_of_kids: 1, children_ages: [14] }],
  ['no child any more', { no_of_kids: 1 }, [], { no_of_kids: 0, children_ages: [] }],
])('prices are set up for a trip with %s', async (_, trip, children, saved) => {
  const { calls } = scriptBackend({
    'PATCH /users/1/user_trip_preferences/7': [200, {}],
    'POST /trip_concierge_runs': run('queued') as never,
  });
  const hear = jest.fn();
  onTripChanged(hear);
  const from = { origin: 'Oslo', party: { adults: 2, children } };
  await ofTrip().start({ no_of_adults: 2, ...trip }, from);
  expect(hear.mock.calls).toEqual(saved ? [[7]] : []);
  const changes = calls.filter(({ name }) => name.startsWith('PATCH'));
  expect(changes.map(({ body }) => body)).toEqual(
    saved ? [{ user_trip_preference: { no_of_adults: 2, ...saved } }] : [],
  );
});

test('one who leaves is told nothing, and can come back to the same run', async () => {
  const trackings = ofTrip();
  const { calls } = scriptBackend({ [RUN]: [run('searching'), run('searching')] });
  const leave = trackings.follow(5);
  await clock.advance(0);
  leave();
  await clock.advance(60_000);
  expect(calls).toHaveLength(1);
  trackings.follow(5);
  await clock.advance(0);
  expect(calls).toHaveLength(2);
  trackings.leave();
});

test('a match is followed until it is refused or given up', async () => {
  const trackings = ofTrip();
  const status = () => trackings.store.getState().match?.status;
  scriptBackend({ [`POST ${MATCH}`]: [202, { status: 'queued' }], [`GET ${MATCH}`]: 'lost' });
  const first = trackings.match();
  await clock.advance(119_000);
  expect(status()).toBe('queued');
  await clock.advance(2000);
  await first;
  expect(status()).toBe('timeout');
  scriptBackend({ [`POST ${MATCH}`]: [202, { status: 'queued' }], [`GET ${MATCH}`]: [404, {}] });
  const second = trackings.match();
  await clock.advance(2001);
  await second;
  expect(status()).toBe('failed');
});

const change = (action: string, label?: string, reason?: string) => ({ action, label, reason });
test.each<[string, TrackingMatch, string]>([
  ['nothing to do', { status: 'done' }, 'success nothing'],
  [
    'few that are new, by name',
    { status: 'done', result: { changes: [change('added', 'A'), change('added', ' B ')] } },
    'success done added_named:2(A, B)',
  ],
  [
    'new ones of which one has no name',
    { status: 'done', result: { changes: [change('added', 'A'), change('added')] } },
    'success done added:2',
  ],
  [
    'more failures than are explained',
    {
      status: 'done',
      result: {
        summary: { failed: '3', updated: -1, added: 'many' },
        changes: [change('failed', 'A', 'no_hotels')],
      },
    },
    'warning failed_no_hotels:1 failed:2',
  ],
  ['a failure', { status: 'failed' }, 'error error'],
])('what is said of %s', (_, match, said) => {
  const { tone, parts } = matchOutcome(match)!;
  const words = parts.map(({ key, count, names }) =>
    [key.split('reconcile_')[1], count && `:${count}`, names && `(${names})`]
      .filter(Boolean)
      .join(''),
  );
  expect([tone, ...words].join(' ')).toBe(said);
});
