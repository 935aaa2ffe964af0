import { startDayOf } from './startDay';

const places = (...longitudes: number[]) =>
  longitudes.map((longitude, i) => ({ latitude: 1, longitude, day_itinerary_id: i + 1 }));
const days = (...stops: number[]) => stops.map((stops_count, i) => ({ id: i + 1, stops_count }));
const undated = {};
const may = { from_date: '2027-05-01', to_date: '2027-05-03' };

test.each([
  ['a trip that moves on is seen whole', places(1, 2, 3), days(3, 3, 3), undated, null],
  ['one of a single day by that day', places(1), days(2), undated, 1],
  ['but not by one stop', places(1), days(1), undated, null],
  ['one under way by today', places(1, 2, 3), days(3, 2, 3), may, 2],
  [
    'as it is where the trip is',
    places(1, 2, 3),
    days(3, 2, 3),
    { ...may, timezone: 'Pacific/Pago_Pago' },
    1,
  ],
  ['unless there is nothing to fly to', places(1, 2, 3), days(3, 1, 3), may, null],
  [
    'one that stays by its fullest first day',
    places(1, 1, 1, 5, 6, 7),
    days(2, 3, 4, 1, 1, 1),
    undated,
    2,
  ],
  [
    'three days of seven are a long stay',
    places(1, 1, 1, 4, 5, 6, 7),
    days(3, 3, 3, 3, 3, 3, 3),
    undated,
    1,
  ],
  ['two are none', places(1, 1, 3, 4, 5, 6, 7), days(3, 3, 3, 3, 3, 3, 3), undated, null],
])('%s', (_what, route, tripDays, dates, expected) => {
  expect(startDayOf(route, tripDays, dates, new Date(2027, 4, 2))).toBe(expected);
});
