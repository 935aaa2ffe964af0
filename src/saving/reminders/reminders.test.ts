/*
 * Pins down when reminders fall due and what arming leaves waiting on the notice board. The first
 * test is plain date arithmetic with its own `now`. The second is one long sequence through the
 * switch, the permission and the board, where a step starts from what the one before it armed, so
 * its steps cannot be reordered.
 */
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { kv } from '@/platform/storage/kv';
import { noticeBoard } from '@/platform/notices/noticeBoard';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { planReminders } from './planReminders';
import { armReadinessReminders } from './readinessReminders';
import { setRemindersEnabled } from './remindersSwitch';

// The expected hours are local ones, and the row with 29 and 31 March needs a zone whose clocks
// change on 30 March 2025.
setTimeZone('Europe/Berlin');
jest.spyOn(console, 'warn').mockImplementation();

test.each([
  ['2025-03-10', '2025-03-01T09:00', ['3d 2025-03-07 10:00', '1d 2025-03-09 19:00']],
  ['2025-03-10T00:00:00Z', '2025-03-07T11:00', ['1d 2025-03-09 19:00']],
  ['2025-03-10', '2025-03-09T19:30', []],
  // The clocks are set forward in the night before.
  ['2025-04-01', '2025-03-28T09:00', ['3d 2025-03-29 10:00', '1d 2025-03-31 19:00']],
  ['2025-03-01', '2025-02-01T09:00', ['3d 2025-02-26 10:00', '1d 2025-02-28 19:00']],
  ['soon', '2025-03-01T09:00', []],
])('a trip that begins on %s is told of in time, seen from %s', (from, now, expected) => {
  const written = planReminders(from, new Date(now)).map(
    ({ milestone, fireAt }) => `${milestone} ${fireAt.toLocaleString('sv').slice(0, 16)}`,
  );
  expect(written).toEqual(expected);
});

test('reminders are armed once, whatever the phone can store, and go with their reason', async () => {
  // Eight days ahead, the two moments lie five and seven days off, so both are still to come at
  // whatever hour this runs.
  const trip = { id: 12, fromDate: dateAfter(localToday(), 8)! };
  const arm = (target: typeof trip | null = trip, title = 'Lisbon') =>
    armReadinessReminders(target, () => ({ title, body: '' }), { channelName: 'Reminders' });
  const waiting = () => noticeBoard.waiting().map(({ id, title }) => `${id} ${title}`);
  const full = jest.spyOn(kv, 'set').mockRejectedValue(new Error('database or disk is full'));

  expect([await arm(), await arm()]).toEqual(['armed', 'unchanged']);
  expect(await arm(trip, 'Lisbon and Porto')).toBe('armed');
  expect(waiting()).toEqual([
    'trip-readiness:3d Lisbon and Porto',
    'trip-readiness:1d Lisbon and Porto',
  ]);
  // Else they would stay among the phone's notices once they are over.
  expect(noticeBoard.waiting().every(({ at, data }) => data.ringsAt === at)).toBe(true);
  // The write is rejected, but the switch in memory has turned before it, so arming finds
  // reminders off and clears them.
  await setRemindersEnabled(false);
  expect([await arm(), waiting()]).toEqual(['cleared', []]);
  full.mockRestore();

  await setRemindersEnabled(true);
  // Clearing emptied what was remembered as armed, so this arms anew instead of answering
  // `unchanged`.
  await arm();
  noticeBoard.allow(false);
  expect([await arm(), waiting()]).toEqual(['no-permission', []]);
  noticeBoard.allow(true);
  await arm();
  expect([await arm(null), waiting()]).toEqual(['cleared', []]);
});
