/*
 * Fills the phone with the data of two trips, removes one of them and checks that the other is
 * untouched. One clearing step is made to fail, to show that the failure is logged and does not
 * end the removal.
 */
import { kv } from '@/platform/storage/kv';
import { saveOfflineModePreference } from '@/trips/copies/offlineMode';
import { pendingNotes } from '@/modify/notes/pendingNotesStore';

import { removeDeletedTripData } from './removeDeletedTripData';
import { startModify } from '@/modify/start';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';
import { startTrips } from '@/trips/start';
import { tripCache } from '@/trips/copies/tripCache';

const mine = (id: number) => ({ id, type: 'user_trip' }) as const;

test('nothing of a deleted trip stays on the phone, whatever one room fails at', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  // A rejected step must be caught on its own; if it escaped the loop, the belongings of the trip
  // would not be removed after it.
  clearWithTrip('alarms', () => Promise.reject(new Error('busy')));
  startTrips();
  startModify();
  for (const id of [501, 502]) {
    await tripCache.saveTrip(mine(id), [{ id, day_index: 1 }]);
    await saveOfflineModePreference(mine(id), true);
    await pendingNotes.change(id, () => ({ trip: { message: 'slower', timestamp: 1 }, days: {} }));
  }
  const left = async (id: number) => [
    !!(await tripCache.getTrip(mine(id))),
    (await kv.keys()).filter((key) => key.includes(String(id))).length,
  ];
  // Keys are counted by the id inside them, which works because neither 501 nor 502 contains the
  // other.
  expect(await left(501)).toEqual([true, 2]);
  await removeDeletedTripData(mine(501));
  expect(await left(501)).toEqual([false, 0]);
  expect(await left(502)).toEqual([true, 2]);
  expect(warn.mock.calls[0][0]).toContain('alarms');
});
