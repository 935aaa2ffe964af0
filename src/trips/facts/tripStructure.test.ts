import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { DayItinerary, Trip, TripSection } from '@/records/trip';

import {
  findDayInTrip,
  findTodayAndTomorrowDays,
  isLongTrip,
  selectInitialSection,
  shouldPollTrip,
  shouldUpdateTripData,
} from './tripStructure';

const days = (...indexes: number[]): DayItinerary[] =>
  indexes.map((day_index) => ({ id: 100 + day_index, day_index }));

const chapter = (section_number: number, done: boolean, indexes: number[] = []): TripSection => ({
  id: section_number,
  section_number,
  completed_at: done ? '2026-01-01T00:00:00Z' : null,
  day_itineraries: days(...indexes),
});

describe.each([
  ['from 0', days(0, 1, 2)],
  ['from 1', days(1, 2, 3)],
])('today in a trip that counts its days %s', (_name, day_itineraries) => {
  const trip: Trip = {
    id: 1,
    from_date: '2026-03-10',
    to_date: '2026-03-11',
    day_itineraries,
  };
  const [first, second] = day_itineraries.map((day) => day.id);

  test.each([
    ['2026-03-06', null, null, null],
    ['2026-03-07', null, null, 3],
    ['2026-03-08', null, null, 2],
    ['2026-03-09', null, first, null],
    ['2026-03-10', first, second, null],
    ['2026-03-11', second, null, null],
    ['2026-03-12', null, null, null],
  ])('on %s', (date, today, tomorrow, ahead) => {
    const found = findTodayAndTomorrowDays(trip, date);
    expect([found.today?.id ?? null, found.tomorrow?.id ?? null]).toEqual([today, tomorrow]);
    expect(found.upcoming?.daysUntilStart ?? null).toBe(ahead);
    if (ahead) expect(found.upcoming).toMatchObject({ id: first, date: '2026-03-10' });
  });
});

test('a trip three days ahead is announced in the week when clocks go back', () => {
  setTimeZone('America/New_York');
  const trip = { id: 1, from_date: '2026-11-03', day_itineraries: days(1) };
  const found = findTodayAndTomorrowDays(trip, '2026-10-31');
  expect(found.upcoming?.daysUntilStart).toBe(3);
});

test('the chapter of today opens first, then that of tomorrow, then the first written one', () => {
  const chapters = [chapter(2, true, [3, 4]), chapter(1, true, [1, 2]), chapter(3, false, [5])];
  const opened = (start: string | null, today = '2026-05-03') =>
    selectInitialSection(chapters, start, today)?.section_number;
  expect(opened('2026-05-01')).toBe(2);
  expect(opened('2026-05-02')).toBe(1);
  expect(opened('2026-05-04')).toBe(1);
  expect(opened('2026-04-29')).toBe(1);
  expect(opened(null)).toBe(1);
  expect(selectInitialSection([chapter(2, false), chapter(1, false)], null, '2026-05-03')?.id).toBe(
    2,
  );
});

test('a trip is long with chapters or with more than seven days', () => {
  expect(isLongTrip({ id: 1, no_of_days: 7 })).toBe(false);
  expect(isLongTrip({ id: 1, no_of_days: 8 })).toBe(true);
  expect(isLongTrip({ id: 1, no_of_days: 3, trip_sections: [chapter(1, true)] })).toBe(true);
});

test('a trip is asked for again only while the backend writes it', () => {
  const half = [chapter(1, true), chapter(2, false)];
  expect(shouldPollTrip({ id: 1, type: 'user_trip', state: 'planning' }, false)).toBe(false);
  expect(shouldPollTrip({ id: 1, type: 'trip', state: 'created' }, false)).toBe(true);
  expect(shouldPollTrip({ id: 1, type: 'trip', state: 'planned' }, true, half)).toBe(true);
  expect(shouldPollTrip({ id: 1, type: 'trip', state: 'planned' }, false, half)).toBe(false);
  expect(shouldPollTrip({ id: 1, type: 'trip', state: 'plan_failed' }, true, half)).toBe(false);

  const shown: Trip = { id: 1, state: 'planning', no_of_days: 9, trip_sections: half };
  const next = [chapter(1, true), chapter(2, true, [5])];
  expect(shouldUpdateTripData(shown, shown, half, true)).toBe(false);
  expect(shouldUpdateTripData({ ...shown, trip_sections: next }, shown, half, true)).toBe(true);
  expect(shouldUpdateTripData({ ...shown, state: 'planned' }, shown, half, true)).toBe(true);
});

test('a day is found in the chapters before the trip itself', () => {
  const trip: Trip = { id: 1, day_itineraries: days(1, 2) };
  const chapters = [{ ...chapter(1, true), day_itineraries: [{ id: 102, name: 'whole' }] }];
  expect(findDayInTrip(102, trip, true, chapters)?.name).toBe('whole');
  expect(findDayInTrip(101, trip, true, chapters)?.day_index).toBe(1);
  expect(findDayInTrip(7, trip, false)).toBeNull();
});
