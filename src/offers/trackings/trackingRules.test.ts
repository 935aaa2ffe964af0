import type { PriceTracking, TrackingComparisonGroup } from '@/records/priceTracking';

import { buyNowIds, isBuyNow } from './buyNow';
import { chartsForTrackings, hasEnoughPriceHistory } from './priceCharts';
import { chipsInTrip } from './trackingChips';
import { trackingIssue } from './trackingIssue';
import { trackingDateRange } from './trackingDates';

const tracking = (more: object) =>
  ({ id: 1, kind: 'flight', currency: 'EUR', ...more }) as PriceTracking;
const day = (date: string, price = 100) => ({ date, price });
const group = (recommendation: string, best_tracking_id: number | null) =>
  ({ recommendation: { recommendation }, best_tracking_id }) as TrackingComparisonGroup;

test.each([
  [{ depart_date: '2027-01-05', return_date: '2027-01-09' }, '2027-01-05', '2027-01-09'],
  [{ depart_date: '2027-01-05', return_date: '2027-01-09', one_way: true }, '2027-01-05', null],
  [{ kind: 'cruise', sail_date: '2027-01-28', nights: 7 }, '2027-01-28', '2027-02-04'],
  [{ kind: 'cruise', sail_date: '2027-01-28' }, '2027-01-28', null],
])('the days of %j', (more, from, to) => {
  expect(trackingDateRange(tracking(more))).toEqual({ from, to });
});

test('a good time to book is said by the backend, and never of what is over', () => {
  const ids = buyNowIds([group('buy', 4), group('wait', 5), group('buy', null)]);
  expect([...ids]).toEqual([4]);
  const trackings = [
    { buy_now: true },
    { ai_recommendation: { recommendation: 'buy' } },
    { id: 4 },
    { id: 4, buy_now: true, outdated: true },
    { id: 5 },
  ];
  expect(trackings.map((more) => isBuyNow(tracking(more), ids))).toEqual([
    true,
    true,
    true,
    false,
    false,
  ]);
});

test('each kind has its chart, with colours of its own', () => {
  const price_series = [day('2027-01-01', 200)];
  const flights = [1, 2, 3, 4, 5, 6, 7].map((id) => tracking({ id, adults: 2, price_series }));
  const others = [
    tracking({ id: 8, price_series: [] }),
    tracking({ id: 9, kind: 'hotel', price_series }),
  ];
  const [flight, hotel, ...more] = chartsForTrackings([...others, ...flights], [group('buy', 2)]);
  expect(more).toEqual([]);
  expect(flight.seriesList.map(({ id }) => id)).toEqual([1, 2, 3, 4, 5, 6, 7]);
  expect(flight.seriesList[1]).toMatchObject({ highlight: true, series: [{ price: 100 }] });
  const first = flight.seriesList[0].color;
  expect([flight.seriesList[6].color, hotel.seriesList[0].color]).toEqual([first, first]);
});

test('a trend takes three days', () => {
  const twoDays = [day('2027-01-01'), day('2027-01-02'), day('2027-01-02')];
  const histories = [{ price_series: twoDays, points: 5 }, { points: 5 }, {}];
  expect(histories.map(hasEnoughPriceHistory)).toEqual([false, true, false]);
});

test.each([
  ['airport_not_found', 'Atlantis', 'airport_not_found', true],
  ['airport_not_found', undefined, 'unknown', true],
  ['cruise_sailing_not_found', undefined, 'cruise_sailing_not_found', false],
  ['offer_not_found', undefined, 'offer_not_found', false],
  ['quota', undefined, 'unknown', false],
])('what is said of %s near %s', (code, location, key, isFixable) => {
  const failed = { current_price: null, poll_error: { code, location } };
  expect(trackingIssue(failed)).toMatchObject({
    messageKey: `trip_trackings.issue_${key}`,
    isFixable,
  });
  expect(trackingIssue({ ...failed, current_price: 0 })).toBeNull();
  expect(trackingIssue({ ...failed, outdated: true })).toBeNull();
});

test('the chips of a trip keep what their prices are worked out from', () => {
  const price_trackings = [
    { id: 1, kind: 'hotel', hotel_name: 'Borges', current_price: '600', rooms: 2, nights: 3 },
    { id: 2, kind: 'flight', origin: 'Paris', destination: 'Rome', buy_now: true },
  ];
  expect(chipsInTrip('en', { price_trackings })).toMatchObject([
    { label: 'Paris → Rome', current_price: null, buy_now: true },
    { label: 'Borges', current_price: 600, rooms: 2, nights: 3, outdated: false, buy_now: false },
  ]);
});
