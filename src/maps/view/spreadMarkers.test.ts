/*
 * Checks that `spreadMarkers` parts nine markers at one place and leaves a distant tenth alone.
 */
import type { Point } from '@/platform/map/map.types';

import { pixelOf } from './mapPoints';
import { spreadMarkers } from './spreadMarkers';

const ROME: Point = [12.49, 41.89];
const VENICE: Point = [12.33, 45.43];

test('markers in one place step aside until each can be read, and only they do', () => {
  const points = [...Array.from({ length: 9 }, () => ROME), VENICE];
  const offsets = spreadMarkers(points, 6);
  const places = points.map((point, i) => {
    const [x, y] = pixelOf(point, 6);
    return [x + offsets[i][0], y + offsets[i][1]];
  });
  // Each pair is measured once, so ten markers give 45 gaps. The smallest must exceed 32, the
  // width of a marker, for none to overlap.
  const gaps = places.flatMap(([x, y], i) =>
    places.slice(i + 1).map(([a, b]) => Math.hypot(a - x, b - y)),
  );
  expect(Math.min(...gaps)).toBeGreaterThan(32);
  expect(Math.max(...offsets.map(([x, y]) => Math.hypot(x, y)))).toBeLessThan(70);
  expect(offsets[9]).toEqual([0, 0]);
});
