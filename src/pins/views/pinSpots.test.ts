import { pixelOf } from '@/maps/view/mapPoints';
import type { Room } from '@/maps/view/spreadMarkers';
import type { Point } from '@/platform/map.types';

import { pinSpots } from './pinSpots';

const ZOOM = 14;
const around = (count: number, radius: number): Point[] =>
  Array.from({ length: count }, (_, i) => [
    12.49 + radius * Math.cos(i * 2.4) * Math.sqrt(i),
    41.89 + radius * Math.sin(i * 2.4) * Math.sqrt(i),
  ]);

test('in a crowd every pin can be reached, and none covers a stop', () => {
  const stops = around(6, 0.002).map((point): Room => ({ place: pixelOf(point, ZOOM), width: 32 }));
  const pins = around(30, 0.0015).map((point, id) => ({ id, point, width: 34, lift: 23 }));
  const spots = pinSpots(pins, stops, ZOOM);
  expect(spots.flatMap((spot) => spot.pins.map(({ id }) => id)).sort((a, b) => a - b)).toEqual(
    pins.map(({ id }) => id),
  );
  const drawn = spots.map(({ at, aside: [right, down] }) => {
    const [x, y] = pixelOf(at, ZOOM);
    return [x + right, y + down - 23];
  });
  const gaps = drawn.flatMap(([x, y], i) =>
    [...stops.map(({ place }) => place), ...drawn.slice(i + 1)].map(([a, b]) =>
      Math.hypot(a - x, b - y),
    ),
  );
  expect(Math.min(...gaps)).toBeGreaterThan(30);
});
