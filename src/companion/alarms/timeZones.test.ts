/*
 * Checks how an alarm's time reads on a phone set to another zone, and when two zones count as
 * different.
 */
import { zonedTimeToEpoch } from '@/trips/timing/tripClock';

import { differsFromDevice, phoneClock, zoneLabel } from './timeZones';

const at = (date: string, minutes: number, zone: string) => zonedTimeToEpoch(date, minutes, zone)!;

// 480 in Tokyo is 23:00 UTC of the day before, which is 16:00 in Los Angeles, hence the −1.
test.each([
  ['Asia/Tokyo', 480, 'America/Los_Angeles', '16:00 (−1)'],
  ['America/New_York', 1410, 'Europe/Paris', '05:30 (+1)'],
  ['Europe/Paris', 480, 'Europe/Rome', '08:00'],
])('on a trip in %s the phone shows its own time', (zone, minutes, phoneZone, shown) => {
  expect(phoneClock(at('2024-06-01', minutes, zone), '2024-06-01', phoneZone)).toBe(shown);
});

test('zones differ where their clocks do, on that day', () => {
  const summer = at('2024-07-01', 720, 'UTC');
  const winter = at('2024-01-01', 720, 'UTC');
  // Paris is an hour ahead of Lagos in summer only. A zone nobody knows counts as no different.
  expect(differsFromDevice('Europe/Paris', summer, 'Africa/Lagos')).toBe(true);
  expect(differsFromDevice('Europe/Paris', winter, 'Africa/Lagos')).toBe(false);
  expect(differsFromDevice('Mars/Olympus', summer, 'Africa/Lagos')).toBe(false);
  expect(zoneLabel('Asia/Kolkata', summer)).toBe('GMT+5:30');
  expect(zoneLabel('Mars/Olympus', summer)).toBe('Mars/Olympus');
});
