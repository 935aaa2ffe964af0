import { roadGraphStore } from '@/maps/streets/streetFiles';
import {
  ALL,
  ONE_WAY,
  positionAt,
  type Spot,
  type Street,
  streetsOf,
} from '@/maps/streets/streets.testkit';
import { metresBetween } from '@/trips/facts/position';

import { createRoadFileRouter } from './streetRouter';
import type { TravelMode } from './travel';

/** Half round the world, in metres: here is the date line. */
const LINE = Math.PI * 6_371_000;

/** One street goes north, another one east from its end, both 200 m long. A third goes south beside the first. */
const spots: Spot[] = [
  [0, 0],
  [0, 200],
  [200, 200],
  [40, 200],
  [40, 0],
  [0, 600],
  [40, 600],
  [40, 300],
  [LINE - 2000, 0],
  [50 - LINE, 0],
];
const oneWay: Street[] = [
  [0, 1, ONE_WAY],
  [1, 2, ALL],
];
const open: Street[] = [
  [0, 1, ALL],
  [1, 2, ALL],
];
const sideBySide: Street[] = [
  [0, 1, ALL],
  [1, 3, ALL],
  [3, 4, ALL],
];
const long: Street[] = [
  [0, 5, ALL],
  [5, 6, ALL],
  [6, 7, ALL],
];
const overTheLine: Street[] = [[8, 9, ALL]];

test.each<[string, TravelMode, Street[], Spot, Spot, number | null]>([
  ['straight on', 'WALKING', open, [3, 60], [-8, 130], 70],
  ['back', 'WALKING', open, [3, 130], [-8, 60], 70],
  ['by car, too', 'DRIVING', open, [3, 130], [-8, 60], 70],
  ['with a one-way', 'DRIVING', oneWay, [3, 60], [-8, 130], 70],
  ['never against it', 'DRIVING', oneWay, [3, 130], [-8, 90], null],
  ['not through the houses', 'DRIVING', sideBySide, [0, 130], [40, 130], 180],
  ['nor from a long street', 'WALKING', long, [0, 20], [40, 300], 960],
  ['round the corner', 'WALKING', open, [3, 140], [70, 205], 130],
  ['over the date line', 'WALKING', overTheLine, [LINE - 2000, 0], [LINE - 100, 400], 2477],
])(
  'within a block the phone leads on its own streets: %s',
  async (_, mode, streets, from, to, metres) => {
    jest.spyOn(roadGraphStore, 'getRoadGraph').mockResolvedValue(await streetsOf(spots, streets));
    const findWay = createRoadFileRouter({ type: 'user_trip', id: 1 })!;
    const way = await findWay(positionAt(from), positionAt(to), mode);
    const length = way?.path
      .slice(1)
      .reduce((sum, point, i) => sum + metresBetween(way.path[i], point), 0);
    if (metres === null) expect(way).toBeNull();
    else expect(Math.abs(length! - metres)).toBeLessThan(5);
  },
);
