import * as direction from '@/platform/language/direction';
import { even } from '@/platform/map/map.types';

import { mapFrame } from './mapFrame';
import { boxAround, fitted, pointsAround } from './mapPoints';
import { buildMarkerGroups } from './markerGroups';
import { placeStops } from './placeStops';

/** The map of a day on a small phone. */
const room = { width: 328, height: 190 };
const NAMED = 160;

/** Its buttons: three at the end of its top, one at the start of its foot. */
const buttons = (isRtl: boolean) => {
  const [start, end] = isRtl ? [room.width - 56, 12] : [12, room.width - 56];
  return [
    [end, 12],
    [end, 64],
    [end, 116],
    [start, room.height - 56],
  ];
};

const ways: [string, [east: number, north: number][]][] = [
  [
    'along a river',
    [
      [0, 1],
      [-1, 0],
      [3, 1],
      [5, 2],
      [11, 3],
      [13, 4],
    ],
  ],
  [
    'up a valley',
    [
      [0, 0],
      [1, 4],
      [0, 8],
      [2, 12],
    ],
  ],
  [
    'down to the sea',
    [
      [0, 9],
      [4, 6],
      [8, 3],
      [13, 0],
    ],
  ],
  [
    'round a square',
    [
      [0, 0],
      [0, 9],
      [12, 9],
      [12, 0],
    ],
  ],
];

describe.each(ways)('a day %s', (_, corners) => {
  test.each([false, true])(
    'has no marker and no name under a button (right to left: %s)',
    (isRtl) => {
      jest.spyOn(direction, 'isRightToLeft').mockReturnValue(isRtl);
      const stops = corners.map(([east, north], i) => ({
        stop_key: `d:${i}`,
        name: `Stop ${i}`,
        latitude: 38.69 + north / 200,
        longitude: -9.21 + east / 200,
      }));
      const tonight = { id: 1, stay: { stop_key: `d:${stops.length - 1}` } };
      const groups = buildMarkerGroups(stops, { tonight });
      const toPoint = pointsAround(stops);
      const box = boxAround(stops.map(toPoint));
      const drawn = { groups, stops, toPoint, segments: [], isTrip: false, box, boxWithRoads: box };
      const { bounds, insets } = mapFrame(drawn, [], even(0), room, 3);
      const { zoom, place } = fitted(bounds, room, insets);
      const { spots, stay, side } = placeStops(groups, toPoint, zoom);
      const areas = spots.slice(0, groups.length).map(({ at, offset }) => {
        const [x, y] = place(at);
        return { x: x + offset[0], y: y + offset[1], wide: 32, tall: 32 };
      });
      const { x, y } = areas[stay];
      if (side) areas.push({ x, y: y + (side === 'above' ? -29 : 29), wide: NAMED, tall: 20 });
      for (const { x, y, wide, tall } of areas) {
        expect(Math.min(x - wide / 2, room.width - x - wide / 2)).toBeGreaterThan(0);
        expect(Math.min(y - tall / 2, room.height - y - tall / 2)).toBeGreaterThan(0);
        for (const [left, top] of buttons(isRtl)) {
          const apart = [Math.abs(x - left - 22) - wide / 2, Math.abs(y - top - 22) - tall / 2];
          expect(Math.max(...apart)).toBeGreaterThan(21);
        }
      }
    },
  );
});
