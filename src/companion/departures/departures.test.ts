/*
 * Checks when a traveller is told to leave, first as plain arithmetic on one stop, then through
 * the whole path from a day's schedule to a drawn notice. The last test moves a simulated clock,
 * hands positions to the check and reads what the notice board draws. Times are written in UTC, so
 * the time zone is set before any test runs.
 */
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { noticeBoard } from '@/platform/notices/noticeBoard';
import { notices } from '@/platform/notices/notices';
import { positionTask } from '@/platform/location/positionTask';
import { deliverPosition } from '@/platform/location/positionTask.node';
import { dateAfter, localToday } from '@/trips/facts/tripDates';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import { departureAlerts } from './departureAlerts';
import { type DepartureStop, departureStopsOf, isTimeToLeave } from './departureStops';

const HERE = { latitude: 38.7, longitude: -9.1 };
/** So many kilometres north of here. */
const away = (km: number) => ({ latitude: HERE.latitude + km / 111.19, longitude: -9.1 });

beforeAll(() => setTimeZone('UTC'));

const at = (time: string) => Date.parse(`2026-05-01T${time}Z`);
/** So far from here, where the day begins, and planned for ten. */
const museumAt = (km: number): DepartureStop => ({
  id: 'd:1',
  name: 'Museum',
  ...away(km),
  from: HERE,
  bed: away(3),
  date: '2026-05-01',
  dayIndex: 1,
  timezone: 'UTC',
  arrivesAt: at('10:00'),
  leavesAt: at('09:45'),
  leaveBy: '09:45',
});

// At 11.1 metres a second a minute covers 666 metres, so 5, 9.7 and 40 km take 8, 15 and 61
// minutes, rounded up. The window closes when the time left, less the 15 minutes of buffer, falls
// below that. For 5 km, 09:37 leaves 23 - 15 = 8 minutes, just enough, and 09:38 leaves 7.
test.each([
  [5, '09:29', '09:30', '09:37', '09:38'],
  [9.7, '09:14', '09:15', '09:30', '09:31'],
  [40, '08:28', '08:29', '08:44', '08:45'],
])('%d km away it is no time to leave at %s, but from %s to %s', (km, early, first, last, late) => {
  const stop = museumAt(km);
  const isTime = [early, first, last, late].map((time) => isTimeToLeave(stop, HERE, at(time)));
  expect(isTime).toEqual([false, true, true, false]);
});

test('nobody is called who is there already, or on the way', () => {
  const stop = museumAt(5);
  // At 09:30 the slack is exactly 15 minutes, the first moment of the window, so the position
  // alone decides here.
  const isCalled = (km: number) => isTimeToLeave(stop, away(km), at('09:30'));
  // Still at the stop before; gone the other way; resting at the hotel; under way; at the door.
  expect([0, 0.2, -1, 3, 1, 4.9].map(isCalled)).toEqual([true, true, true, true, false, false]);
});

/** A day of two museums, as its schedule has them. */
const dayOn = (date: string, timezone = 'UTC'): OfflineDayPlan => {
  const stop = (id: number, from: number) => ({
    id,
    stopKey: `d:${id}`,
    name: id === 1 ? 'Museum' : 'Tower',
    ...away(5),
    date,
    timezone,
    parsedOpenHours: null,
    planned: { from, to: from + 60 },
  });
  // The first stop has no planned time, the others begin at 600 and 1080 minutes, 10:00 and 18:00
  // by the clocks of the place.
  return {
    tripId: 7,
    tripType: 'user_trip',
    tripName: '',
    dayIndex: 1,
    dayId: 1,
    date,
    transportMode: 'car',
    stopsByKey: new Map(),
    stops: [{ ...stop(0, 0), planned: undefined }, stop(1, 600), stop(2, 1080)],
    legDurationsSeconds: [600, 600],
  };
};

test('people leave for a stop when the schedule has it, by the clocks of the place', () => {
  const stops = departureStopsOf(dayOn('2026-05-01', 'Asia/Tokyo'));
  // Tokyo is nine hours ahead, so ten there is 01:00 UTC, while leaveBy stays in local time. The
  // match also compares the length, so the unplanned first stop must give no departure.
  expect(stops).toMatchObject([
    { id: 'd:1', arrivesAt: at('01:00'), leaveBy: '09:45' },
    { id: 'd:2', arrivesAt: at('09:00'), leaveBy: '17:45' },
  ]);
});

test('the same place is alerted once a day, also while the app is open, and then nothing is followed', async () => {
  jest.spyOn(location, 'askPermission').mockResolvedValue(true);
  positionTask.define(departureAlerts.check);
  const seen: string[] = [];
  notices.showInFront(() => true);
  noticeBoard.drawWith(({ title, body }) => seen.push(`${title} ${body}`));
  const stayUntil = async (date: string, time: string) => {
    await clock.advance(Date.parse(`${date}T${time}Z`) - clock.now());
    await deliverPosition(HERE.latitude, HERE.longitude);
    await clock.advance(0);
  };

  // Both dates are worked out before the loop moves the clock, so they are two days in a row. The
  // second shows that a call is remembered for its date only.
  for (const date of [dateAfter(localToday(), 1)!, dateAfter(localToday(), 2)!]) {
    await stayUntil(date, '08:00');
    expect(await departureAlerts.start(7, departureStopsOf(dayOn(date)))).toBe(true);
    await stayUntil(date, '09:31');
    // The day is opened again.
    await departureAlerts.start(7, departureStopsOf(dayOn(date)));
    await stayUntil(date, '09:33');
    expect(seen.splice(0)).toEqual(['Time to leave! Head to Museum: leave by 09:45.']);
  }
  expect(await positionTask.isRunning()).toBe(true);
  // Only the 18:00 stop is still ahead: 25 minutes less the buffer leaves 10, and the way takes 8.
  // With its call nothing is left to watch, and the task ends.
  await stayUntil(localToday(), '17:35');
  expect(seen).toHaveLength(1);
  expect(await positionTask.isRunning()).toBe(false);
  // start looks only at whether the arrival is still to come, so a stop already called is watched
  // again.
  expect(await departureAlerts.start(7, departureStopsOf(dayOn(localToday())))).toBe(true);
  await departureAlerts.forget(8);
  expect(await positionTask.isRunning()).toBe(true);
  await departureAlerts.forget(7);
  expect(await positionTask.isRunning()).toBe(false);
});
