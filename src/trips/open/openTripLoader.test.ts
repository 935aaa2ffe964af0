import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary, Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { saveOfflineModePreference } from '../copies/offlineMode';
import { tripCache } from '../copies/tripCache';
import { dayLoader } from './dayLoader';
import { tripLoader } from './tripLoader';

const mine: TripAddress = { id: 900, type: 'user_trip', userId: 1 };
const tripPath = 'GET /users/1/user_trip_preferences/900';
const day = (id: number, name: string): DayItinerary => ({ id, name, destinations: [] });
const trip: Trip = {
  id: 900,
  name: 'Lisbon',
  state: 'planned',
  day_itineraries: [day(1, 'one'), day(2, 'two')],
};

beforeEach(() => session.store.setState({ user: { id: 1 } }));

test('a change shows at once on the pages of the trip and of its day, and no late answer undoes it', async () => {
  let answer = (_: [number, Trip]) => {};
  const late = new Promise<[number, Trip]>((done) => (answer = done));
  const { names } = scriptBackend({
    [tripPath]: [[200, trip], late],
    'GET /user_day_itineraries/1': [200, day(1, 'one')],
  });
  const page = tripLoader(mine);
  await page.load();
  const dayPage = dayLoader(1, mine);
  expect(dayPage.store.state).toMatchObject({ day: { name: 'one' }, loading: false });
  await dayPage.load();
  // The page of the trip has just asked for it.
  expect(names().filter((name) => name === tripPath)).toHaveLength(1);

  const reloaded = page.load();
  await clock.advance(0);
  dayPage.patchDay({ id: 1, name: 'changed' });
  page.patch({ name: 'Lisboa' });
  const changed = { name: 'Lisboa', day_itineraries: [{ name: 'changed' }, { name: 'two' }] };
  expect(page.store.state.trip).toMatchObject(changed);
  expect(dayPage.store.state).toMatchObject({ trip: changed, day: { name: 'changed' } });
  answer([200, trip]);
  await reloaded;
  expect(page.store.state.trip).toMatchObject(changed);

  // Who opens them again finds them so.
  expect(tripLoader(mine).store.state.trip).toMatchObject(changed);
  expect(dayLoader(1, mine).store.state.day).toMatchObject({ name: 'changed' });
  page.stop();
  dayPage.patch({ name: 'Porto' });
  expect(page.store.state.trip).toMatchObject(changed);
});

test.each([
  ['stays beside an older copy', '2026-05-01T08:00:00Z', 'Lisbon', false],
  ['gives way to a copy as new, which has its pictures', '2026-05-02T08:00:00Z', 'saved', true],
])('when an answer is lost, what is shown %s', async (_, savedAt, name, offline) => {
  const shown = { ...trip, updated_at: '2026-05-02T08:00:00Z' };
  const copy: Trip = { ...trip, type: 'user_trip', name: 'saved', updated_at: savedAt };
  await tripCache.saveTrip(copy, []);
  scriptBackend({ [tripPath]: [[200, shown], 'lost'] });
  const page = tripLoader(mine);
  await page.load();
  await page.load();
  expect(page.store.state).toMatchObject({ trip: { name }, offline, loading: false });
});

test.each([
  ['', false],
  [', though its saved copy is wanted', true],
])('a trip that was deleted on another phone closes%s', async (_, wantsCopy) => {
  const updated_at = '2026-06-01T08:00:00Z';
  await tripCache.saveTrip({ ...trip, type: 'user_trip', updated_at }, []);
  await saveOfflineModePreference({ id: 900, type: 'user_trip' }, wantsCopy);
  scriptBackend({
    [tripPath]: [[200, { ...trip, updated_at }], 'lost', [404, 'Hotel'], [404]],
  });
  const page = tripLoader(mine);
  const names: unknown[] = [];
  for (let looks = 0; looks < 4; looks++) {
    await page.load();
    names.push(page.store.state.trip?.name);
  }
  expect(names).toEqual(['Lisbon', 'Lisbon', 'Lisbon', undefined]);
  expect(page.store.state.problem).toMatchObject({ reason: 'refused', status: 404 });
});
