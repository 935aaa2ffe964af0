/*
 * Plays downloads, stored choices and guest sign-ins through the real modules, with a scripted
 * backend and a mocked dialog. What the traveller would be told is read from the titles given to
 * `dialog.notice`. The copies and the recorded notices are cleared before each test, but the
 * module state stays, so the tests take trips with different ids.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { kv } from '@/platform/storage/kv';
import { setNetwork } from '@/platform/network/network.node';
import { isOfflineMode } from '@/trips/copies/offlineMode';
import { getJournalEntry } from './download/downloadJournal';
import { startTripDownload } from './download/tripDownloads';
import { tripCache } from '@/trips/copies/tripCache';

import { reportDownload } from './reportDownload';
import { savedCopy } from './savedCopy';
import { unfinishedWords } from './sheets/unfinishedWords';
import { ensureAccount } from '@/account/signIn/useEnsureAccount';

jest.mock('@/core/ui/dialog', () => ({ dialog: { notice: jest.fn() } }));
jest.spyOn(console, 'warn').mockImplementation(() => {});
const notice = jest.mocked(dialog.notice);
/**
 * Read anew at each call, so the titles are those since the last `mockClear`, oldest first.
 */
const titles = () => notice.mock.calls.map(([title]) => title);

const day = { id: 1, day_index: 1, destinations: [] };
const plain = { id: 42, type: 'trip' } as const;
const trip = { ...plain, name: 'Lisbon', day_itineraries: [day] };
/**
 * Each answer is a status with its body. The day needs an answer of its own, since the download
 * asks for it besides the trip.
 */
const answers = {
  'GET /trips/42': [200, trip] as const,
  'GET /day_itineraries/1': [200, day] as const,
};

beforeEach(async () => {
  notice.mockClear();
  await tripCache.clearAll();
  setNetwork({ connected: true });
});

test('one of two screens tells what became of a download, and the copy is followed', async () => {
  // Watching begins before the download, and `look` below brings the store up to date before its
  // state is compared.
  const copy = savedCopy(plain);
  const stop = copy.watch();
  scriptBackend(answers);
  await startTripDownload(plain);
  // Also when no screen is left to tell of it.
  expect(await isOfflineMode(plain)).toBe(true);
  // Two screens report the same download at once; the single title shows that the second found
  // nothing left to tell.
  await Promise.all([reportDownload(plain), reportDownload(plain)]);
  expect(titles()).toEqual(['Saved on this phone']);
  await copy.look();
  expect(copy.store.state).toMatchObject({ isOfflineMode: true, copy: { cached: true } });

  // Now the update is refused while a copy exists, so the notice speaks of the copy and the copy
  // must still be there.
  scriptBackend({ 'GET /trips/42': [403, { error: 'Not yours' }] });
  await startTripDownload(plain);
  await reportDownload(plain);
  expect(titles()[1]).toBe('The copy wasn’t updated');
  expect(await tripCache.isTripCached(plain)).toBe(true);
  stop();
});

test('a first save that breaks off speaks of no copy from before', async () => {
  const first = { id: 44, type: 'trip' } as const;
  scriptBackend({ ...answers, 'GET /trips/44': [200, { ...trip, ...first }] });
  // It ends after the trip itself was written.
  jest.spyOn(tripCache, 'saveTrip').mockImplementationOnce(async (...saved) => {
    // The mock holds for one call and is used up by now, so this inner call reaches the real
    // `saveTrip` and the trip is written before the error.
    await tripCache.saveTrip(...saved);
    throw new Error('The connection was lost');
  });
  await startTripDownload(first);
  expect(await tripCache.isTripCached(first)).toBe(true);
  await reportDownload(first);
  expect(titles()).toEqual(['The trip isn’t saved yet']);
  // The sheet must use the same words as the notice, although a part of the trip is in the cache
  // already.
  expect(unfinishedWords(getJournalEntry('trip:44')!).title).toBe('The trip isn’t saved yet');
});

test('a choice that cannot be stored is not announced', async () => {
  const other = { id: 43, type: 'trip' } as const;
  await savedCopy(other).setOfflineMode(true);
  // Only the next write fails. The stored choice was true before it, and it must still be true
  // after the rejected change to false.
  const full = jest.spyOn(kv, 'set').mockRejectedValueOnce(new Error('disk is full'));
  await expect(savedCopy(other).setOfflineMode(false)).rejects.toThrow('disk is full');
  full.mockRestore();
  expect(await isOfflineMode(other)).toBe(true);
});

test('two actions at once make one guest account, and one notice when that fails', async () => {
  const signIn = jest.spyOn(session, 'signInAsGuest').mockRejectedValue(new Error('no network'));
  expect(await Promise.all([ensureAccount(), ensureAccount()])).toEqual([false, false]);
  // Both calls share one sign-in and its failure: one call and one title, not two.
  expect([signIn.mock.calls.length, titles()]).toEqual([1, ['Couldn’t get started']]);
  // A failure isn't remembered: the next call tries again and succeeds.
  signIn.mockResolvedValue();
  expect(await ensureAccount()).toBe(true);
});
