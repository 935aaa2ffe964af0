import { pixelOf } from '@/maps/view/mapPoints';
import type { Point } from '@/platform/map/map.types';

/** Half the width of a marker without its name, and with it. */
const [PLAIN, NAMED] = [17, 80];
const HEIGHT = 36;

/** Which of the markers on a map have room for their names: none hides another. */
export function roomForNames(points: Point[], zoom: number): boolean[] {
  const places = points.map((point) => pixelOf(point, zoom));
  const named: boolean[] = [];
  places.forEach(([x, y], i) => {
    named[i] = places.every(([otherX, otherY], j) => {
      const apart = NAMED + (named[j] ? NAMED : PLAIN);
      return i === j || Math.abs(x - otherX) >= apart || Math.abs(y - otherY) >= HEIGHT;
    });
  });
  return named;
}
