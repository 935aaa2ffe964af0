/*
 * Checks where a day starts and ends once its stops have changed. An end that was one of the stops
 * follows the new list, while one from elsewhere, such as an airport, stays.
 */
import type { DayItinerary, TripStop } from '../../../src/records/trip';
import { withStops } from './dayEnds';

const stop = (name: string): TripStop => ({ name, stop_key: name });
/**
 * In no list of stops below, which is how a day that comes from elsewhere or leaves is told apart.
 */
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
  // The day had the museum first and the hotel last; now the tower comes before both. Only a day
  // that started at the museum, its first stop, starts at the tower instead.
  const day = { id: 1, destinations: [museum, hotel], ...ends };
  const after = withStops(day, [tower, museum, hotel]);
  const { location_to_start: start, location_for_sleep: end } = after;
  expect(`${start?.name} > ${(end as TripStop).name}`).toBe(told);
});

test('dinner after the hotel, and a restaurant that joins the day at its end, take away no bed', () => {
  // Each stop has its own row number, since the bed is found again by its row. The hotel has row
  // 1, the same as the stay.
  const rows = ['Museum', 'Hotel', 'Dinner', 'New'].map((name, row) => ({
    ...stop(name),
    trip_day_destination_id: row,
  }));
  const [first, bed, dinner, added] = rows;
  const stay = { name: 'Hotel', source: 'booking', stop_key: 'Hotel', trip_day_destination_id: 1 };
  const day = { id: 1, destinations: [first, bed, dinner], location_for_sleep: bed, stay };
  // First the new stop joins in the middle, then at the end. It is no bed either way, so the stay
  // must remain the same, with its source still "booking".
  for (const stops of [[first, added, bed, dinner], rows])
    expect(withStops(day, stops)).toMatchObject({ stay, location_for_sleep: { name: 'Hotel' } });
});
