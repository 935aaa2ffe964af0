import { downloadManager } from './download/downloadManager';
import { getAllTripDownloads, startTripDownload } from './download/tripDownloads';
import { unsavedResult } from './download/unsavedResult';
import { claimOfflineData, releaseOfflineData } from './offlineDataOwner';
import { copiesOf } from '@/trips/copies/copiesOwner';
import { tripCache } from '@/trips/copies/tripCache';

const guest = { id: 1, anonymous: true };
const ada = { id: 2 };
const ben = { id: 3, anonymous: false };
const trip = { id: 42, type: 'user_trip' } as const;
const isOf = async (userId: number) => (await copiesOf(userId))({ id: 42 });
const hasTrip = () => tripCache.isTripCached(trip);

beforeEach(async () => {
  await releaseOfflineData();
  await tripCache.saveTrip(trip, []);
});

test('downloads go with the guest into the account, and stay while a guest borrows the phone', async () => {
  await claimOfflineData(guest);
  await claimOfflineData(ada);
  await claimOfflineData(guest);
  expect([await isOf(1), await isOf(2)]).toEqual([false, true]);
  expect(await hasTrip()).toBe(true);
});

test('another account never finds them, nor does anybody after a sign-out', async () => {
  await claimOfflineData(ada);
  await claimOfflineData(ben);
  expect([await hasTrip(), await isOf(3)]).toEqual([false, true]);
  await tripCache.saveTrip(trip, []);
  await releaseOfflineData();
  expect(await hasTrip()).toBe(false);
});

test('what could not be cleared is cleared before the next account takes over', async () => {
  await claimOfflineData(ada);
  const clearing = jest.spyOn(downloadManager, 'clearAll').mockRejectedValue(new Error('busy'));
  await expect(releaseOfflineData()).rejects.toThrow();
  await expect(claimOfflineData(ben)).rejects.toThrow();
  clearing.mockRestore();
  expect(await isOf(2)).toBe(true);
  await claimOfflineData(ben);
  expect(await hasTrip()).toBe(false);
});

test('a download that runs at sign-out does not save its trip after it', async () => {
  await claimOfflineData(ada);
  let begin = () => {};
  const begun = new Promise<void>((resolve) => (begin = resolve));
  jest.spyOn(downloadManager, 'downloadTrip').mockImplementation(async (_, options) => {
    begin();
    await new Promise((resolve) => options?.signal?.addEventListener('abort', resolve));
    await tripCache.saveTrip(trip, []);
    return unsavedResult(0, { success: true });
  });
  void startTripDownload(trip);
  await begun;
  await releaseOfflineData();
  expect([await hasTrip(), getAllTripDownloads()]).toEqual([false, []]);
});
