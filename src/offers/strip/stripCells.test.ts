import type { DatePriceEntry } from '@/records/flightOffer';

import { stripCells } from './stripCells';

const entry = (day: number, status: DatePriceEntry['status'], price?: number): DatePriceEntry => ({
  date: `2027-03-0${day}`,
  status,
  price,
  currency: 'EUR',
});
const told = (dates: DatePriceEntry[], more: Partial<Parameters<typeof stripCells>[0]> = {}) =>
  stripCells({ dates, gaveUp: false, sharedBy: 1, today: '2027-03-02', ...more }).map(
    ({ date, status, amount, isLowest }) =>
      `${date.at(-1)} ${amount ?? status}${isLowest ? ' lowest' : ''}`,
  );

test('each day tells its price, and the lowest are marked once all are known', () => {
  const known = [entry(2, 'ready', 300), entry(3, 'none'), entry(4, 'ready', 300)];
  expect(told([...known, entry(5, 'pending')])).toEqual(['2 300', '3 none', '4 300', '5 loading']);
  expect(told([...known, entry(5, 'pending')], { gaveUp: true })).toEqual([
    '2 300 lowest',
    '3 none',
    '4 300 lowest',
    '5 retry',
  ]);
  expect(told([entry(3, 'ready'), entry(4, 'ready', 90)], { sharedBy: 3 })).toEqual([
    '3 retry',
    '4 30',
  ]);
});

test('days that are over are left out', () => {
  expect(told([entry(1, 'ready', 9), entry(2, 'ready', 10)])).toEqual(['2 10']);
});

test('the day of the list has the price of its cheapest offer, whatever the strip has heard', () => {
  const dates = [entry(3, 'ready', 100), entry(4, 'pending'), entry(5, 'ready', 100)];
  const price = { total: 80, currency: 'EUR' };
  expect(told(dates, { shown: { date: '2027-03-03', price } })[0]).toBe('3 80');
  expect(told(dates, { shown: { date: '2027-03-04', price } })).toEqual([
    '3 100',
    '4 80 lowest',
    '5 100',
  ]);
  expect(told(dates, { shown: { date: '2027-03-05', price: null } })[2]).toBe('5 none');
});
