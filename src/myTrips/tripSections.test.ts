import type { TripListItem } from '@/records/trip';

import { formatCompactDateRange, formatTripDates } from '@/trips/words/formatCompactDateRange';
import { pickNextUpTripId, tripTimeStatus } from '@/trips/facts/tripTimeStatus';
import { groupTripsIntoSections, sortTripsPinnedFirst } from './tripSections';

const TODAY = '2025-03-03';
const trip = (id: number, from?: string, to?: string, more: Partial<TripListItem> = {}) => ({
  id,
  from_date: from,
  to_date: to,
  ...more,
});
const ids = (trips: TripListItem[]) => trips.map(({ id }) => id);

test('trips stand in sections, and only the upcoming ones are ordered by date', () => {
  const trips = [
    trip(1, '2025-02-20', '2025-03-02'),
    trip(2, '2025-04-01', '2025-04-05'),
    trip(3, undefined, '2025-03-10'),
    trip(4, '2025-03-01T08:00:00Z', '2025-03-03T08:00:00Z'),
    trip(5),
    trip(6, '2025-01-01', '2025-01-02', { pinned: true }),
    trip(7, '2025-03-05', '2025-03-06', { pinned: true, is_watched: true }),
    trip(8, '2024-03-01', '2024-03-02'),
  ];
  const sections = groupTripsIntoSections(trips, new Date(`${TODAY}T12:00`)).map(
    ({ key, trips }) => [key, ids(trips)],
  );
  expect(sections).toEqual([
    ['watching', [7]],
    ['pinned', [6]],
    ['upcoming', [4, 3, 2]],
    ['past', [1, 8]],
    ['undated', [5]],
  ]);
});

test.each([
  ['2025-03-01', '2025-03-05', { kind: 'active', day: 3, total: 5 }],
  ['2025-03-03', '2025-03-03', { kind: 'active', day: 1, total: 1 }],
  ['2025-03-04', undefined, { kind: 'upcoming', daysUntil: 1 }],
  // The clocks change in between.
  ['2025-04-02', '2025-04-04', { kind: 'upcoming', daysUntil: 30 }],
  ['2025-02-20', '2025-03-02', null],
  ['2025-03-01', undefined, null],
  [undefined, '2025-03-10', null],
])('a trip from %s to %s', (from, to, status) => {
  expect(tripTimeStatus(trip(1, from, to), TODAY)).toEqual(status);
});

test('next up is the trip under way, else the nearest, and never a watched one', () => {
  const soon = trip(1, '2025-03-04', '2025-03-05', { pinned: true });
  const watched = trip(2, '2025-03-01', '2025-03-05', { is_watched: true });
  const later = trip(3, '2025-03-09', '2025-03-10');
  const active = trip(4, '2025-03-02', '2025-03-05');
  const longer = trip(5, '2025-03-01', '2025-03-09');
  expect(pickNextUpTripId([later, watched, soon], TODAY)).toBe(1);
  expect(pickNextUpTripId([soon, active, longer], TODAY)).toBe(5);
  expect(pickNextUpTripId([watched, trip(6)], TODAY)).toBeNull();
});

test('after a pin the changed trip leads its kind, and past trips stand by their last change', () => {
  const at = (day: number) => ({ updated_at: `2025-02-0${day}T00:00:00Z` });
  const trips = [
    trip(1, '2025-01-01', '2025-01-02', at(1)),
    trip(2, '2025-01-01', '2025-01-02', at(3)),
    trip(3),
    trip(4, '2025-05-01', '2025-05-02'),
    trip(5, '2025-04-01', '2025-04-02'),
    trip(6, undefined, undefined, { pinned: true, ...at(5) }),
    trip(7, undefined, undefined, { pinned: true, ...at(1) }),
  ];
  expect(ids(sortTripsPinnedFirst(trips, TODAY, 7))).toEqual([7, 6, 5, 4, 2, 1, 3]);
  expect(ids(sortTripsPinnedFirst(trips, TODAY, 1))).toEqual([6, 7, 5, 4, 1, 2, 3]);
});

const plain = (text: string) => text.replace(/[\u2009\u202f\u00a0]/g, ' ');
const ranges = [
  ['2025-03-05', '2025-03-10', 'en', 'Mar 5 – 10'],
  ['2025-03-05', '2025-04-02', 'en', 'Mar 5 – Apr 2'],
  ['2025-03-05', '2025-03-05', 'en', 'Mar 5'],
  ['2024-12-28', '2025-01-03', 'en', 'Dec 28, 2024 – Jan 3, 2025'],
  ['2025-03-05T23:30:00Z', '', 'en', 'Mar 5, 2025'],
  ['', undefined, 'en', ''],
  ['2024-03-05', '2024-03-10', 'zh', '2024年3月5日 – 10日'],
];

test.each(ranges)('the range from %s to %s in "%s"', (from, to, locale, text) => {
  expect(plain(formatCompactDateRange(from, to, locale, 2025))).toBe(text);
});

test.each([
  ['en', 'Mar 5, 2001 - Mar 6, 2001', 'Mar 5, 2001'],
  ['de', '5.–6. März 2001', '5. März 2001'],
] as const)(
  'in "%s" the dates of a trip are %s, and a single day is named once',
  (locale, ...all) => {
    const dates = (to?: string) => formatTripDates(locale, '2001-03-05', to);
    expect([dates('2001-03-06'), dates('2001-03-05'), dates()]).toEqual([...all, null]);
  },
);

test.each([
  ...ranges,
  ['2024-03-05', '2024-03-10', 'en', 'Mar 5 – Mar 10, 2024'],
  ['2025-03-05', '2025-03-10', 'de', '5. März – 10. März'],
])('a phone without date ranges: from %s to %s in "%s"', (from, to, locale, text) => {
  const { prototype } = Intl.DateTimeFormat;
  const { formatRange } = prototype;
  Object.assign(prototype, { formatRange: undefined });
  try {
    expect(plain(formatCompactDateRange(from, to, locale, 2025))).toBe(text);
  } finally {
    Object.assign(prototype, { formatRange });
  }
});
