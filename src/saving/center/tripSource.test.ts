/*
 * Drives the download center through session, journal and readiness, with scripted answers for the
 * backend. The tests share that state and have to run in this order: the second one expects trip 7
 * as the first has left it.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import type { User } from '@/records/user';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { recordDownloadFailed, recordDownloadStarted } from '../download/downloadJournal';
import { dismissTripCheck, tripCheckId } from '../ready/readinessNotices';
import { refreshReadiness } from '../ready/tripReadiness';
import { getDownloadCenterSnapshot, initDownloadCenter, resumeItem } from './downloadCenter';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const guest = { id: 1, anonymous: true } as User;
const ada = { id: 2, anonymous: false } as User;
const trips = () => getDownloadCenterSnapshot().items.filter(({ kind }) => kind === 'trip');

async function enter(user: User): Promise<void> {
  await session.signIn('token', user);
  // The source works out whose trips are whose after the user has changed, and `signIn` does not
  // wait for it; this lets it finish before the list is read.
  await clock.advance(0);
}

/**
 * Writes the two journal entries of a failed download, so that none has to run.
 */
function fail(tripId: number, userId: number, errorKind: 'network' | 'storage'): void {
  const key = `user_trip:${tripId}`;
  recordDownloadStarted({ key, tripId, tripType: 'user_trip', userId });
  recordDownloadFailed(key, { errorKind, bytesNeeded: 9, bytesFree: 1 });
}

test('what a guest has begun goes on as the account’s, and no later guest sees it', async () => {
  await enter(guest);
  await initDownloadCenter();
  fail(7, guest.id, 'network');
  await enter(ada);
  expect(trips()).toMatchObject([{ tripId: 7, status: 'stopped', errorKind: 'network' }]);
  // The path names user 2 although guest 1 began the download: resuming takes the present user.
  // The 403 becomes 'auth', which is not transient, so stopped turns into failed.
  const { names } = scriptBackend({ 'GET /users/2/user_trip_preferences/7': [403] });
  await resumeItem(trips()[0]);
  expect(names()).toEqual(['GET /users/2/user_trip_preferences/7']);
  expect(trips()).toMatchObject([{ status: 'failed', errorKind: 'auth' }]);

  // The entry is only hidden from this guest, and is back with the account.
  await enter({ ...guest, id: 3 });
  expect(trips()).toEqual([]);
  await enter(ada);
  expect(trips()).toHaveLength(1);
});

test('a trip that need not be saved stays away, until its download asks for attention', async () => {
  const day = dateAfter(localToday(), 3);
  const soon = { id: 8, name: 'Rome', from_date: day, to_date: day, no_of_days: 1 };
  scriptBackend({ 'GET /users/2/user_trip_preferences': [200, [soon]] });
  await refreshReadiness({ userId: 2 });
  // Failed ranks before missing, so trip 7 comes first.
  expect(trips()).toMatchObject([{ tripId: 7 }, { tripId: 8, status: 'missing' }]);
  // The 3 has to equal the trip's `daysUntil`, since the check's id is made from both numbers.
  await dismissTripCheck({ id: tripCheckId(8, 3), tripName: 'Rome' });
  expect(trips()).toHaveLength(1);
  fail(8, ada.id, 'storage');
  // Both trips have failed now. Trip 8 leads with 3 days, as the undated trip 7 counts as 99.
  expect(trips()[0]).toMatchObject({
    name: 'Rome',
    status: 'failed',
    bytesNeeded: 9,
    daysUntil: 3,
    dayCount: 1,
  });
});
