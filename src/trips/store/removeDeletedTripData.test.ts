/*
 * Fills the stores for two trips, removes one and compares the stored keys before and after.
 */
import { kv } from '@/platform/kv';
import { saveOfflineMode } from '@/trips/overview/offlineMode';
import { pendingNotes } from '@/trips/plan/pendingNotes/pendingNotesStore';

import { clearWithTrip, removeDeletedTripData } from './removeDeletedTripData';
import { startTripStore } from './start';
import { tripCache } from './tripCache';

test('nothing of a deleted trip stays on the phone, whatever one room fails at', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  // Steps run in the order they were registered, so this failing one comes before those of
  // `startTripStore` and shows that they still run.
  clearWithTrip('alarms', () => Promise.reject(new Error('busy')));
  startTripStore();
  for (const id of [5, 6]) {
    await tripCache.saveTrip({ id, type: 'user_trip' }, [{ id, day_index: 1 }]);
    await saveOfflineMode({ tripId: id, tripType: 'user_trip', enabled: true });
    await pendingNotes.change(id, (notes) => ({ ...notes, trip: { note: 'slower', tags: [] } }));
  }
  const before = await kv.keys();
  await removeDeletedTripData({ tripId: 5, tripType: 'user_trip' });
  const after = await kv.keys();
  // `\b5\b` finds a 5 that stands alone; `_5` is needed because an underscore counts as a word
  // character and makes no boundary. Trip 6 shows that nothing else was removed.
  expect(before.filter((key) => /\b5\b|_5/.test(key)).length).toBeGreaterThan(2);
  expect(after.filter((key) => /\b5\b|_5/.test(key))).toEqual([]);
  expect(after.filter((key) => /\b6\b|_6/.test(key)).length).toBeGreaterThan(2);
  expect(warn.mock.calls[0][0]).toContain('alarms');
});
