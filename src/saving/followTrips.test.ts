import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { Trip } from '@/records/trip';
import type { User } from '@/records/user';
import { isOfflineMode } from '@/trips/copies/offlineMode';
import { tripCache } from '@/trips/copies/tripCache';
import { tripNews } from '@/trips/open/tripNews';

import { getJournalEntries } from './download/downloadJournal';
import { getAllTripDownloads } from './download/tripDownloads';
import { followTrips } from './followTrips';
import { keepChange } from './keepChange';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const ref = { id: 7, type: 'user_trip' } as const;
const path = 'GET /users/1/user_trip_preferences/7';
const day = { id: 1, day_index: 1, destinations: [] };
const trip = (date: number, more: Partial<Trip> = {}): Trip => ({
  ...ref,
  user_id: 1,
  state: 'planned',
  updated_at: `2026-05-0${date}T08:00:00Z`,
  day_itineraries: [day],
  ...more,
});
const savedAt = async () => (await tripCache.getTripData(ref))?.updated_at;

/** Until the copy is updated, or long enough to see that it isn't. */
async function wait(ms = 3000): Promise<void> {
  await clock.advance(ms);
  for (let i = 0; i < 200; i++) await clock.advance(0);
}

test('a copy follows its trip on Wi-Fi once the plan is settled, and nobody is told', async () => {
  session.store.setState({ user: { id: 1 } as User });
  await tripCache.saveTrip(trip(1), [day]);
  const inWork = trip(2, { post_plan: { run_id: 1, state: 'running' } });
  const { names } = scriptBackend({
    [path]: [[200, inWork], [200, trip(3)], [200, trip(3)], 'lost', 'lost', 'lost', 'lost'],
    'GET /user_day_itineraries/1': [200, day],
  });
  followTrips();
  await wait();
  tripNews.hear(ref, inWork);
  setNetwork({ wifi: false });
  followTrips();
  await wait();
  expect(names()).toEqual([]);

  setNetwork({ wifi: true });
  followTrips();
  await wait();
  expect([names(), await savedAt()]).toEqual([[path], trip(1).updated_at]);
  await wait(20_000);
  expect(await savedAt()).toBe(trip(3).updated_at);
  // The traveller has not asked for it.
  expect([await isOfflineMode(ref), getAllTripDownloads(), getJournalEntries()]).toEqual([
    false,
    [],
    [],
  ]);
});

test('a change is in the copy before its pictures and maps are', async () => {
  session.store.setState({ user: { id: 1 } as User });
  await tripCache.saveTrip(trip(1), [day]);
  const changed = { ...day, destinations: [{ id: 5, name: 'Museum' }] };
  const now = trip(2, { name: 'Lisboa', day_itineraries: [changed] });
  scriptBackend({ [path]: [200, now] });
  await keepChange(7);
  const copy = await tripCache.getTrip(ref);
  expect(copy?.trip).toMatchObject({ name: 'Lisboa', updated_at: trip(1).updated_at });
  expect(copy?.dayItineraries.get(1)).toMatchObject(changed);
});
