/*
 * Checks the pure rules behind the list of unpinned stays: which positions count, how nights are
 * joined into runs, and which row stands for a stay.
 */
import type { DayItinerary, Place } from '@/records/trip';

import { hasCoordinates, stayRowId, unpinnedNights } from './unpinnedNights';

test('a place is on the map with any position but zero and zero', () => {
  // Takes `unknown` and casts it, since records may hold positions as text or null, which the type
  // might not allow.
  const has = (latitude: unknown, longitude: unknown) =>
    hasCoordinates({ latitude, longitude } as Place);
  expect([has(38.7, -9.1), has('38.7', '-9.1'), has(0, 10)]).toEqual([true, true, true]);
  // Empty text and null would both turn into 0 as numbers and pass beside a 10, so they have to be
  // refused before the conversion.
  expect([has(0, 0), has('', 10), has(null, 10), has('north', 10)]).toEqual(Array(4).fill(false));
  expect([hasCoordinates(null), hasCoordinates('Hotel')]).toEqual([false, false]);
});

const inn = { id: 7, name: ' Inn ' };
/**
 * Day ids are 100 plus the index, so "103 Inn 3 4" reads as day 103, nights 3 to 4.
 */
const night = (day_index: number, place: Place, more: Partial<DayItinerary> = {}) => ({
  id: 100 + day_index,
  day_index,
  location_for_sleep: place,
  ...more,
});
const nightsOf = (days: DayItinerary[]) =>
  unpinnedNights(days).map(({ dayId, name, firstNight, lastNight }) =>
    [dayId, name, firstNight, lastNight].join(' '),
  );

test('nights in a row at one place are one stay', () => {
  // Given in reverse, to show that the nights are sorted first and that the name is trimmed.
  expect(nightsOf([night(4, inn), night(3, inn)])).toEqual(['103 Inn 3 4']);
  const pinned = { id: 8, latitude: 38, longitude: -9 };
  expect(nightsOf([night(3, inn), night(4, pinned), night(5, inn)])).toEqual([
    '103 Inn 3 3',
    '105 Inn 5 5',
  ]);
  expect(nightsOf([night(3, inn, { overnight_aboard: true })])).toEqual([]);
});

test('the row of a stay is the last one with its place', () => {
  const [{ stopKey }] = unpinnedNights([night(1, inn)]);
  const row = (...destinations: object[]) => stayRowId({ id: 1, destinations }, stopKey);
  // Two stops share id 7. The later one wins, and the last of its list of rows, 3, goes before its
  // single row, 2.
  expect(
    row(
      { id: 7, trip_day_destination_id: 1 },
      { id: 7, trip_day_destination_ids: [2, 3], trip_day_destination_id: 2 },
      { id: 9, trip_day_destination_id: 4 },
    ),
  ).toBe(3);
  expect(row({ id: 9, trip_day_destination_id: 4 })).toBeNull();
});
