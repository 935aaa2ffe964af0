import type { OpenWindow, ParsedOpenHours, WeekHours } from '@/records/destination';

import { weekdayKeyOf } from './calendarDate';
import { dayWindows, hasKnownHours, hoursForDate, stopOnDate } from './openHours';

const every = (...windows: OpenWindow[]): WeekHours =>
  Object.fromEntries(['mo', 'tu', 'we', 'th', 'fr', 'sa', 'su'].map((day) => [day, windows]));
const regular = { hours: every([540, 1020]) };
const SUMMER: OpenWindow = [540, 1200];
const winter = { from: '12-15', to: '01-15', closed: true, is_24_7: true };
const museum: ParsedOpenHours = {
  version: '2',
  regular,
  seasons: [
    { from: '6-1', to: '12-31', closed: true },
    winter,
    { from: '06-01', to: '08-31', hours: every([600, 660]) },
    { from: '07-01', to: '07-31', hours: every(SUMMER), confirmed_by: 'a visitor' },
  ],
  observations: [
    { from: '2025-13-01', to: '2025-12-31', days: {} },
    { from: '2025-03-01T00:00:00Z', to: '2025-03-03', days: { '2025-03-01': [[700, 800]] } },
  ],
};

test.each<[string, ParsedOpenHours, OpenWindow[]]>([
  ['2025-05-05', museum, [[540, 1020]]],
  ['2025-06-05', museum, [[600, 660]]],
  ['2025-07-05', museum, [SUMMER]],
  ['2024-12-14', museum, [[540, 1020]]],
  ['2024-12-31', museum, []],
  ['2025-01-15', museum, []],
  ['2025-01-16', museum, [[540, 1020]]],
  ['2025-03-01', museum, [[700, 800]]],
  ['2025-03-02', museum, []],
  ['2025-05-05', { version: 2, regular: { is_24_7: true } }, [[0, 1440]]],
  ['2025-05-05', { version: 2, regular: {} }, [[0, 1440]]],
  ['2025-05-05', { hours: { tu: [[540, 1020]] } }, []],
])('on %s a place is open as its season and its own date say', (date, hours, expected) => {
  expect(dayWindows(hoursForDate(hours, date), weekdayKeyOf(date))).toEqual(expected);
});

test('hours that were read for one date stay those of that date', () => {
  const july = stopOnDate({ parsedOpenHours: museum }, '2025-07-01');
  expect(stopOnDate(july, '2025-12-25')).toBe(july);
  expect(hasKnownHours(july)).toBe(true);
  expect(hasKnownHours(stopOnDate({ parsedOpenHours: { version: 2 } }, '2025-07-01'))).toBe(false);
});
