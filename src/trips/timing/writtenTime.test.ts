import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { TripStop } from '@/records/trip';

import { buildOfflineDayPlan } from './dayPlan';
import { daySchedule } from './daySchedule';
import { minutesOn } from './moments';

beforeAll(() => setTimeZone('Europe/Lisbon'));

const place = (id: number, longitude: number): TripStop => ({ id, latitude: 38.7, longitude });

/** When the traveller is at the station, whose hour only its own fields tell, and when they set out. */
function atStation(fields: Partial<TripStop>) {
  const station = { ...place(2, -9.15), name: 'Station', types: ['train_station'], ...fields };
  const day = { id: 1, day_index: 1, location_to_start: place(1, -9.14), destinations: [station] };
  const plan = buildOfflineDayPlan(
    {
      trip: { id: 1, type: 'user_trip', from_date: '2027-05-03' },
      dayItineraries: new Map([[1, day]]),
      destinationDetails: new Map(),
    },
    1,
  )!;
  const [{ arrival, from, leaveBy, stop }] = daySchedule(plan);
  return [minutesOn(stop, arrival.at), minutesOn(from, leaveBy.at)];
}

const [UNTIMED] = atStation({});
const AT_9_25 = 565;

test.each<[Partial<TripStop>, number]>([
  [{ name: 'Train to Porto, 09:25' }, AT_9_25],
  [{ name: '9:25–12:10 Train to Porto' }, AT_9_25],
  [{ name: '下午1：25 火车' }, AT_9_25 + 240],
  [{ note: '9:25 am, coach 4' }, AT_9_25],
  [{ name: 'Train, 08:00', visit: { from: AT_9_25, to: 600, is_written: true } }, AT_9_25],
  // A booking says when one may be there, a little before it begins.
  [{ booking: { source: 'reservation', start_time: '09:25' } }, AT_9_25 - 10],
  [{ note: 'The counter closes at 18:30' }, UNTIMED],
  [{ note: '10:00–18:00, closed on Mondays' }, UNTIMED],
  [{ name: 'Walk of 3h' }, UNTIMED],
  [{ note: '15:00 check-in', types: ['lodging'] }, UNTIMED],
])('the alarm for %j', (fields, minutes) => {
  const [arrival, leaveBy] = atStation(fields);
  expect(arrival).toBe(minutes);
  expect(minutes - leaveBy).toBeGreaterThan(5);
  expect(minutes - leaveBy).toBeLessThan(30);
});
