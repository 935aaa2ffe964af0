/*
 * Checks that December counts with January, that the south is half a year apart and that the
 * tropics have no season.
 */
import { seasonAt } from './season';

test.each([
  [1, 41.9, 'winter'],
  [3, 41.9, 'spring'],
  [11, 41.9, 'fall'],
  [12, 41.9, 'winter'],
  [12, -33.9, 'summer'],
  [4, -33.9, 'fall'],
  [7, 1.3, null],
])('month %i at latitude %f is %s', (month, latitude, season) => {
  expect(seasonAt(month, latitude)).toBe(season);
});
