import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { Trip } from '@/records/trip';

import { daysNear } from './daysNear';

const london = { id: 1, name: 'Soho', latitude: 51.51, longitude: -0.13 };
const newYork = { id: 2, name: 'Chelsea', latitude: 40.71, longitude: -74.01 };
const trip: Trip = {
  id: 7,
  timezone: 'Europe/London',
  from_date: '2027-06-07',
  to_date: '2027-06-10',
  day_itineraries: [
    { id: 1, day_index: 1, destinations: [london] },
    { id: 2, day_index: 2, location_to_start: london, destinations: [newYork] },
    { id: 3, day_index: 3, destinations: [] },
    { id: 4, day_index: 4, destinations: [newYork] },
  ],
};
const details = new Map([
  [1, { timezone: 'Europe/London' }],
  [2, { timezone: 'America/New_York' }],
]);

test.each([
  ['in London', '2027-06-07T20:00Z', 'Europe/London', [1, 2]],
  ['in London before the flight', '2027-06-08T00:30Z', 'Europe/London', [2, 3]],
  ['after landing, on the evening of that day', '2027-06-08T23:30Z', 'America/New_York', [2, 3]],
  ['on an evening of a day without places', '2027-06-09T23:30Z', 'America/New_York', [3, 4]],
  ['on the last evening', '2027-06-11T01:00Z', 'America/New_York', [4, undefined]],
  ['at home on the day before', '2027-06-06T20:00Z', 'Europe/London', [undefined, 1]],
])('today is the day of the place where the trip is: %s', (_, now, phone, expected) => {
  setTimeZone(phone);
  const { today, tomorrow } = daysNear(trip, details, new Date(now));
  expect([today?.id, tomorrow?.id]).toEqual(expected);
});
