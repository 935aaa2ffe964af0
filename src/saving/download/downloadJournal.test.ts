/*
 * Plays a restart of the app: entries are put on disk first, then the journal is changed before it
 * has been read. The later load has to merge both sides, and the write that follows must not lose
 * what was on disk.
 */
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import {
  clearDownloadJournal,
  getJournalEntries,
  loadDownloadJournal,
  pruneJournalToTrips,
  recordDownloadStarted,
  removeJournalEntry,
} from './downloadJournal';

const KEY = 'trip_download_journal_v1';
const entry = (tripId: number, age: number, more = {}) => ({
  key: `user_trip:${tripId}`,
  tripId,
  tripType: 'user_trip',
  status: 'running',
  progress: 40,
  startedAt: clock.now() - age,
  updatedAt: clock.now() - age,
  ...more,
});
const storedKeys = async () => Object.keys(JSON.parse((await kv.get(KEY)) ?? '{}'));

test('the downloads of an earlier run survive what is recorded before they are read', async () => {
  const day = 86_400_000;
  // Trip 2 is past the seven days, trip 3 is removed before the load and trip 5 has a status the
  // journal doesn't know, so 1 and 4 are left.
  const before = [
    entry(1, day),
    entry(2, 8 * day),
    entry(3, day),
    entry(4, 2 * day),
    entry(5, day, { status: 'complete' }),
  ];
  await kv.set(KEY, JSON.stringify(Object.fromEntries(before.map((e) => [e.key, e]))));

  recordDownloadStarted({ key: 'user_trip:1', tripId: 1, tripType: 'user_trip' });
  removeJournalEntry('user_trip:3');
  await loadDownloadJournal();
  await clock.advance(0);
  expect(getJournalEntries().map(({ tripId }) => tripId)).toEqual([1, 4]);
  expect(getJournalEntries()).toBe(getJournalEntries());
  expect(await storedKeys()).toEqual(['user_trip:1', 'user_trip:4']);

  // Trip 4 began two days ago and goes. Trip 1 is not in the set either, but was started again
  // just now.
  expect(pruneJournalToTrips(new Set([9]), clock.now() - day)).toBe(1);
  expect(getJournalEntries().map(({ tripId }) => tripId)).toEqual([1]);
  await clearDownloadJournal();
  expect([getJournalEntries(), await kv.get(KEY)]).toEqual([[], null]);
});
