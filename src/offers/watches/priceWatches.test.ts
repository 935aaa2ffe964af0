import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { turns } from '@/core/session/turns.testkit';
import type { User } from '@/records/user';

import { priceWatches } from './priceWatches';

const LIST = 'GET /price_trackings';
const watch = (id: number, more = {}) => ({ id, kind: 'flight', currency: 'EUR', ...more });
const list = (ids: number[], more = {}) =>
  [200, { trackings: ids.map((id) => watch(id)), used: ids.length, limit: 3, ...more }] as const;

const state = () => priceWatches.store.getState();
const shown = () => [state().trackings.map(({ id }) => id), state().used];
const enter = (id: number) => session.store.setState({ user: { id } as User });

beforeEach(() => {
  enter(0);
  enter(1);
  jest.spyOn(console, 'warn').mockImplementation();
});

test('a new watch comes first, and one that is removed frees its place', async () => {
  const trackings = [watch(1), watch(2, { outdated: true }), watch(3)];
  scriptBackend({
    [LIST]: [200, { trackings, used: 2 }],
    'POST /price_trackings': [
      [200, { tracking: watch(4, { current_price: '120.50' }) }],
      [403, {}],
    ],
    'DELETE /price_trackings/1': [204],
    'DELETE /price_trackings/2': [204],
    'DELETE /price_trackings/3': [500, {}],
    'DELETE /price_trackings/4': [404, {}],
  });
  await priceWatches.load();
  await priceWatches.track({ kind: 'flight' });
  expect(shown()).toEqual([[4, 1, 2, 3], 3]);
  expect(state().trackings[0].current_price).toBe(120.5);
  await expect(priceWatches.track({ kind: 'flight' })).rejects.toMatchObject({ status: 403 });

  const removed = [];
  for (const id of [1, 2, 3, 4]) removed.push(await priceWatches.remove(id));
  expect(removed).toEqual([true, true, false, true]);
  expect(shown()).toEqual([[3], 1]);
});

test('a load that fails leaves what was there', async () => {
  scriptBackend({ [LIST]: [list([1, 2]), 'lost', list([2])] });
  await priceWatches.load();
  const { heardAt } = state();
  await priceWatches.load();
  expect(shown()).toEqual([[1, 2], 2]);
  expect(state()).toMatchObject({ heardAt, loading: false, error: expect.any(Error) });
  await priceWatches.load();
  expect(state()).toMatchObject({ used: 1, error: null });
});

test('without a network the last known ones are shown, to their owner alone', async () => {
  scriptBackend({ [LIST]: [list([1, 2]), 'lost', 'lost'] });
  await priceWatches.load();
  const { heardAt } = state();
  await turns();
  enter(2);
  await priceWatches.load();
  await turns();
  expect(shown()).toEqual([[], null]);
  enter(1);
  await priceWatches.load();
  await turns();
  expect(shown()).toEqual([[1, 2], 2]);
  expect(state()).toMatchObject({ heardAt, loading: false });
});

test('the watches of a deleted trip are gone, also without a network', async () => {
  const trackings = [watch(1, { user_trip_preference_id: 7 }), watch(2)];
  scriptBackend({ [LIST]: [[200, { trackings, used: 2 }], 'lost'] });
  await priceWatches.load();
  await turns();
  enter(2);
  enter(1);
  await priceWatches.forgetTrip(7);
  expect(shown()).toEqual([[2], 1]);
  enter(2);
  enter(1);
  await priceWatches.load();
  expect(shown()).toEqual([[2], 1]);
});

test('an answer from before a change does not bring back what was removed', async () => {
  let answer = (_: ReturnType<typeof list>) => {};
  const late = new Promise<ReturnType<typeof list>>((done) => (answer = done));
  scriptBackend({
    [LIST]: [list([1, 2]), late, list([2])],
    'DELETE /price_trackings/1': [204],
  });
  await priceWatches.load();
  const load = priceWatches.load();
  await priceWatches.remove(1);
  answer(list([1, 2]));
  await load;
  expect(shown()).toEqual([[2], 1]);
});

test('nobody sees the watches of another traveller', async () => {
  let answer = (_: ReturnType<typeof list>) => {};
  const late = new Promise<ReturnType<typeof list>>((done) => (answer = done));
  scriptBackend({ [LIST]: [list([1]), late] });
  await priceWatches.load();
  const load = priceWatches.load();
  enter(2);
  answer(list([1]));
  await load;
  expect(shown()).toEqual([[], null]);
});

test('a trip brings its own watches up to date, and the prices of their days stay', async () => {
  const ofTrip = { user_trip_preference_id: 7, initial_price: 100 };
  const price_series = [{ date: '2027-01-01', price: 100 }];
  const trackings = [watch(1), watch(2, { ...ofTrip, price_series }), watch(3, ofTrip)];
  const changed = watch(2, { ...ofTrip, current_price: 90 });
  const trip_context = { region: 'Portugal' };
  scriptBackend({
    [LIST]: [
      [200, { trackings }],
      [200, { trackings: [changed, watch(4, ofTrip)], trip_context }],
    ],
  });
  await priceWatches.load();
  expect(await priceWatches.loadTrip(7)).toEqual(trip_context);
  expect(shown()[0]).toEqual([4, 1, 2]);
  expect(state().trackings[2]).toMatchObject({ current_price: 90, price_series });
});
