/*
 * Runs the list of trips in planning against scripted answers, with the clock moved by hand. The
 * tests share one module-level store, so each ends with an empty list for the next.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import { tripsInPlanning } from './tripsInPlanning';

const going = [200, { state: 'planning', name: 'Italy' }] as const;
const done = [200, { state: 'planned' }] as const;
const shown = () => tripsInPlanning.store.state.trips.map(({ id }) => id);

test('a trip is shown while it is written, and leaves when a list has taken it over', async () => {
  // Each list is answered in turn. For trip 1 the lost answer and the 503 must not end the
  // following.
  scriptBackend({
    'GET /trips/1/status': [going, 'lost', [503], going, done],
    'GET /trips/2/status': [going, [200, { state: 'plan_failed' }]],
    'GET /trips/3/status': [[404]],
  });
  let listed = () => {};
  // The host's promise stays open until `listed` is called, which holds trip 1 in the list after
  // it is planned.
  const stop = tripsInPlanning.onPlanned(() => new Promise<void>((done) => (listed = done)));
  for (const id of [1, 2, 3, 1]) tripsInPlanning.follow({ id, name: null });
  // New trips go to the front, and the second follow of trip 1 changes nothing.
  expect(shown()).toEqual([3, 2, 1]);
  await clock.advance(11_000);
  expect(shown()).toEqual([1]);
  expect(tripsInPlanning.store.state.trips).toEqual([{ id: 1, name: 'Italy' }]);
  await clock.advance(15_000);
  expect(shown()).toEqual([1]);
  listed();
  await clock.advance(0);
  expect(shown()).toEqual([]);
  stop();
});

test('a trip that the backend breaks at each time is not asked about for ever', async () => {
  const { names } = scriptBackend({ 'GET /trips/4/status': [500, {}] });
  tripsInPlanning.follow({ id: 4, name: null });
  // Sixty steps of five seconds leave ample room for the limit of 12 breakdowns in a row, after
  // which the trip is removed and the asking stops.
  for (let seconds = 0; seconds < 300; seconds += 5) await clock.advance(5000);
  expect(shown()).toEqual([]);
  expect(names().length).toBeLessThan(20);
});

test('what was written when the app was closed is found again, and only by who asked for it', async () => {
  const kept = (id: number, userId: number | null) => ({ id, name: `Trip ${id}`, userId });
  // Nobody is signed in, so trip 7 of user 99 is neither asked about nor removed from storage.
  const stored = [kept(8, null), kept(7, 99), kept(6, null), kept(5, null)];
  await kv.set('trips_in_planning_v1', JSON.stringify(stored));
  scriptBackend({
    'GET /trips/8/status': ['lost', done],
    'GET /trips/6/status': [done],
    'GET /trips/5/status': [going, done],
  });
  const load = jest.fn(async () => undefined);
  const stop = tripsInPlanning.onPlanned(load);
  await Promise.all([tripsInPlanning.resume(), tripsInPlanning.resume()]);
  await clock.advance(0);
  // Trip 6 is already planned and gone. Trip 8 stays because a lost answer counts as still
  // planning.
  expect(shown().sort()).toEqual([5, 8]);
  expect(load).toHaveBeenCalled();
  const left = JSON.parse((await kv.get('trips_in_planning_v1')) ?? '');
  expect(left.map(({ id }: { id: number }) => id)).toEqual([8, 7, 5]);
  await clock.advance(5000);
  expect(shown()).toEqual([]);
  stop();
});
