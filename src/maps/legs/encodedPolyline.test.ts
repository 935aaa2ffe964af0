/*
 * Checks decodePolyline on a full line, a shortened one and null.
 */
import { decodePolyline } from './encodedPolyline';

const line = '_p~iF~ps|U_ulLnnqC_mqNvxq`@';

test('reads a line, also one that was cut off', () => {
  const points = [
    { latitude: 38.5, longitude: -120.2 },
    { latitude: 40.7, longitude: -120.95 },
    { latitude: 43.252, longitude: -126.453 },
  ];
  expect(decodePolyline(line)).toEqual(points);
  // The five characters cut off are the last longitude step, which then counts as 0.
  expect(decodePolyline(line.slice(0, -5))).toEqual([
    ...points.slice(0, 2),
    { latitude: 43.252, longitude: -120.95 },
  ]);
  expect(decodePolyline(null)).toEqual([]);
});
