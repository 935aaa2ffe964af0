/*
 * Checks how the days of a trip get their numbers and dates, how many days a trip has, and which
 * day a point of the route stands for. Days may count from 0 or from 1, lie directly in the trip
 * or in its chapters, and have gaps. The first two tables run in a European and an American zone,
 * whose clocks change on different dates.
 */
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { DayItinerary, Trip } from '@/records/trip';

import { allDaysOf, dateOfDay, dayCountOf, dayNumberOf } from './tripDays';
import { dayOfPoint, onePointADay } from './tripRoute';

/**
 * Ids run from 100 by place in the list, which the route test below relies on. Without `numbers`,
 * `day_number` stays undefined and the number has to come from elsewhere.
 */
const days = (indexes: (number | null)[], numbers: number[] = []): DayItinerary[] =>
  indexes.map((day_index, i) => ({ id: 100 + i, day_index, day_number: numbers[i] }));

/** Each day as its number and its date. */
const read = (trip: Omit<Trip, 'id'>) => {
  // The number of a day depends on the whole list, since that shows whether the count starts at 0
  // or 1.
  const all = allDaysOf(trip);
  return all.map((day) => `${dayNumberOf(day, all)}: ${dateOfDay(day, trip)?.slice(5) ?? '-'}`);
};

const YEARS_END = { from_date: '2026-12-30' };
/**
 * An empty part makes a chapter that has no days yet.
 */
const chapters = (...parts: DayItinerary[][]) =>
  parts.map((day_itineraries, i) => ({ id: i, section_number: i + 1, day_itineraries }));

describe.each(['Europe/Rome', 'America/New_York'])('in %s', (zone) => {
  beforeAll(() => setTimeZone(zone));

  // A gap stays a gap: index 9 in a count from 1 is eight days after 24 October, so 1 November.
  // Days without an index are numbered by their place but get no date.
  test.each<[string, Omit<Trip, 'id'>, string[]]>([
    [
      'counted from 1, across the end of a year',
      { ...YEARS_END, day_itineraries: days([1, 2, 3]) },
      ['1: 12-30', '2: 12-31', '3: 01-01'],
    ],
    [
      'counted from 0, across the end of a year',
      { ...YEARS_END, day_itineraries: days([0, 1, 2]) },
      ['1: 12-30', '2: 12-31', '3: 01-01'],
    ],
    [
      'counted from 0, with numbers of their own',
      { ...YEARS_END, day_itineraries: days([0, 1, 2], [1, 2, 3]) },
      ['1: 12-30', '2: 12-31', '3: 01-01'],
    ],
    [
      'in chapters, the second still to be written, across the changes of clocks in spring',
      { from_date: '2026-03-07', trip_sections: chapters(days([0, 1]), [], days([22, 23])) },
      ['1: 03-07', '2: 03-08', '23: 03-29', '24: 03-30'],
    ],
    [
      'across the changes of clocks in autumn, with a gap',
      { from_date: '2026-10-24', day_itineraries: days([1, 2, 3, 9, 10]) },
      ['1: 10-24', '2: 10-25', '3: 10-26', '9: 11-01', '10: 11-02'],
    ],
    ['without dates', { day_itineraries: days([0, 1]) }, ['1: -', '2: -']],
    [
      'that say nothing of themselves',
      { ...YEARS_END, day_itineraries: days([null, null]) },
      ['1: -', '2: -'],
    ],
  ])('days %s', (_, trip, expected) => expect(read(trip)).toEqual(expected));

  // The trip's own count wins over its dates: 5, though the dates span 3. A count of 0 is passed
  // over for the dates; then a nested trip or the listed days can tell, and an empty trip gives
  // null.
  test.each<[number | null, Omit<Trip, 'id'>]>([
    [5, { no_of_days: 5, from_date: '2026-03-28', to_date: '2026-03-30' }],
    [3, { no_of_days: 0, from_date: '2026-03-28', to_date: '2026-03-30' }],
    [4, { from_date: '2026-03-28', trip: { no_of_days: 4 } }],
    [2, { day_itineraries: days([0, 1]) }],
    [null, {}],
  ])('%p days has the trip %j', (count, trip) => expect(dayCountOf(trip)).toBe(count));
});

test('a point stands for its own day, and one without for that at its place', () => {
  const three = days([0, 1, 2]);
  const at = (...ids: (number | null)[]) => ids.map((day_itinerary_id) => ({ day_itinerary_id }));
  const daysOf = (route: ReturnType<typeof at>) =>
    route.map((point, i) => dayNumberOf(dayOfPoint(point, i, three)!, three));
  // Two points each for the first two days and one for the third: one point a day leaves three of
  // the five.
  const busy = at(100, 100, 101, 101, 102);
  expect(daysOf(busy)).toEqual([1, 1, 2, 2, 3]);
  expect(onePointADay(busy)).toEqual([busy[1], busy[3], busy[4]]);
  // The null takes the day at its place, the first. 102 names the third day although it stands
  // second, and the unknown 9 falls back to its place, the third.
  expect(daysOf(at(null, 102, 9))).toEqual([1, 3, 3]);
  // Points without a day are not merged with each other, so both remain.
  expect(onePointADay(at(null, null))).toHaveLength(2);
});
