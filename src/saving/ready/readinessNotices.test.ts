/*
 * Follows the notices of two trips through posting, dismissing, undoing and sign-out. The steps of
 * the first test build on one another, since the notices stay in module state and in storage
 * between them.
 */
import { session } from '@/core/session/session';
import { kv } from '@/platform/storage/kv';

import {
  dismissTripCheck,
  getLatestNotice,
  getNotices,
  maybePostNotice,
  undoDismissTripCheck,
} from './readinessNotices';

const post = (daysUntil: number, id = 12) =>
  maybePostNotice({ id, name: 'Rome', daysUntil, somethingMissing: true });
/**
 * The id alone tells the outcome: undefined means that nothing was posted.
 */
const postedId = async (daysUntil: number, id?: number) => (await post(daysUntil, id))?.id;
const latest = () => getLatestNotice()?.id;

test('each trip is told of once as it comes closer, until the traveler has heard enough', async () => {
  // Days 5 and 4 both fall under `window`, and 3 and 2 under `3d`, so the second of each pair
  // posts nothing.
  expect(await postedId(5)).toBe('12:window');
  expect(await postedId(4)).toBeUndefined();
  expect([await postedId(3), await postedId(2), await postedId(1)]).toEqual([
    '12:3d',
    undefined,
    '12:1d',
  ]);
  expect(await postedId(9, 13)).toBe('13:window');
  await dismissTripCheck({ id: '13:window', tripName: 'Paris' });
  expect(latest()).toBe('12:1d');

  // With the newest one go the older ones of the trip, but for the row that offers to undo it.
  await dismissTripCheck({ id: '12:1d', tripName: 'Rome' }, { fromVoiceTab: true });
  expect(latest()).toBe('12:1d');
  // This dismissal takes the place of `12:1d` as the one that can be undone, so trip 12 is hidden
  // with its older notices.
  await dismissTripCheck({ id: '13:3d', tripName: 'Paris' }, { fromVoiceTab: true });
  expect(latest()).toBeUndefined();
  expect(await postedId(1)).toBeUndefined();
  await undoDismissTripCheck('12:1d');
  expect(latest()).toBe('12:1d');
  // An undone dismissal brings back the old notice, and a later milestone is still told of as new.
  expect(await postedId(0)).toBe('12:day0');
});

test('nothing of it is left for the next account', async () => {
  // Signing out empties both the state and the storage, so the same check can be posted again.
  await session.signOut();
  expect(getNotices()).toMatchObject({ notices: [], dismissedIds: [] });
  expect(await kv.keys()).toEqual([]);
  expect(await postedId(5)).toBe('12:window');
});
