/*
 * Checks progress along a route that crosses the 180° meridian.
 */
import { followedRoute } from './followedRoute';
import { progressOnRoute } from './routeProgress';

test('a road in Fiji goes on beyond the date line', () => {
  const at = (longitude: number) => ({ latitude: -16.8, longitude });
  const segments = [{ startIndex: 0, endIndex: 1, distance: 2000, duration: 200 }];
  const route = followedRoute({ path: [at(179.99), at(-179.99)], segments });
  const { progress } = progressOnRoute(at(-179.9999), route, { mode: 'DRIVING' });
  expect(progress.isOffRoute).toBe(false);
  // Just over half of the 0.02 degrees is done; precision -2 allows under 50 metres either way.
  expect(progress.remainingDistance).toBeCloseTo(1000, -2);
});
