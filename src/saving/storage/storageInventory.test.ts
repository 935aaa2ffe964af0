import { modelManager } from '@/assistant/modelManager';
import { assistants } from '@/assistant/modelState';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { offlineDataOwner } from '@/core/session/offlineDataOwner';
import { session } from '@/core/session/session';
import type { ModelState } from '@/models/model.types';
import { voiceModelManager } from '@/speaking/voiceModelManager';
import { files } from '@/platform/files/files';
import type { MapPackRecord } from '@/maps/packs/mapPackRecord';
import { packIndex } from '@/maps/packs/packIndex';
import { streetFileDisk } from '@/maps/streets/streetFileDisk';
import { roadGraphSupported } from '@/maps/streets/streetFileTrip';
import type { Trip } from '@/records/trip';
import { imageCache } from '@/trips/copies/imageCache';
import { listedTrips } from '@/trips/copies/listedTrips';
import { isOfflineMode, saveOfflineModePreference } from '@/trips/copies/offlineMode';
import { tripCache } from '@/trips/copies/tripCache';

import { downloadManager } from '../download/downloadManager';
import { savedMaps, savedStreets } from '../download/savedTripParts';
import { resetDownloadRegistry, startTripDownload } from '../download/tripDownloads';
import { offerTripParts } from '../download/tripParts';
import { CANCELLED, unsavedResult } from '../download/unsavedResult';
import type { StorageItem } from './storage.types';
import {
  deleteAllMessage,
  deleteConfirmCopy,
  storageItemDetail,
  storageItemTitle,
} from './storageCopy';
import {
  deleteAllDownloads,
  deleteStorageItem,
  loadStorageInventory,
  loadStorageTotalBytes,
} from './storageInventory';

jest.spyOn(console, 'warn').mockImplementation();
jest
  .spyOn(downloadManager, 'downloadTrip')
  .mockImplementation(
    (_trip, { signal } = {}) =>
      new Promise((resolve) =>
        signal?.addEventListener('abort', () => resolve(unsavedResult(1, CANCELLED))),
      ),
  );

const own = (id: number) => ({ id, type: 'user_trip' }) as const;
const keep = (trip: Partial<Trip> & { id: number }) =>
  tripCache.saveTrip({ type: 'user_trip', ...trip }, []);
const addMap = (tripId: number, size: number) =>
  packIndex.put({ tripId, size, status: 'complete', packIds: [] } as unknown as MapPackRecord);
const addStreets = (id: number, text: string) =>
  streetFileDisk.save(`user_trip:${id}`, text, { id: 1, savedAt: 1 }, () => true);

const listed = async () => (await loadStorageInventory()).sections.flatMap(({ items }) => items);
const ids = async () => (await listed()).map(({ id, busy }) => (busy ? `${id} busy` : id));
const rowOf = async (id: string) => (await listed()).find((item) => item.id === id)!;

const both = (state: ModelState) => ({ dessa: state, nuvi: state });

beforeEach(async () => {
  offerTripParts({
    mapPacks: savedMaps,
    streets: { ...savedStreets, supports: ({ type }) => roadGraphSupported(type) },
  });
  await resetDownloadRegistry();
  await downloadManager.clearAll();
  assistants.store.setState({ models: both({ status: 'missing', progress: 0 }) });
});

test('all that a trip has brought is one row, and leaves with it', async () => {
  expect(await loadStorageInventory()).toMatchObject({ sections: [], totalBytes: 0 });
  await keep({ id: 1, name: 'Lisbon', no_of_days: 3 });
  await keep({
    id: 1,
    type: 'trip',
    region: 'Portugal',
    from_date: '2031-07-01',
    to_date: '2031-07-03',
  });
  await Promise.all([addMap(1, 5000), addMap(9, 700)]);
  await addStreets(1, 'streets');
  await addStreets(9, 'more streets');
  await saveOfflineModePreference(own(1), true);

  const items = (await listed()) as Extract<StorageItem, { kind: 'trip' }>[];
  expect(items.map((item) => [storageItemTitle(item), storageItemDetail(item)])).toEqual([
    ['Portugal', 'Jul 1, 2031 - Jul 3, 2031'],
    ['Lisbon', '3 days'],
    ['Files of a trip that isn’t saved anymore', ''],
  ]);
  const copies = await Promise.all(
    [{ id: 1, type: 'trip' as const }, own(1)].map(tripCache.getTripSize),
  );
  expect(items.map(({ bytes }) => bytes)).toEqual([copies[0] + 5000, copies[1] + 7, 712]);
  expect(await loadStorageTotalBytes()).toBe(copies[0] + copies[1] + 5719);

  await deleteStorageItem(items[2]);
  await deleteStorageItem(items[1]);
  // The map serves the other copy.
  expect((await listed()).map(({ id, bytes }) => [id, bytes])).toEqual([
    ['trip:trip:1', copies[0] + 5000],
  ]);
  expect(await isOfflineMode(own(1))).toBe(false);
});

test('a row says what its removal frees: a picture that another trip shows stays', async () => {
  scriptBackend({ 'GET /own.jpg': [200, 'own'], 'GET /both.jpg': [200, 'of both'] });
  const [alone, both] = ['https://img.example/own.jpg', 'https://img.example/both.jpg'];
  const images = await imageCache.cacheImages([alone, both], 1);
  await tripCache.saveTrip(own(1), [], { images });
  images.delete(alone);
  await tripCache.saveTrip(own(2), [], { images });
  const [row, before] = [await rowOf('trip:user_trip:1'), await loadStorageTotalBytes()];
  await deleteStorageItem(row);
  expect(before - (await loadStorageTotalBytes())).toBe(row.frees);
});

test('every copy leads to its trip, also to one that is found by its link alone', async () => {
  await keep({ id: 1 });
  await keep({ id: 2, type: 'public_trip', share_token: 'a/b' });
  const paths = (await listed()).map((item) => item.kind === 'trip' && item.path);
  expect(paths.sort()).toEqual(['/public-trip/a%2Fb', '/user-trip/1']);
});

test('a guest on the phone of an account neither finds its trips nor deletes them', async () => {
  await keep({ id: 1, user_id: 5 });
  await keep({ id: 2, user_id: 6 });
  await addMap(1, 5000);
  await offlineDataOwner.set({ id: 5, anonymous: false, guest: 6 });
  session.store.setState({ user: { id: 6, anonymous: true } });
  expect(await ids()).toEqual(['trip:user_trip:2']);
  expect(await loadStorageTotalBytes()).toBe(await tripCache.getTripSize(own(2)));
  await deleteAllDownloads(await loadStorageInventory());
  session.store.setState({ user: { id: 5 } });
  expect(await ids()).toEqual(['trip:user_trip:1']);
  session.store.setState({ user: null });
  await offlineDataOwner.remove();
});

test('a trip is called as in My Trips, in whatever language it was saved', async () => {
  await keep({ id: 4, name: '4 days in Lisbon' });
  session.store.setState({ user: { id: 5 } });
  await listedTrips.keep(5, [{ id: 4, name: '4 أيام في لشبونة' }]);
  expect(storageItemTitle(await rowOf('trip:user_trip:4'))).toBe('4 أيام في لشبونة');
  session.store.setState({ user: null });
  expect(storageItemTitle(await rowOf('trip:user_trip:4'))).toBe('4 days in Lisbon');
});

test('what has begun to download since it was listed stays', async () => {
  await keep({ id: 1 });
  await keep({ id: 2 });
  await addMap(9, 700);
  await addMap(10, 800);
  const before = await loadStorageInventory();
  const leftover = await rowOf('trip:leftover:10');
  void startTripDownload(own(2));
  void startTripDownload(own(9));
  await keep({ id: 10 });
  await deleteStorageItem(leftover);
  await deleteAllDownloads(before);
  expect((await ids()).sort()).toEqual(['trip:user_trip:10', 'trip:user_trip:2 busy']);
  expect(await packIndex.get(9)).toMatchObject({ size: 700 });
  expect(await packIndex.get(10)).toMatchObject({ size: 800 });
});

test('one that cannot be deleted does not keep the others, and the traveler hears of it', async () => {
  await keep({ id: 1 });
  assistants.store.setState({ models: both({ status: 'ready', progress: 1 }) });
  const fails = jest.spyOn(modelManager, 'deleteModel').mockRejectedValueOnce(new Error('locked'));
  const inventory = await loadStorageInventory();
  expect(deleteAllMessage(inventory)).toMatch(
    /\n• Trips · .+ MB\n• Assistant · .+ MB\n\nThe alarms of/,
  );
  expect(deleteConfirmCopy(await rowOf('assistant:dessa'))).toEqual({
    title: 'Delete Dessa?',
    message: expect.stringMatching(/^Frees .+ MB. Nuvi stays and takes over from Dessa.$/),
  });
  await expect(deleteAllDownloads(inventory)).rejects.toThrow('assistant:dessa');
  expect(await ids()).toEqual(['assistant:dessa']);
  fails.mockRestore();
});

test('what has arrived of a cancelled download can be seen and deleted', async () => {
  await voiceModelManager.initialize();
  const half: ModelState = { status: 'missing', progress: 0.5 };
  voiceModelManager.store.setState({ models: { 'v1.0': half, 'v1.1': half } });
  const arrived = `${files.documents}tts_voices/model.onnx.download`;
  await files.makeDirectory(`${files.documents}tts_voices`);
  await files.write(arrived, 'half of a voice');
  expect(await loadStorageTotalBytes()).toBe(15);
  expect(storageItemDetail(await rowOf('voices'))).toBe('Stopped at 50%');
  await deleteAllDownloads(await loadStorageInventory());
  expect((await files.info(arrived)).exists).toBe(false);
  expect(await ids()).toEqual([]);
});
