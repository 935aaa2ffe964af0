import type { FlightSearchParams } from '@/records/flightOffer';

import { flightSearchPath } from './flightSearch';

const search: FlightSearchParams = {
  start_location: 'Paris (cdg) ',
  end_location: ' New York',
  start_date: '2025-05-01',
  end_date: '2025-05-10',
  adults: 2,
  children_ages: '5,9',
  one_way: false,
};

test.each<[Partial<FlightSearchParams>, string]>([
  [
    { end_lat: 40.7, end_lng: 0 },
    'start_location=CDG&end_location=New+York&start_date=2025-05-01&end_date=2025-05-10' +
      '&adults=2&children_ages=5%2C9&one_way=false&end_lat=40.7&end_lng=0',
  ],
  [
    { start_location: 'Rome (FCOX)', one_way: true, children_ages: '' },
    'start_location=Rome+%28FCOX%29&end_location=New+York&start_date=2025-05-01&end_date=' +
      '&adults=2&children_ages=&one_way=true',
  ],
])('with %j the backend is asked for %s', (change, query) => {
  expect(flightSearchPath({ ...search, ...change })).toBe(`/flights/search?${query}`);
});
