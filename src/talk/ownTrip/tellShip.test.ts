import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';

import type { SavedTrip } from '../offline/savedTrips';
import { tellOfDay } from './tellOfDay';

const pier = { id: 1, name: 'Pier', latitude: 41.37, longitude: 2.18 };
const date = '2030-06-01';

/** The day in port, for a ship that keeps the time of a zone. */
function shoreLeave(ship_time_zone: string) {
  const day = { id: 1, day_index: 1, destinations: [pier] };
  const port_times = { 1: { arrive: '08:00', all_aboard: '17:30' } };
  const agency_departure = { port_times, ship_time_zone };
  const trip: Trip = { id: 1, type: 'user_trip', from_date: date, agency_departure };
  const destinationDetails = new Map([[1, { timezone: 'Europe/Madrid' }]]);
  const bundle = { trip, dayItineraries: new Map([[1, day]]), destinationDetails };
  const saved = { ref: { id: 1, type: 'user_trip' }, bundle } as unknown as SavedTrip;
  return { trip: saved, day, number: 1, date };
}

test.each([
  ['Europe/Madrid', '15:29', /^Be back on board by 17:30\.$/],
  ['Europe/London', '16:29', /^Be back on board by 17:30 \(ship time\)\.$/],
  ['Europe/Madrid', '16:30', /^All aboard was at 17:30\. Still ashore\?/],
])('on a ship that keeps the time of %s, at %s UTC', async (zone, now, answer) => {
  jest.spyOn(clock, 'now').mockReturnValue(Date.parse(`${date}T${now}Z`));
  expect(tellOfDay(shoreLeave(zone), 'ship')).toMatch(answer);
});
