/*
 * Checks the placing of pins on the map with fixed points and real projection code. One test
 * crowds pins among stops and measures distances in pixels, the other fits a map around stops and
 * pins and looks at where the pins land.
 */
import { mapFrame } from '@/maps/view/mapFrame';
import { boxAround, fitted, pixelOf, pointsAround } from '@/maps/view/mapPoints';
import type { Room } from '@/maps/view/spreadMarkers';
import { even, type Point } from '@/platform/map/map.types';

import { pinSpots } from './pinSpots';
import { pinsInSight } from './pinsInSight';

const ZOOM = 14;
/**
 * Points on a spiral: each turns 2.4 radians further, and the square root keeps the density even.
 * The first lies on the centre itself, so stops and pins begin at the same spot.
 */
const around = (count: number, radius: number): Point[] =>
  Array.from({ length: count }, (_, i) => [
    12.49 + radius * Math.cos(i * 2.4) * Math.sqrt(i),
    41.89 + radius * Math.sin(i * 2.4) * Math.sqrt(i),
  ]);

test('in a crowd every pin can be reached, and none covers a stop', () => {
  const stops = around(6, 0.002).map((point): Room => ({ place: pixelOf(point, ZOOM), width: 32 }));
  const pins = around(30, 0.0015).map((point, id) => ({ id, point, width: 34, lift: 23 }));
  const spots = pinSpots(pins, stops, ZOOM);
  // Spots may hold several pins, so the ids are gathered and sorted; a lost or doubled pin fails
  // here.
  expect(spots.flatMap((spot) => spot.pins.map(({ id }) => id)).sort((a, b) => a - b)).toEqual(
    pins.map(({ id }) => id),
  );
  // The middle of each marker as drawn: moved aside, then raised by the same 23 the pins were
  // given as lift.
  const drawn = spots.map(({ at, aside: [right, down] }) => {
    const [x, y] = pixelOf(at, ZOOM);
    return [x + right, y + down - 23];
  });
  // Comparing just with later markers takes each pair once and never a marker with itself, which
  // would give 0.
  const gaps = drawn.flatMap(([x, y], i) =>
    [...stops.map(({ place }) => place), ...drawn.slice(i + 1)].map(([a, b]) =>
      Math.hypot(a - x, b - y),
    ),
  );
  // Distances run between middles. A stop 32 wide and a pin 34 wide touch at 33, so a slight
  // overlap is tolerated.
  expect(Math.min(...gaps)).toBeGreaterThan(30);
});

test('a map begins with the whole marker of a pin, on whichever side of the stops it stands', () => {
  const stops = [
    { latitude: 38.71, longitude: -9.14 },
    { latitude: 38.712, longitude: -9.12 },
  ];
  // One pin south of both stops and one north of them.
  const pins = [38.705, 38.717].map((latitude) => ({ latitude, longitude: -9.13 }));
  const room = { width: 1024, height: 700 };
  const toPoint = pointsAround(stops);
  const box = boxAround(stops.map(toPoint));
  const drawn = { groups: [], stops, toPoint, segments: [], isTrip: false, box, boxWithRoads: box };
  const sight = pinsInSight(pins, stops, box);
  const { bounds, insets } = mapFrame(drawn, sight, even(0), room);
  const { place } = fitted(bounds, room, insets);
  const [low, high] = pins.map((pin) => place(toPoint(pin))[1]);
  // Pixels count downwards, so the southern pin has the larger value: it must stay above 660 of
  // 700, and the northern one below 70.
  expect(low).toBeLessThan(room.height - 40);
  expect(high).toBeGreaterThan(70);
});
