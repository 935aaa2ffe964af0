import type { DayItinerary, TripStop } from '../../../src/records/trip';
import { withStops } from './dayEnds';

const stop = (name: string): TripStop => ({ name, stop_key: name });
const airport: TripStop = { ...stop('Airport'), transit_hub_type: 'airport' };
const [museum, tower, hotel] = ['Museum', 'Tower', 'Hotel'].map(stop);

test.each<[string, Partial<DayItinerary>, string]>([
  [
    'comes from the airport',
    { location_to_start: airport, location_for_sleep: hotel },
    'Airport > Hotel',
  ],
  [
    'leaves from the airport',
    { location_to_start: museum, location_for_sleep: airport },
    'Tower > Airport',
  ],
  [
    'starts and ends in the same bed',
    { location_to_start: hotel, location_for_sleep: hotel },
    'Hotel > Hotel',
  ],
  [
    'starts and ends at its stops',
    { location_to_start: museum, location_for_sleep: hotel },
    'Tower > Hotel',
  ],
])('a day that %s still does with another stop', (_, ends, told) => {
  const day = { id: 1, destinations: [museum, hotel], ...ends };
  const after = withStops(day, [tower, museum, hotel]);
  const { location_to_start: start, location_for_sleep: end } = after;
  expect(`${start?.name} > ${(end as TripStop).name}`).toBe(told);
});
