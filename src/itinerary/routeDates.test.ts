import { dateOfRoutePoint, type DatedRoute } from './routeDates';

const mine: DatedRoute = {
  tripType: 'user_trip',
  isOwner: true,
  fromDate: '2026-10-24',
  toDate: '2026-11-02',
  days: [1, 2, 3, 4].map((day_index) => ({ id: day_index, day_index })),
  count: 4,
};
const days = (route: DatedRoute) =>
  Array.from({ length: route.count }, (_, i) =>
    Number(dateOfRoutePoint(i, route, route.days[i])?.slice(-2)),
  );

test('points have the dates of their days, or are spread evenly over the trip', () => {
  expect(days(mine)).toEqual([24, 25, 26, 27]);
  expect(days({ ...mine, days: [] })).toEqual([24, 27, 30, 2]);
  // 22 of 22 steps through 22 days end on the last one.
  const long = { ...mine, fromDate: '2026-03-01', toDate: '2026-03-23', count: 23, days: [] };
  expect(days(long).at(-1)).toBe(23);
  expect(dateOfRoutePoint(0, { ...mine, isOwner: false })).toBeNull();
  expect(dateOfRoutePoint(0, { ...mine, toDate: null })).toBeNull();
});
