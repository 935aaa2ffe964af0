/*
 * Checks the check-in and check-out dates of a stay, which come from the nights in a row at the
 * same place and the date of the day shown.
 */
import type { DayItinerary } from '@/records/trip';

import { stayDates } from './stayDates';

const day = (day_index: number, place_key: string | null, date?: string): DayItinerary => ({
  id: 100 + day_index,
  day_index,
  date,
  stay: place_key ? { kind: 'hotel', place_key } : null,
});
/**
 * Place b covers days 2 to 4. With day 1 on 8 May, check-in is on the 9th and check-out on the
 * 12th, the morning after the last night; the return to a on day 5 is another stay.
 */
const fromOne = [day(1, 'a'), day(2, 'b'), day(3, 'b'), day(4, 'b'), day(5, 'a')];

test.each<[string, DayItinerary, string | null, DayItinerary[], string | null]>([
  [
    'three nights, seen from the second',
    fromOne[2],
    '2024-05-08',
    fromOne,
    '2024-05-09 2024-05-12',
  ],
  ['days that count from 0', day(1, 'b'), '2024-05-08', [day(0, 'b')], '2024-05-08 2024-05-10'],
  ['a trip without dates', day(3, 'b', '2024-05-10'), null, fromOne, '2024-05-09 2024-05-12'],
  ['no date at all', day(3, 'b'), null, fromOne, null],
  ['no stay', day(3, null), '2024-05-08', fromOne, null],
  // The trip's copy of the day still has the hotel of yesterday.
  ['a hotel that has just changed', day(3, 'new'), '2024-05-08', fromOne, '2024-05-10 2024-05-11'],
])('check-in and check-out: %s', (_, shown, from_date, day_itineraries, dates) => {
  const found = stayDates(shown, { id: 1, from_date, day_itineraries });
  expect(found && `${found.checkIn} ${found.checkOut}`).toBe(dates);
});
