import type { TripStop } from '@/records/trip';

import { missedHours } from './missedHours';
import { plannedTrip } from './plannedTrip.testkit';

const at = { latitude: 45, longitude: 9 };
const plan = (from: number, to: number, more: TripStop = {}): TripStop => ({
  ...at,
  ...more,
  visit: { from, to },
});
const written = (from: number, to: number, more: TripStop = {}): TripStop => ({
  ...at,
  ...more,
  visit: { from, to, is_written: true },
});
const booked = (window_end: string): TripStop => ({
  ...at,
  booking: { source: 'reservation', window_start: '10:00', window_end },
});
/** The shortest that it takes is an hour and twenty minutes. */
const museum = plan(780, 900);

test.each<[string, TripStop[], (number | null)[]]>([
  ['two hours the wrong way round', [written(900, 960), written(600, 660)], [null, 600]],
  [
    'a visit that takes too long',
    [written(600, 660), museum, written(705, 765)],
    [null, null, 705],
  ],
  ['one that can be cut short', [written(600, 660), museum, written(710, 770)], [null, null, null]],
  ['too long a way', [written(600, 660), written(660, 720, { latitude: 45.5 })], [null, 660]],
  ['the end of a booked window', [written(600, 660), museum, booked('11:45')], [null, null, 600]],
  ['a booked window', [written(600, 660), museum, booked('11:50')], [null, null, null]],
  ['what can begin earlier', [museum, museum, written(600, 660)], [null, null, null]],
  [
    'a door that opens later',
    [{ ...museum, first_opening_time: '09:00' }, written(600, 660)],
    [null, 600],
  ],
  ['lunch', [plan(780, 840, { types: ['restaurant'] }), written(600, 660)], [null, 600]],
  [
    'a train to other clocks',
    [written(900, 960), plan(585, 585, { transit_hub_type: 'train_station' }), written(660, 720)],
    [null, null, null],
  ],
])('%s', (_, stops, expected) => {
  expect(missedHours({ id: 1 }, stops)).toEqual(expected);
});

test('whoever lands at one sees nothing before', () => {
  const day = { id: 1, location_to_start: { is_airport: true } };
  expect(missedHours(day, [museum, written(800, 860)])).toEqual([null, 800]);
});

test('a planned day leaves time for every hour of it that is written', () => {
  const { dayItineraries } = plannedTrip(
    '2 days in Rome, then 4 days in Florence, from 3 May 2027',
  );
  for (const day of dayItineraries.values()) {
    const stops = day.destinations!.map((stop) =>
      stop.visit ? { ...stop, visit: { ...stop.visit, is_written: true } } : stop,
    );
    expect(missedHours(day, stops)).toEqual(stops.map(() => null));
  }
});
