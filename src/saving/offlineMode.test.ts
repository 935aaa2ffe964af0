import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { kv } from '@/platform/kv';
import { setNetwork } from '@/platform/network.node';
import { isOfflineMode } from '@/trips/copies/offlineMode';
import { startTripDownload } from './download/tripDownloads';
import { tripCache } from '@/trips/copies/tripCache';

import { offlineApi } from './offlineApi';
import { reportDownload } from './reportDownload';
import { savedCopy } from './savedCopy';
import { ensureAccount } from '@/account/signIn/useEnsureAccount';

jest.mock('@/core/ui/dialog', () => ({ dialog: { notice: jest.fn() } }));
jest.spyOn(console, 'warn').mockImplementation(() => {});
const notice = jest.mocked(dialog.notice);
const titles = () => notice.mock.calls.map(([title]) => title);

const day = { id: 1, day_index: 1, destinations: [] };
const trip = { id: 42, type: 'trip', name: 'Lisbon', day_itineraries: [day] };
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
  const copy = savedCopy(42, 'trip');
  const stop = copy.watch();
  scriptBackend(answers);
  await startTripDownload(42, 'trip');
  await Promise.all([reportDownload(42, 'trip'), reportDownload(42, 'trip')]);
  expect(titles()).toEqual(['Saved on this phone']);
  expect(await isOfflineMode(42, 'trip')).toBe(true);
  await copy.look();
  expect(copy.store.state).toMatchObject({ isOfflineMode: true, copy: { cached: true } });

  scriptBackend({ 'GET /trips/42': [403, { error: 'Not yours' }] });
  await startTripDownload(42, 'trip');
  await reportDownload(42, 'trip');
  expect(titles()[1]).toBe('The copy wasn’t updated');
  expect(await tripCache.isTripCached(42, 'trip')).toBe(true);
  stop();
});

test('a choice that cannot be stored is not announced', async () => {
  await savedCopy(43, 'trip').setOfflineMode(true);
  const full = jest.spyOn(kv, 'set').mockRejectedValueOnce(new Error('disk is full'));
  await expect(savedCopy(43, 'trip').setOfflineMode(false)).rejects.toThrow('disk is full');
  full.mockRestore();
  expect(await isOfflineMode(43, 'trip')).toBe(true);
});

test('two actions at once make one guest account, and one notice when that fails', async () => {
  const signIn = jest.spyOn(session, 'signInAsGuest').mockRejectedValue(new Error('no network'));
  expect(await Promise.all([ensureAccount(), ensureAccount()])).toEqual([false, false]);
  expect([signIn.mock.calls.length, titles()]).toEqual([1, ["Couldn't get started"]]);
  signIn.mockResolvedValue();
  expect(await ensureAccount()).toBe(true);
});

test('a trip is read from the backend, and from its copy when that fails', async () => {
  await tripCache.saveTrip({ ...trip, name: 'Copy' }, [day]);
  const { names } = scriptBackend({ 'GET /trips/42': [[200, trip], 'lost'] });
  const name = async (more = {}) => (await offlineApi.getTrip(42, more))?.name;
  expect([await name(), await name(), await name({ forceOffline: true })]).toEqual([
    'Lisbon',
    'Copy',
    'Copy',
  ]);
  expect(names()).toHaveLength(2);
  setNetwork({ connected: false });
  expect(await offlineApi.getDayItinerary(1, { tripId: 42, dayIndex: 1 })).toMatchObject(day);
  expect(await offlineApi.getDayItinerary(1, { tripId: 42 })).toBeNull();
});
