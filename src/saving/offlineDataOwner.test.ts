/*
 * Checks whom the saved copy of a trip belongs to as accounts come and go on one phone. Each test
 * starts signed out with a freshly saved copy, signs users in and out, and then asks whether the
 * copy is there and whose it is. Some tests make clearing fail or let a download outlast the
 * sign-out.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { createSession, session } from '@/core/session/session';
import type { User } from '@/records/user';
import { copiesOf } from '@/trips/copies/copiesOf';
import { tripCache } from '@/trips/copies/tripCache';

import { downloadManager } from './download/downloadManager';
import { getAllTripDownloads, startTripDownload } from './download/tripDownloads';
import { unsavedResult } from './download/unsavedResult';
import { startSaving } from './start';

const guest = { id: 1, anonymous: true };
const ada = { id: 2 };
const ben = { id: 3, anonymous: false };
const trip = { id: 42, type: 'user_trip' } as const;
/**
 * Asks by user id, so a test can check the copies of someone who isn't signed in at the moment.
 */
const isOf = async (userId: number) => (await copiesOf(userId))({ id: 42 });
const hasTrip = () => tripCache.isTripCached(trip);
const enter = (user: User) => session.signIn(`token of ${user.id}`, user);

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  scriptBackend({ 'DELETE /api/mobile/auth/sign_out': [200, {}] });
  startSaving();
});
beforeEach(async () => {
  // Signing out comes first, since it clears copies and would take the new one along. The copy is
  // then saved with nobody signed in, and the first to enter takes it over.
  await session.signOut();
  await tripCache.saveTrip(trip, []);
});

test('downloads go with the guest into the account, and stay while a guest borrows the phone', async () => {
  await enter(guest);
  await enter(ada);
  await enter(guest);
  // The guest is signed in again at this point, yet the copy still counts as the account's.
  expect([await isOf(1), await isOf(2)]).toEqual([false, true]);
  expect(await hasTrip()).toBe(true);
});

test('another account never finds them, nor does anybody after a sign-out', async () => {
  await enter(ada);
  await enter(ben);
  expect([await hasTrip(), await isOf(3)]).toEqual([false, true]);
  // Entering as the second account removed the first copy, so another is needed to show that
  // signing out clears as well.
  await tripCache.saveTrip(trip, []);
  await session.signOut();
  expect(await hasTrip()).toBe(false);
});

test('what could not be cleared is cleared before the next account takes over', async () => {
  await enter(ada);
  // Fails on each call, so both the sign-out and the entry after it find the copy impossible to
  // clear.
  const clearing = jest.spyOn(downloadManager, 'clearAll').mockRejectedValue(new Error('busy'));
  await session.signOut();
  await enter(ben);
  // The copy is still there and still counts for account 2, not for account 3.
  expect([await hasTrip(), await isOf(2), await isOf(3)]).toEqual([false, true, false]);
  // The earlier calls are forgotten, so the count of 1 below belongs to the next entry alone. The
  // mock merely resolves and deletes nothing, which is why a copy is left for account 3 to own.
  clearing.mockClear().mockResolvedValue();
  await enter(ben);
  expect([clearing.mock.calls.length, await isOf(3)]).toEqual([1, true]);
  clearing.mockRestore();
});

test('whoever signs in again stays, also where clearing keeps failing', async () => {
  await enter(ada);
  const clearing = jest.spyOn(downloadManager, 'clearAll').mockRejectedValue(new Error('busy'));
  await session.signOut();
  await enter(ada);
  // A second session stands for the next start of the app and has to find the user by itself.
  const nextStart = createSession();
  await nextStart.start();
  expect(nextStart.store.getState().user).toEqual(ada);
  clearing.mockRestore();
});

test('a download that runs at sign-out does not save its trip after it', async () => {
  await enter(ada);
  let begin = () => {};
  const begun = new Promise<void>((resolve) => (begin = resolve));
  // Stands in for a download that notices the abort but still writes its copy afterwards.
  jest.spyOn(downloadManager, 'downloadTrip').mockImplementation(async (_, options) => {
    begin();
    await new Promise((resolve) => options?.signal?.addEventListener('abort', resolve));
    await tripCache.saveTrip(trip, []);
    return unsavedResult(0, { success: true });
  });
  // Not awaited, because it can only end after the sign-out aborts it. Waiting for `begun` makes
  // sure that it is under way by then.
  void startTripDownload(trip);
  await begun;
  await session.signOut();
  expect([await hasTrip(), getAllTripDownloads()]).toEqual([false, []]);
});
