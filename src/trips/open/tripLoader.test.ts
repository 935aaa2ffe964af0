import type { Trip } from '@/records/trip';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { photosOfDay } from '../facts/dayPhotos';
import { imageCache } from '../copies/imageCache';
import { tripCache } from '../copies/tripCache';

import { saveOfflineModePreference } from '../copies/offlineMode';
import { tripLoader } from './tripLoader';
import type { TripAddress } from '@/records/tripAddress';

jest.spyOn(console, 'warn').mockImplementation(() => {});
jest.spyOn(console, 'log').mockImplementation(() => {});

let id = 100;
let mine: TripAddress;
let path: string;
beforeEach(() => {
  id++;
  mine = { id, type: 'user_trip', userId: 1 };
  path = `GET /users/1/user_trip_preferences/${id}`;
  setNetwork({ connected: true });
  session.store.setState({ user: { id: 1 } });
});

const trip = (name: string, more: Partial<Trip> = {}): Trip => ({
  id,
  name,
  state: 'planned',
  day_itineraries: [{ id: 1, day_index: 1 }],
  ...more,
});
const save = () =>
  tripCache.saveTrip(trip('saved', { type: 'user_trip' }), [{ id: 1, day_index: 1 }]);
const nameIn = ({ store }: ReturnType<typeof tripLoader>) => store.state.trip?.name;

test('the load that began last wins, and a failure takes nothing away', async () => {
  let answerFirst = (_: [number, Trip]) => {};
  const first = new Promise<[number, Trip]>((done) => (answerFirst = done));
  const { names } = scriptBackend({
    [path]: [first, [200, trip('new')], [500, { error: 'no' }], [404, {}]],
  });
  const loader = tripLoader(mine);
  const slow = loader.load();
  await clock.advance(0);
  await loader.load();
  answerFirst([200, trip('old')]);
  await slow;
  expect(nameIn(loader)).toBe('new');

  await loader.load();
  expect(loader.store.state).toMatchObject({ trip: { name: 'new' }, loading: false });
  // The answers don't say whose trip it is, and it stays the traveller's own all the same.
  expect(loader.store.state.trip).toMatchObject({ type: 'user_trip', user_id: 1 });
  expect(names()).toEqual([path, path, path]);
  expect(nameIn(tripLoader(mine))).toBe('new');
  expect(tripLoader({ ...mine, userId: 2 }).store.state.trip).toBeNull();

  // Another phone has deleted it.
  await loader.load();
  expect(loader.store.state).toMatchObject({ trip: null, problem: { status: 404 } });
});

test('a saved trip shows while the backend is asked, and then gives way to the news', async () => {
  await save();
  let answer = (_: [number, Trip]) => {};
  scriptBackend({ [path]: new Promise<[number, Trip]>((done) => (answer = done)) });
  const loader = tripLoader(mine);
  const loaded = loader.load();
  while (!loader.store.state.trip) await clock.advance(0);
  expect(loader.store.state).toMatchObject({ trip: { name: 'saved' }, offline: false });
  answer([200, trip('fresh')]);
  await loaded;
  expect(nameIn(loader)).toBe('fresh');
});

test.each([
  ['the phone is offline', () => setNetwork({ connected: false }), { asked: 0, offline: true }],
  [
    'the traveller wants the copy',
    () => saveOfflineModePreference({ id, type: 'user_trip' }, true),
    { asked: 1, offline: false },
  ],
  ['the answer is lost', () => undefined, { asked: 1, offline: true }],
])('the copy serves when %s', async (_, happen, { asked, offline }) => {
  await save();
  await happen();
  const { names } = scriptBackend({ [path]: 'lost' });
  const loader = tripLoader(mine);
  await loader.load();
  expect(loader.store.state).toMatchObject({
    trip: { name: 'saved', id },
    offline,
    problem: null,
  });
  expect(names()).toHaveLength(asked);
});

test('the wish for the copy holds as long as the phone knows of nothing newer', async () => {
  const [old, newer] = ['2026-05-01T08:00:00Z', '2026-05-02T08:00:00Z'];
  const before = { updated_at: old, price_trackings: [] };
  await tripCache.saveTrip(trip('saved', { type: 'user_trip', ...before }), []);
  await saveOfflineModePreference({ id, type: 'user_trip' }, true);
  const run = { run_id: 1, state: 'running' };
  const calls_for_help = { 'from another phone': true };
  const { names } = scriptBackend({
    [path]: [
      [200, trip('same', { updated_at: old, views_count: 3, calls_for_help })],
      [200, trip('in work', { updated_at: old, post_plan: run })],
      [200, trip('newer', { updated_at: newer })],
      [200, trip('newer', { updated_at: newer })],
    ],
  });
  const shown: (string | null | undefined)[] = [];
  const open = async () => {
    const loader = tripLoader(mine);
    await loader.load();
    shown.push(nameIn(loader));
    loader.stop();
    return loader.store.state.trip;
  };
  // What changes beside the trip is taken over.
  const beside = { views_count: 3, price_trackings: undefined, calls_for_help };
  expect(await open()).toMatchObject({ name: 'saved', ...beside });
  await open();
  await open();
  await tripCache.saveTrip(trip('saved anew', { type: 'user_trip', updated_at: newer }), []);
  await open();
  expect(shown).toEqual(['saved', 'in work', 'newer', 'saved anew']);
  expect(names()).toHaveLength(4);
});

test('a wished copy in another language gives way to the trip in the reader’s', async () => {
  const updated_at = '2026-05-01T08:00:00Z';
  const copy = trip('Lisboa', { type: 'user_trip', updated_at });
  await tripCache.saveTrip(copy, [], { locale: 'es' });
  await saveOfflineModePreference({ id, type: 'user_trip' }, true);
  scriptBackend({ [path]: [200, trip('Lisbon', { updated_at })] });
  const loader = tripLoader(mine);
  await loader.load();
  expect(nameIn(loader)).toBe('Lisbon');
});

test('a wished copy tells its costs in the money that its reader has now', async () => {
  const costs = (currency: string) =>
    trip(currency, { type: 'user_trip', cost_estimate: { status: 'completed', currency } });
  await tripCache.saveTrip(costs('USD'), []);
  await saveOfflineModePreference({ id, type: 'user_trip' }, true);
  scriptBackend({ [path]: [200, costs('KRW')] });
  const loader = tripLoader(mine);
  await loader.load();
  expect(loader.store.state.trip).toMatchObject({
    name: 'USD',
    cost_estimate: { currency: 'KRW' },
  });
});

test('the copy shows its pictures from where they are now', async () => {
  const [here, gone] = ['https://img.example/photo?of=1', 'https://img.example/2.jpg'];
  scriptBackend({ 'GET /photo': [200, 'photo'] });
  await imageCache.cacheImages([here], id);
  const destinations = [here, gone].map((url, i) => ({
    id: i,
    photos_with_attribution: [{ url }],
  }));
  await tripCache.saveTrip(
    trip('saved', { type: 'user_trip' }),
    [{ id: 1, day_index: 1, destinations }],
    { images: new Map([here, gone].map((url) => [url, 'file:///before/the/update.jpg'])) },
  );
  setNetwork({ connected: false });
  const loader = tripLoader(mine);
  await loader.load();
  expect(photosOfDay(loader.store.state.trip!.day_itineraries![0]).map(({ uri }) => uri)).toEqual([
    await imageCache.getCachedPath(here),
    gone,
  ]);
});

test('a shared trip is found by its link without a network', async () => {
  await tripCache.saveTrip(trip('shared', { type: 'public_trip', share_token: 'abc' }), []);
  setNetwork({ connected: false });
  const openLink = async (shareToken: string) => {
    const loader = tripLoader({ id: null, type: 'public_trip', shareToken });
    await loader.load();
    return loader.store.state;
  };
  expect(await openLink('abc')).toMatchObject({ trip: { name: 'shared', id }, offline: true });
  expect(await openLink('xyz')).toMatchObject({ trip: null, problem: { reason: 'notSaved' } });
});

test('without a copy the traveller learns why there is nothing', async () => {
  scriptBackend({ [path]: ['lost', [403, { error: 'Not yours' }]] });
  const loader = tripLoader(mine);
  const reasons = [];
  for (const connected of [false, true, true]) {
    setNetwork({ connected });
    await loader.load();
    reasons.push(loader.store.state.problem);
  }
  expect(reasons).toMatchObject([
    { reason: 'notSaved' },
    { reason: 'noNetwork' },
    { reason: 'refused', status: 403, error: { data: { error: 'Not yours' } } },
  ]);
  expect(loader.store.state.loading).toBe(false);
});

test('a trip that was planned a moment ago is asked for again until it is there', async () => {
  const missing: [number, object] = [404, { error: 'Trip not found' }];
  const status = `GET /trips/${id}/status`;
  const { names } = scriptBackend({
    [status]: [missing, missing, missing, [200, { state: 'planning', name: 'Italy', route: [{}] }]],
  });
  const loader = tripLoader({ id, type: 'trip' });
  const loaded = loader.load();
  for (let i = 0; i < 3; i++) {
    await clock.advance(0);
    expect(loader.store.state).toMatchObject({ loading: true, problem: null });
    await clock.advance(2000);
  }
  await loaded;
  expect(names()).toEqual([status, status, status, status]);
  expect(loader.store.state.trip).toMatchObject({ id, state: 'planning', route: [] });

  loader.showProgress({ total_sections: 3 });
  expect(loader.store.state.trip).toMatchObject({ id, name: 'Italy', total_sections: 3 });
});
