/*
 * Checks that trip dates are handled as calendar days on the phone, whatever its time zone, and
 * that they are written in the language of the app. The date arithmetic runs once in each of three
 * zones, since an error of an hour around midnight shows only in some of them.
 */
import { setTimeZone } from '@/core/tools/timeZone.testkit';

import { formatDate, getLocaleForDateFormatting } from '../words/formatDate';
import {
  calculateDuration,
  calculateEndDate,
  currentTripDayIndex,
  isTripActiveOn,
  isTripPast,
  parseLocalDate,
  toLocalDateString,
} from './tripDates';

describe.each(['UTC', 'America/New_York', 'Pacific/Auckland'])('in %s', (zone) => {
  beforeAll(() => setTimeZone(zone));

  // Only the leading number of each field is read, so a time and its zone are ignored. 30 February
  // rolls over to 1 March.
  test.each([
    ['2024-03-10', '2024-03-10'],
    ['2024-3-5', '2024-03-05'],
    ['2024-05-01T10:00:00Z', '2024-05-01'],
    ['2024-02-30', '2024-03-01'],
    ['2024-xx-01', ''],
    ['soon', ''],
    ['', ''],
  ])('%s is the local day %s', (text, day) => {
    const date = parseLocalDate(text);
    expect(toLocalDateString(date)).toBe(day);
    expect(date?.getHours() ?? 0).toBe(0);
  });

  test('lengths count calendar days, also across a change of the clocks', () => {
    // In New York the clocks go forward on 10 March 2024, so these midnights lie 95 hours apart.
    // Rounding makes that 4 days, and counting both ends gives 5.
    expect(calculateDuration('2024-03-08', '2024-03-12')).toBe(5);
    // Auckland sets its clocks back on 7 April 2024, which makes this span an hour longer than ten
    // full days.
    expect(calculateDuration('2024-03-30', '2024-04-09')).toBe(11);
    expect(calculateDuration('2024-04-02', '2024-04-02')).toBe(1);
    expect(calculateDuration('2024-04-02', '2024-04-01')).toBeNull();
    expect(calculateEndDate('2024-01-30', 3)).toBe('2024-02-01');
    expect(calculateEndDate('2024-04-06', 2)).toBe('2024-04-07');
    expect(calculateEndDate('2024-01-30', 0)).toBeNull();
  });

  test.each([
    ['2024-04-01T23:59', false, false, null],
    ['2024-04-02T00:00', false, true, 1],
    ['2024-04-08T23:59', false, true, 7],
    ['2024-04-09T00:00', true, false, null],
  ])('a trip from 2 to 8 April, seen at %s', (local, past, active, day) => {
    // A date and time without a zone is read as local time, so the same rows hold in each zone.
    const now = new Date(local);
    expect(isTripPast('2024-04-02', '2024-04-08', now)).toBe(past);
    expect(isTripActiveOn('2024-04-02', '2024-04-08', now)).toBe(active);
    expect(currentTripDayIndex('2024-04-02', '2024-04-08', now)).toBe(day);
  });
});

test('dates are written in the language of the app, with the year when it is another', () => {
  // Taken from the running clock, so that the first expectation, without a year, holds in any
  // year.
  const thisYear = new Date().getFullYear();
  expect(formatDate(`${thisYear}-05-01`, {}, () => 'en')).toBe('May 1');
  expect(formatDate('2019-05-01', {}, () => 'en')).toBe('May 1, 2019');
  expect(formatDate('2019-05-01', { month: 'long' }, () => 'de')).toBe('1. Mai 2019');
  expect(formatDate('2019-05-01', {}, 'ar-EG')).toMatch(/^1 .+ 2019$/);
  expect(formatDate('never', {}, 'en')).toBe('');
  expect(getLocaleForDateFormatting('nl')).toBe('en-US');
});
