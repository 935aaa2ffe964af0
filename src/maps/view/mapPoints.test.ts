import type { Box } from '@/platform/map/map.types';

import { directionsOf, straightSegment } from '../legs/segments';
import { boxAround, boxToShow, lineAlong, pointsAround } from './mapPoints';

const auckland = { latitude: -36.85, longitude: 174.76 };
const honolulu = { latitude: 21.3, longitude: -157.86 };
const newYork = { latitude: 40.71, longitude: -74 };
const london = { latitude: 51.5, longitude: -0.12 };
const cairo = { latitude: 30.04, longitude: 31.23 };
const tokyo = { latitude: 35.68, longitude: 139.69 };

test.each([
  ['over the date line', [auckland, honolulu], 27.38],
  ['over two oceans, but not the third', [newYork, london, cairo, tokyo], 213.69],
  ['at one stop', [cairo], 0.005],
])('a map of a route %s shows no more of the world than its way', (_, stops, wide) => {
  const { directionsPath } = directionsOf(
    stops.slice(1).map((stop, i) => straightSegment(i, stops[i], stop)),
  );
  const [west, , east] = boxAround([...stops, ...directionsPath].map(pointsAround(stops)));
  expect(east - west).toBeCloseTo(wide);
});

test('a way round the world leaves the map at one edge and never turns back across it', () => {
  const stops = [london, tokyo, honolulu, newYork, london];
  const toPoint = pointsAround(stops);
  const leaps = stops.slice(1).flatMap((stop, i) => {
    const line = lineAlong(straightSegment(i, stops[i], stop).coordinates, toPoint);
    return line.slice(1).map(([longitude], at) => Math.abs(longitude - line[at][0]));
  });
  expect(Math.max(...leaps)).toBeLessThan(5);
});

test('a map shows more than its stops only when a road would leave the picture', () => {
  const stops: Box = [10, 0, 12, 2];
  const size = { width: 300, height: 300 };
  const insets = { top: 50, right: 50, bottom: 50, left: 50 };
  const [beside, away]: Box[] = [
    [9.7, 0, 12, 2],
    [9, 0, 12, 2],
  ];
  expect(boxToShow(stops, beside, size, insets)).toBe(stops);
  expect(boxToShow(stops, away, size, insets)).toBe(away);
});
