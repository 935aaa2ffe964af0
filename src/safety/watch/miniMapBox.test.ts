/*
 * Pins the west, south, east and north edges of the box for a traveller alone, near a stop and
 * across the date line.
 */
import { miniMapBox } from './miniMapBox';

test.each([
  ['alone', [38, -9], null, [-9.01, 37.99, -8.99, 38.01]],
  ['beside a stop', [38, -9], [38.1, -9.2], [-9.32, 37.94, -8.88, 38.16]],
  ['across the date line', [0, 179.9], [0, -179.9], [-180.22, -0.01, -179.78, 0.01]],
] as const)('shows the traveller %s', (_what, here, stop, box) => {
  const at = ([latitude, longitude]: readonly [number, number]) => ({ latitude, longitude });
  // Floating-point sums rarely match exactly.
  miniMapBox(at(here), stop && at(stop)).forEach((edge, i) => expect(edge).toBeCloseTo(box[i]));
});
