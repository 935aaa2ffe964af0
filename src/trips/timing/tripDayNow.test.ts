import { setTimeZone } from '@/core/tools/timeZone.testkit';

import { isTripOver, tripDayNow } from './tripDayNow';

const TOKYO = 'Asia/Tokyo';
const LISBON = 'Europe/Lisbon';
const HOME = 'America/Los_Angeles';

/** From 2 to 4 May. */
const tripTo = (...zones: string[]) => ({
  from_date: '2026-05-02',
  to_date: '2026-05-04',
  timezone: zones[0],
  day_itineraries: zones.map((timezone, i) => ({
    id: i,
    day_index: i + 1,
    destinations: [{ name: 'Museum', timezone }],
  })),
});

test.each([
  ['the evening before', LISBON, [LISBON], '2026-05-01T23:59+01:00', null],
  ['the first minute', LISBON, [LISBON], '2026-05-02T00:00+01:00', 1],
  ['a night on the way', LISBON, [LISBON], '2026-05-03T00:20+01:00', 2],
  ['the night after the last day', LISBON, [LISBON], '2026-05-05T00:20+01:00', 3],
  ['before that morning', LISBON, [LISBON], '2026-05-05T05:30+01:00', 3],
  [
    'before that morning, on a clock far ahead',
    'Pacific/Auckland',
    [HOME],
    '2026-05-05T05:30-07:00',
    3,
  ],
  ['the morning after', LISBON, [LISBON], '2026-05-05T09:00+01:00', null],
  ['the first morning, on the clock of home', HOME, [TOKYO], '2026-05-02T07:00+09:00', 1],
  ['the last evening, on a clock ahead', TOKYO, [LISBON], '2026-05-04T21:00+01:00', 3],
  ['the night after it, on a clock ahead', TOKYO, [LISBON], '2026-05-05T00:20+01:00', 3],
  ['on the way there, by the phone alone', TOKYO, [LISBON], '2026-05-02T06:00+09:00', 1],
  ['the last evening behind the place it began', HOME, [TOKYO, HOME], '2026-05-04T20:00-07:00', 3],
  ['its day in the second country', TOKYO, [HOME, TOKYO], '2026-05-03T09:00+09:00', 2],
  ['a trip of which nobody knows where', LISBON, [], '2026-05-04T23:00+01:00', 3],
])('%s: with the phone in %s, at %j, %s is day %j', (_, phone, zones, now, day) => {
  setTimeZone(phone);
  const trip = tripTo(...zones);
  expect(tripDayNow(trip, new Date(now))).toBe(day);
  expect(isTripOver(trip, new Date(now))).toBe(day === null && now > trip.to_date);
});

test('a trip without dates is never under way', () =>
  expect(tripDayNow({ from_date: null, to_date: null })).toBeNull());
