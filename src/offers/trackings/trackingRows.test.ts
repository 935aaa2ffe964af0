import type { PriceTracking, TrackingComparisonGroup } from '@/records/priceTracking';

import { groupTrackingsForSheet } from './groupTrackings';
import { formatChipUnitPrice } from './priceWords';
import { trackingRow } from './trackingRow';

const tracking = (more: object) =>
  ({ id: 1, kind: 'flight', currency: 'USD', ...more }) as PriceTracking;
const hotel = { kind: 'hotel', current_price: 600, rooms: 2, nights: 3 };

test.each([
  [{ current_price: 990, travelers: 3 }, '$330/person'],
  [hotel, '$100 / room / night'],
  [{ ...hotel, nights: undefined }, '$600'],
  [{ current_price: null }, ''],
])('the chip of %j', (more, text) => {
  expect(formatChipUnitPrice('en', tracking(more))).toBe(text);
});

test('a row tells what is tracked, and what it costs', () => {
  const stay = { checkin: '2030-03-05', checkout: '2030-03-08', hotel_name: 'Borges' };
  const room = { room_name: 'Double', board: '', drop_pct: 12 };
  const party = { adults: 3, children_ages: [5] };
  expect(trackingRow('en', tracking({ ...hotel, ...stay, ...room, ...party }))).toEqual({
    title: 'Borges',
    dates: expect.stringMatching(/^Mar 5\s–\s8, 2030$/),
    pin: 'Double',
    party: '2 rooms · 3 adults, 1 kid',
    price: '$100',
    unit: '/ room / night',
    subline: '$300 per room · $600 total',
    drop: 12,
    issue: null,
  });
});

test('a row without a price says why, and shows no drop', () => {
  const missing = { current_price: null, drop_pct: 12, origin: 'Atlantis', destination: 'Rome' };
  const poll_error = { code: 'airport_not_found', location: 'Atlantis' };
  expect(trackingRow('en', tracking(missing))).toMatchObject({ price: 'Pricing…', drop: null });
  expect(trackingRow('en', tracking({ ...missing, poll_error }))).toMatchObject({
    price: 'No price',
    unit: '',
    issue: { message: expect.stringContaining('“Atlantis”'), isFixable: true },
  });
});

test('flights of one route stand together, and what is over comes last', () => {
  const trackings = [
    tracking({ id: 1, depart_date: '2027-01-01', outdated: true }),
    tracking({ id: 2, kind: 'hotel', checkin: '2027-01-02' }),
    tracking({ id: 3, depart_date: '2027-03-01', current_price: 300 }),
    tracking({ id: 4, depart_date: '2027-02-05' }),
    tracking({ id: 5, depart_date: '2027-04-01', current_price: 250 }),
    tracking({ id: 6 }),
    tracking({ id: 7, depart_date: '2027-02-07' }),
  ];
  const group = (...ids: number[]) =>
    ({ trackings: ids.map((id) => ({ id })) }) as TrackingComparisonGroup;
  const entries = groupTrackingsForSheet(trackings, [group(3, 4, 5), group(7, 99)]);
  expect(entries.map(({ rows }) => rows.map(({ id }) => id))).toEqual([
    ...[[5, 3, 4], [7], [6], [2], [1]],
  ]);
});
