import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { turns } from '@/core/session/turns.testkit';

import { priceTrackings } from './priceTrackings';

const LIST = 'GET /price_trackings';
const tracking = (id: number, more = {}) => ({ id, kind: 'flight', currency: 'EUR', ...more });
const list = (ids: number[], more = {}) =>
  [200, { trackings: ids.map((id) => tracking(id)), used: ids.length, limit: 3, ...more }] as const;

const state = () => priceTrackings.store.getState();
const shown = () => [state().trackings.map(({ id }) => id), state().used];
const enter = (id: number) => session.store.setState({ user: { id } });

beforeEach(() => {
  enter(0);
  enter(1);
  jest.spyOn(console, 'warn').mockImplementation();
});

test('a new tracking comes first, and one that is removed frees its place', async () => {
  const trackings = [tracking(1), tracking(2, { outdated: true }), tracking(3)];
  scriptBackend({
    [LIST]: [200, { trackings, used: 2 }],
    'POST /price_trackings': [
      [200, { tracking: tracking(4, { current_price: '120.50' }) }],
      [403, {}],
    ],
    'DELETE /price_trackings/1': [204],
    'DELETE /price_trackings/2': [204],
    'DELETE /price_trackings/3': [500, {}],
    'DELETE /price_trackings/4': [404, {}],
  });
  await priceTrackings.load();
  await priceTrackings.track({ kind: 'flight' });
  expect(shown()).toEqual([[4, 1, 2, 3], 3]);
  expect(state().trackings[0].current_price).toBe(120.5);
  await expect(priceTrackings.track({ kind: 'flight' })).rejects.toMatchObject({ status: 403 });

  const removed = [];
  for (const id of [1, 2, 3, 4]) removed.push(await priceTrackings.remove(id));
  expect(removed).toEqual([true, true, false, true]);
  expect(shown()).toEqual([[3], 1]);
});

test('a load that fails leaves what was there', async () => {
  scriptBackend({ [LIST]: [list([1, 2]), 'lost', list([2])] });
  await priceTrackings.load();
  const { heardAt } = state();
  await priceTrackings.load();
  expect(shown()).toEqual([[1, 2], 2]);
  expect(state()).toMatchObject({ heardAt, loading: false, error: expect.any(Error) });
  await priceTrackings.load();
  expect(state()).toMatchObject({ used: 1, error: null });
});

test('who has no account tracks nothing, and reads of no refusal', async () => {
  session.store.setState({ user: null });
  scriptBackend({ [LIST]: [401, { error: 'Sign in first' }] });
  await priceTrackings.load();
  expect(state()).toMatchObject({ trackings: [], heardAt: expect.any(Number), error: null });
});

test('without a network the last known ones are shown, to their owner alone', async () => {
  scriptBackend({ [LIST]: [list([1, 2]), 'lost', 'lost'] });
  await priceTrackings.load();
  const { heardAt } = state();
  await turns();
  enter(2);
  await priceTrackings.load();
  await turns();
  expect(shown()).toEqual([[], null]);
  enter(1);
  await priceTrackings.load();
  await turns();
  expect(shown()).toEqual([[1, 2], 2]);
  expect(state()).toMatchObject({ heardAt, loading: false });
});

test('the trackings of a deleted trip are gone, also without a network', async () => {
  const trackings = [tracking(1, { user_trip_preference_id: 7 }), tracking(2)];
  scriptBackend({ [LIST]: [[200, { trackings, used: 2 }], 'lost'] });
  await priceTrackings.load();
  await turns();
  enter(2);
  enter(1);
  await priceTrackings.forgetTrip(7);
  expect(shown()).toEqual([[2], 1]);
  enter(2);
  enter(1);
  await priceTrackings.load();
  expect(shown()).toEqual([[2], 1]);
});

test('an answer from before a change does not bring back what was removed', async () => {
  let answer = (_: ReturnType<typeof list>) => {};
  const late = new Promise<ReturnType<typeof list>>((done) => (answer = done));
  scriptBackend({
    [LIST]: [list([1, 2]), late, list([2])],
    'DELETE /price_trackings/1': [204],
  });
  await priceTrackings.load();
  const load = priceTrackings.load();
  await priceTrackings.remove(1);
  answer(list([1, 2]));
  await load;
  expect(shown()).toEqual([[2], 1]);
});

test('nobody sees the trackings of another traveller', async () => {
  let answer = (_: ReturnType<typeof list>) => {};
  const late = new Promise<ReturnType<typeof list>>((done) => (answer = done));
  scriptBackend({ [LIST]: [list([1]), late] });
  await priceTrackings.load();
  const load = priceTrackings.load();
  enter(2);
  answer(list([1]));
  await load;
  expect(shown()).toEqual([[], null]);
});

test('a trip brings its own trackings up to date, and the prices of their days stay', async () => {
  const ofTrip = { user_trip_preference_id: 7, initial_price: 100 };
  const price_series = [{ date: '2027-01-01', price: 100 }];
  const trackings = [tracking(1), tracking(2, { ...ofTrip, price_series }), tracking(3, ofTrip)];
  const changed = tracking(2, { ...ofTrip, current_price: 90 });
  const trip_context = { region: 'Portugal' };
  scriptBackend({
    [LIST]: [
      [200, { trackings }],
      [200, { trackings: [changed, tracking(4, ofTrip)], trip_context }],
    ],
  });
  await priceTrackings.load();
  expect(await priceTrackings.loadTrip(7)).toEqual(trip_context);
  expect(shown()[0]).toEqual([4, 1, 2]);
  expect(state().trackings[2]).toMatchObject({ current_price: 90, price_series });
});
