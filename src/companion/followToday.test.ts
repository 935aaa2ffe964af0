import { router } from 'expo-router';

import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock';
import { noticeBoard } from '@/platform/noticeBoard';
import type { DayItinerary } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { createDayAlarms } from './alarms/createDayAlarms';
import { followToday, REARM_INTERVAL_MS } from './followToday';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('expo-router/_ctx', () => ({ ctx: { keys: () => ['./day/[dayId].tsx'] } }));

const trip = { id: 7, type: 'user_trip' } as const;
const day = (ids: number[]): DayItinerary => ({
  id: 70,
  day_index: 1,
  transportation_mode: 'walking',
  destinations: ids.map((id) => ({
    id,
    name: `Place ${id}`,
    latitude: 38.7 + id / 100,
    longitude: -9.1,
  })),
});
const save = (from_date: string, ids = [1, 2, 3]) =>
  tripCache.saveTrip({ ...trip, from_date, no_of_days: 1 }, [day(ids)]);

const waiting = () => noticeBoard.waiting().map(({ id }) => id);
/** Until everything that follows a change is done. */
async function rest(ms = 2000): Promise<void> {
  await clock.advance(ms);
  for (let i = 0; i < 50; i++) await clock.advance(0);
}

beforeAll(async () => {
  setTimeZone('UTC');
  // Tomorrow at six in the morning.
  const six = Date.parse(`${dateAfter(localToday(), 1)}T06:00Z`);
  await clock.advance(six - clock.now());
  await save(localToday());
  followToday();
  await rest();
});

test('each alarm is armed once, and anew after the day has changed', async () => {
  const before = waiting();
  expect(before).toEqual(['7:1:2:depart', '7:1:3:depart']);
  await rest(REARM_INTERVAL_MS);
  expect(waiting()).toEqual(before);

  await tripCache.patchDay(trip, 1, { destinations: day([1, 3]).destinations });
  await rest();
  expect(waiting()).toEqual(['7:1:3:depart']);
  await save(localToday());
  await rest();
  expect(waiting()).toEqual(before);
});
