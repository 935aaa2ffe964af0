/*
 * Checks which points thinning keeps, and that its work stays bounded on a hostile line.
 */
import { simplifyPathForAnimation } from './simplifyPath';

const path = (count: number, latitude: (i: number) => number) =>
  Array.from({ length: count }, (_, i) => ({ latitude: latitude(i), longitude: i / 1e5 }));

test('keeps the ends of a line and its bends', () => {
  const bent = path(5000, (i) => Math.abs(i - 2000) / 1e5);
  expect(simplifyPathForAnimation(bent)).toEqual([bent[0], bent[2000], bent[4999]]);
});

test('a long zigzag takes no longer than other lines', () => {
  // Twice as many points as the target, so nothing is sampled beforehand and the splitting has to
  // cope with all 100,000.
  const zigzag = path(100_000, (i) => (i % 2) / 100);
  const begun = process.cpuUsage();
  expect(simplifyPathForAnimation(zigzag, 50_000).length).toBeGreaterThan(10_000);
  // Splitting off one point at a time takes minutes.
  expect(process.cpuUsage(begun).user / 1000).toBeLessThan(4000);
});
