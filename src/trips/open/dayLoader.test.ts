import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { DayItinerary, Trip } from '@/records/trip';
import { saveOfflineModePreference } from '../copies/offlineMode';
import type { TripAddress } from '@/records/tripAddress';
import { tellTripChanged } from './changedTrips';
import { tripCache } from '../copies/tripCache';

import { dayLoader } from './dayLoader';
import { recentTrips, TRIP_MEMORY_MS } from './recentTrips';

jest.spyOn(console, 'warn').mockImplementation(() => {});
jest.spyOn(console, 'log').mockImplementation(() => {});

let id = 500;
let mine: TripAddress;
let tripPath: string;
const dayPath = (day: number) => `GET /user_day_itineraries/${day}`;
beforeEach(() => {
  id++;
  mine = { id, type: 'user_trip', userId: 1 };
  tripPath = `GET /users/1/user_trip_preferences/${id}`;
  setNetwork({ connected: true });
  session.store.setState({ user: { id: 1 } });
});

const day = (dayId: number, name: string, more: Partial<DayItinerary> = {}): DayItinerary => ({
  id: dayId,
  day_index: dayId,
  name,
  destinations: [],
  ...more,
});
const trip = (): Trip => ({
  id,
  type: 'user_trip',
  state: 'planned',
  day_itineraries: [{ id: 1 }, { id: 2 }],
});
const open = (dayId: number) => dayLoader(dayId, mine);
const nameIn = ({ store }: ReturnType<typeof open>) => store.state.day?.name;

test('the load that began last wins, and a failure takes nothing away', async () => {
  let answerFirst = (_: [number, DayItinerary]) => {};
  const first = new Promise<[number, DayItinerary]>((done) => (answerFirst = done));
  scriptBackend({
    [dayPath(1)]: [first, [200, day(1, 'new')], [500, { error: 'Later' }], [404, {}]],
    [tripPath]: [200, trip()],
  });
  const loader = open(1);
  const slow = loader.load();
  await clock.advance(0);
  await loader.load();
  answerFirst([200, day(1, 'old')]);
  await slow;
  expect(nameIn(loader)).toBe('new');

  await loader.load();
  expect(loader.store.state).toMatchObject({
    day: { name: 'new' },
    problem: { reason: 'failed', error: { message: 'Later' } },
  });
  await loader.load();
  expect(loader.store.state).toMatchObject({ day: null, problem: { reason: 'notFound' } });
});

test('stepping on asks for the trip once in a while, and shows a day that was loaded ahead', async () => {
  const { names } = scriptBackend({
    [dayPath(1)]: [200, day(1, 'one')],
    [dayPath(2)]: [200, day(2, 'two')],
    [tripPath]: [200, trip()],
  });
  const first = open(1);
  await first.load();
  await first.loadAhead(day(2, ''));
  expect(names()).toEqual([tripPath, dayPath(1), dayPath(2)]);
  const second = open(2);
  expect(second.store.state).toMatchObject({ day: { name: 'two' }, trip: { id }, loading: false });
  await second.load();
  expect(names().filter((name) => name === tripPath)).toHaveLength(1);

  await clock.advance(TRIP_MEMORY_MS + 1);
  await second.load();
  expect(names().filter((name) => name === tripPath)).toHaveLength(2);
  recentTrips.forget({ id, type: 'user_trip' });
  await second.load();
  expect(names().filter((name) => name === tripPath)).toHaveLength(3);
  // New dates may mean other days.
  tellTripChanged(id);
  await second.load();
  expect(names().filter((name) => name === tripPath)).toHaveLength(4);
});

test.each<[string, () => unknown, number, boolean]>([
  ['the phone is offline', () => setNetwork({ connected: false }), 0, true],
  [
    'the traveller wants the copy',
    () => saveOfflineModePreference({ id, type: 'user_trip' }, true),
    1,
    false,
  ],
  ['the answers are lost', () => undefined, 2, true],
])('the saved day serves when %s', async (_, happen, asked, offline) => {
  await tripCache.saveTrip(trip(), [day(1, 'saved one'), day(2, 'saved two')]);
  await happen();
  const { names } = scriptBackend({ [dayPath(2)]: 'lost', [tripPath]: 'lost' });
  const loader = open(2);
  await loader.load();
  expect(loader.store.state).toMatchObject({
    day: { name: 'saved two' },
    trip: { id },
    offline,
    problem: null,
  });
  expect(names()).toHaveLength(asked);
  // The next day shows at once, too.
  expect(nameIn(open(1))).toBe('saved one');
});

test('a saved day stays on show until the backend has a newer trip, and never makes room for nothing', async () => {
  const at = (hour: number) => ({ updated_at: `2026-05-01T0${hour}:00:00Z` });
  await tripCache.saveTrip({ ...trip(), ...at(8) }, [day(1, 'saved one'), day(2, 'saved two')]);
  await saveOfflineModePreference({ id, type: 'user_trip' }, true);
  const { names } = scriptBackend({
    [tripPath]: [
      [200, { ...trip(), ...at(8) }],
      [200, { ...trip(), ...at(9) }],
    ],
    [dayPath(2)]: [200, day(2, 'with the partner’s stop')],
  });
  const first = open(1);
  await first.load();
  expect([nameIn(first), ...names()]).toEqual(['saved one', tripPath]);

  const next = open(2);
  const shown: unknown[] = [nameIn(next)];
  next.store.subscribe(({ day: now }) => shown.push(now?.name));
  await next.load();
  expect([...new Set(shown)]).toEqual(['saved two', 'with the partner’s stop']);

  setNetwork({ connected: false });
  const later = open(1);
  await later.load();
  expect(nameIn(later)).toBe('saved one');
});

test('after a change made here the backend has the day, whatever the wish for the copy', async () => {
  const saved = { updated_at: '2026-05-01T08:00:00Z' };
  await tripCache.saveTrip({ ...trip(), ...saved }, [day(1, 'saved one')]);
  await saveOfflineModePreference({ id, type: 'user_trip' }, true);
  scriptBackend({ [dayPath(1)]: [200, day(1, 'new')], [tripPath]: [200, trip()] });
  const loader = open(1);
  await loader.load();
  expect(nameIn(loader)).toBe('saved one');
  tellTripChanged(id);
  await loader.load();
  expect(nameIn(loader)).toBe('new');
});

test('no link opens the saved day of another traveller', async () => {
  await tripCache.saveTrip({ ...trip(), user_id: 1 }, [day(1, 'saved one')]);
  setNetwork({ connected: false });
  session.store.setState({ user: { id: 2 } });
  const loader = open(1);
  await loader.load();
  expect(loader.store.state).toMatchObject({
    trip: null,
    day: null,
    problem: { reason: 'notSaved' },
  });
});

test('without a copy the traveller learns why there is nothing', async () => {
  setNetwork({ connected: false });
  const reasonOf = async (loader: ReturnType<typeof open>) => {
    await loader.load();
    return loader.store.state.problem?.reason;
  };
  expect(await reasonOf(open(1))).toBe('notSaved');
  expect(await reasonOf(dayLoader(null, mine))).toBe('notFound');
  expect(await reasonOf(dayLoader(1, { ...mine, userId: null }))).toBe('signedOut');
});

test('a changed day brings its night into the trip', async () => {
  const sections = [{ id: 1, section_number: 1, day_itineraries: [{ id: 1 }, { id: 2 }] }];
  scriptBackend({
    [dayPath(1)]: [200, day(1, 'one', { summary: 'kept' })],
    [tripPath]: [200, { ...trip(), trip_sections: sections }],
  });
  const loader = open(1);
  await loader.load();
  const stay = { name: 'Hotel Sol' };
  loader.patchDay({ id: 1, name: 'changed', stay });
  loader.patchDay({ id: 2, name: 'another' });
  expect(loader.store.state).toMatchObject({
    day: { name: 'changed', summary: 'kept' },
    trip: {
      day_itineraries: [{ id: 1, stay }, { id: 2 }],
      trip_sections: [{ day_itineraries: [{ id: 1, stay }, { id: 2 }] }],
    },
  });
});
