import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { noticeBoard } from '@/platform/notices/noticeBoard';
import { notices } from '@/platform/notices/notices';
import { positionTask } from '@/platform/location/positionTask';
import { deliverPosition } from '@/platform/location/positionTask.node';
import type { DayItinerary } from '@/records/trip';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { departureAlerts } from './departureAlerts';
import { type DepartureStop, departureStopsOf, isTimeToLeave } from './departureStops';

const HERE = { latitude: 38.7, longitude: -9.1 };
/** So many kilometres north of here. */
const away = (km: number) => ({ latitude: HERE.latitude + km / 111.19, longitude: -9.1 });

beforeAll(() => setTimeZone('UTC'));

test.each([
  [5, '09:29', '09:30', '09:37', '09:38'],
  [9.7, '09:14', '09:15', '09:30', '09:31'],
  [40, '08:28', '08:29', '08:44', '08:45'],
])('%d km away it is no time to leave at %s, but from %s to %s', (km, early, first, last, late) => {
  const date = '2026-05-01';
  const stop: DepartureStop = { id: 'd:1', name: 'Museum', ...away(km), date, arrival: '10:00' };
  const isTime = [early, first, last, late].map((time) =>
    isTimeToLeave(stop, HERE, Date.parse(`${date}T${time}Z`)),
  );
  expect(isTime).toEqual([false, true, true, false]);
  // Whoever is there already waits at the door.
  expect(isTimeToLeave(stop, stop, Date.parse(`${date}T${first}Z`))).toBe(false);
});

test('nobody is sent away to a stop that has long been open when its turn comes', () => {
  const opening = ['09:30', '09:30', '12:00', null, '12:00', '19:00'];
  const destinations = opening.map((first_opening_time, i) => ({
    id: i + 1,
    ...HERE,
    first_opening_time,
  }));
  const stops = departureStopsOf({ id: 1, destinations }, '2026-05-01');
  expect(stops.map(({ id, arrival }) => `${id} ${arrival}`)).toEqual([
    'd:1 09:30',
    'd:3 12:00',
    'd:6 19:00',
  ]);
});

test('the same place is alerted once a day, also while the app is open, and then nothing is followed', async () => {
  jest.spyOn(location, 'askPermission').mockResolvedValue(true);
  positionTask.define(departureAlerts.check);
  const seen: string[] = [];
  notices.showInFront(() => true);
  noticeBoard.drawWith(({ title, body }) => seen.push(`${title} ${body}`));
  const stop = { id: 1, name: 'Museum', ...away(5), first_opening_time: '10:00' };
  const day: DayItinerary = {
    id: 1,
    destinations: [stop, { ...stop, id: 2, name: 'Tower', first_opening_time: '18:00' }],
  };
  const at = async (date: string, time: string) => {
    await clock.advance(Date.parse(`${date}T${time}Z`) - clock.now());
    await deliverPosition(HERE.latitude, HERE.longitude);
    await clock.advance(0);
  };

  for (const date of [dateAfter(localToday(), 1)!, dateAfter(localToday(), 2)!]) {
    await at(date, '08:00');
    expect(await departureAlerts.start(7, departureStopsOf(day, date))).toBe(true);
    await at(date, '09:31');
    // The day is opened again.
    await departureAlerts.start(7, departureStopsOf(day, date));
    await at(date, '09:33');
    expect(seen.splice(0)).toEqual(['Time to leave! Head to Museum now — departure in 15 min']);
  }
  expect(await positionTask.isRunning()).toBe(true);
  await at(localToday(), '17:35');
  expect(seen).toHaveLength(1);
  expect(await positionTask.isRunning()).toBe(false);
  expect(await departureAlerts.start(7, departureStopsOf(day, localToday()))).toBe(true);
  await departureAlerts.forget(8);
  expect(await positionTask.isRunning()).toBe(true);
  await departureAlerts.forget(7);
  expect(await positionTask.isRunning()).toBe(false);
});
