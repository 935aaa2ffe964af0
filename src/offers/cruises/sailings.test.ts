/*
 * Follows sailings from the backend's raw answer through prices, order and wording to the address
 * where they are booked. The first test goes through `readSailings`, the others build their
 * sailings by hand. Each table row or sample is chosen for one edge: a tie, a missing value or an
 * address that only resembles the right one.
 */
import type { CruiseSailing } from '@/records/cruiseSailing';

import { sailingCabins, sailingPrice } from './cabins';
import { readSailings } from './readSailings';
import { partnerPage } from '../partners/partnerSites';
import { sailingBookingUrl } from './sailingBookingUrl';
import { portsLine, sailingSummary } from './sailingWords';
import { type SailingOrder, sortSailings } from './sortSailings';

test('cabins without a price are sold out, and one of the cheapest is marked', () => {
  // Both 0 and null end as null. The text '899' and the number 899 tie, and the mark goes to the
  // first of them, outside.
  const cabin_prices = { interior: 0, outside: '899', balcony: 899, suite: null };
  const [sailing] = readSailings({
    sailings: [{ sailing_id: 'ncl:1', ship_name: 'A', cabin_prices, lowest_price: 0 }],
  }).sailings;
  expect(sailingCabins(sailing)).toEqual([
    { category: 'interior', price: null, lowest: false },
    { category: 'outside', price: 899, lowest: true },
    { category: 'balcony', price: 899, lowest: false },
    { category: 'suite', price: null, lowest: false },
  ]);
  // With `lowest_price` 0 read as null, the 899 has to come from the cabins. A sold-out cabin has
  // no price of its own.
  expect([sailingPrice(sailing), sailingPrice(sailing, 'suite')]).toEqual([899, null]);
});

/**
 * 'late' stands before 'early' at the same price and length, so only the tie-break by date can
 * swap them. 'vague' has neither date nor nights.
 */
const sailings: CruiseSailing[] = [
  { sailing_id: 'late', ship_name: '', sail_date: '2025-06-09', nights: 7, lowest_price: 700 },
  { sailing_id: 'long', ship_name: '', sail_date: '2025-06-05', nights: 14, lowest_price: 900 },
  { sailing_id: 'early', ship_name: '', sail_date: '2025-06-02', nights: 7, lowest_price: 700 },
  { sailing_id: 'vague', ship_name: '', lowest_price: 100 },
];

// Per night, 'long' costs 900 / 14, about 64, and the two others 700 / 7 = 100. Without nights
// there is no such price, so 'vague' goes last although it is the cheapest.
test.each<[SailingOrder, string]>([
  ['cheapest', 'vague early late long'],
  ['soonest', 'early long late vague'],
  ['per_night', 'long early late vague'],
])('%s: %s', (order, ids) =>
  expect(
    sortSailings(sailings, order)
      .map(({ sailing_id }) => sailing_id)
      .join(' '),
  ).toBe(ids),
);

const portsNamed = (names: string) => names.split(' ').map((name, day) => ({ name, day }));

test('the ports of a sailing in one line', () => {
  // The sea days are recognised despite spaces and capitals. Both Nassaus are alike once the
  // country is cut off, and are named once.
  const ports = [' At Sea ', 'Nassau, Bahamas', 'Nassau', 'cruising', 'Miami, Florida'];
  expect(portsLine(ports.map((name, day) => ({ name, day })))).toBe('Nassau → Miami');
  expect(portsLine(portsNamed('A B C D E F G H'))).toBe('A → B → C → D → E → … → H');
  const [port, sail_date] = ['Seattle, Washington', '2099-07-04'];
  expect(sailingSummary('en', { sail_date, nights: 7, departure_port_name: port })).toBe(
    'Sat, Jul 4, 2099 · 7 nights · from Seattle',
  );
  expect(sailingSummary('en', { sail_date, nights: null })).toBe('Sat, Jul 4, 2099');
});

test.each([
  ['https://www.carnival.com/book/7', true],
  ['HTTPS://Carnival.com:443?x', true],
  ['http://www.carnival.com/', false],
  ['https://princess.com/', false],
  ['https://notcarnival.com/', false],
  ['https://carnival.com@evil.example/', false],
  ['https://evil.example\\.carnival.com/', false],
  ['https://evil.example/.carnival.com', false],
  ['', false],
])('%s is the site of the line: %s', (booking_url, isOwn) => {
  // No `cruise_line` is given: the line comes from the id, and the site of another line is
  // refused.
  const sailing = { sailing_id: 'carnival:7', booking_url };
  expect(sailingBookingUrl(sailing)).toBe(isOwn ? partnerPage(booking_url) : null);
});
