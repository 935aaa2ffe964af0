import type { FlightOffer } from '@/records/flightOffer';
import { partyOfAges } from '@/records/partyAges';

import { flightNumbersOf, requotePath, sameFlight } from './requote';
import { canRemove, travellersOf } from './travellers';

const way = (...flights: string[]) => ({
  segments: flights.map((flight) => ({ carrierCode: flight.slice(0, 2), number: flight.slice(2) })),
});
const offer = (id: string, source: string, ...ways: string[][]) =>
  ({ id, source, itineraries: ways.map((flights) => way(...flights)) }) as FlightOffer;

const chosen = offer('old', 'DUFFEL', ['VA1', 'VA2'], ['VA9']);

test.each([
  ['the same flights', offer('new', 'DUFFEL', ['VA1', 'VA2'], ['VA9']), 'new'],
  ['from somebody we can’t book with', offer('new', 'PARTNER', ['VA1', 'VA2'], ['VA9']), undefined],
  ['another connection', offer('new', 'DUFFEL', ['VA1', 'VA3'], ['VA9']), undefined],
  ['another way back', offer('new', 'DUFFEL', ['VA1', 'VA2'], ['VA8']), undefined],
  ['no way back', offer('new', 'DUFFEL', ['VA1', 'VA2']), undefined],
])('for other people, %s', (_, found, id) => {
  const others = offer('other', 'DUFFEL', ['VA5'], ['VA6']);
  expect(sameFlight([others, found], flightNumbersOf(chosen))?.id).toBe(id);
});

test('the price is asked for those who are left, in the same cabin', () => {
  const ages = travellersOf('2', '4,7').map(({ childAge }) => childAge);
  const left = ages.filter((age) => age !== 4);
  expect([0, 1].map((position) => canRemove([null, 7], position))).toEqual([false, true]);
  const search = { start_location: 'LIS', end_date: '2030-05-09', cabin_class: 'business' };
  const asked = new URL(requotePath(search, partyOfAges(left)), 'https://any.example').searchParams;
  expect(Object.fromEntries(asked)).toEqual({
    ...search,
    adults: '2',
    children_ages: '7',
    one_way: 'false',
  });
});
