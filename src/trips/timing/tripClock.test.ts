import { setTimeZone } from '@/core/tools/timeZone.testkit';

import { tripClock, zonedTimeToEpoch } from './tripClock';

beforeAll(() => setTimeZone('America/New_York'));

test.each<[string, number, string | null, string]>([
  ['2024-06-01', 1500, 'Asia/Tokyo', '2024-06-01T16:00'],
  ['2024-06-01', -30, 'Asia/Tokyo', '2024-05-31T14:30'],
  // In the hour that clocks skip, and in the one that comes twice.
  ['2024-03-31', 150, 'Europe/Berlin', '2024-03-31T01:30'],
  ['2024-10-27', 150, 'Europe/Berlin', '2024-10-27T01:30'],
  ['2024-03-10', 150, 'America/New_York', '2024-03-10T06:30'],
  ['2024-11-03', 90, 'America/New_York', '2024-11-03T05:30'],
  ['2024-11-03', 600, 'America/New_York', '2024-11-03T15:00'],
  // Without a zone that the phone knows, by the phone's own.
  ['2024-06-01', 600, 'Mars/Olympus', '2024-06-01T14:00'],
  ['2024-06-01', 600, null, '2024-06-01T14:00'],
])('%s, minute %d in %s', (date, minutes, zone, expected) => {
  expect(zonedTimeToEpoch(date, minutes, zone)).toBe(Date.parse(`${expected}Z`));
});

test('reads the clock where the trip is', () => {
  const now = new Date('2024-06-01T16:05:40Z');
  expect(tripClock(now, 'Asia/Tokyo')).toEqual({ minutes: 65, dayKey: 'su', date: '2024-06-02' });
  expect(tripClock(now, 'Mars/Olympus')).toEqual({
    minutes: 725,
    dayKey: 'sa',
    date: '2024-06-01',
  });
  expect(zonedTimeToEpoch('2024-6-1', 0, 'Asia/Tokyo')).toBeNull();
});
