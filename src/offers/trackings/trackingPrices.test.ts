import type { PricedTracking } from './priceUnits';
import {
  offerPrice,
  trackingCurrency,
  trackingUnitAmount,
  trackingUnitBreakdown,
  trackingUnitSeries,
} from './trackingPrices';

const inDollars = { currency: 'EUR', display_currency: 'USD', conversion_rate: 1.1 };
const flight = { kind: 'flight', current_price: 900, adults: 2, children_ages: [7] };
const hotel = { kind: 'hotel', current_price: 600, rooms: 2, nights: 3 };
const stay = { checkin: '2027-03-26', checkout: '2027-03-29T12:00' };

test.each<[string, PricedTracking, ...unknown[]]>([
  ['a family', { ...flight, ...inDollars }, 330, 'person', null, 990],
  ['somebody alone', { ...flight, travelers: 1 }, 900, 'person', null, null],
  ['no whole number of people', { ...flight, travelers: 2.5 }, 300, 'person', null, 900],
  ['nobody knows how many', { ...flight, adults: null }, 900, null, null, null],
  ['two rooms', hotel, 100, 'room_night', 300, 600],
  // The clocks change in that night.
  [
    'nights by their dates',
    { ...hotel, ...stay, rooms: 1, nights: null },
    200,
    'room_night',
    null,
    600,
  ],
  ['no nights', { ...hotel, nights: null }, 600, null, null, null],
  ['a cruise', { ...flight, kind: 'cruise' }, 900, 'person', null, null],
  ['no price yet', { ...hotel, current_price: null }, null, null, null, null],
])('the price of %s', (_, tracking, amount, unit, perRoom, total) => {
  expect(trackingUnitBreakdown(tracking)).toEqual({ amount, unit, perRoom, total });
});

test('an offer costs the same as its tracking, unless it came in other money', () => {
  const tracking = { ...flight, ...inDollars };
  expect(offerPrice({ total: 900, currency: 'EUR' }, tracking)).toEqual({
    total: 990,
    currency: 'USD',
  });
  const other = { total: 700, currency: 'GBP' };
  expect(offerPrice(other, tracking)).toBe(other);
});

test.each<[string, Partial<PricedTracking>, string, number]>([
  ['with a rate', {}, 'USD', 330],
  ['without a rate', { conversion_rate: null }, 'EUR', 300],
  ['with a useless rate', { conversion_rate: 0 }, 'EUR', 300],
  ['in the money of the offer', { display_currency: 'EUR' }, 'EUR', 300],
])('amounts are in the money that stands beside them: %s', (_, change, currency, amount) => {
  const tracking = { ...flight, ...inDollars, ...change };
  expect(trackingCurrency(tracking)).toBe(currency);
  expect(trackingUnitAmount(900, tracking)).toBe(amount);
  expect(trackingUnitSeries([{ date: '2027-01-01', price: 900 }], tracking)).toEqual([
    { date: '2027-01-01', price: amount },
  ]);
});
