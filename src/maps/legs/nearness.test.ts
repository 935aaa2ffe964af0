/*
 * Checks the words for a point near the stops of a trip, the limit for being far from them, and
 * the writing of directions and coordinates. Alpha and Beta stand one degree of latitude apart,
 * about 111 km.
 */
import { compassPoint, describeNear, formatCoordinates, isFarFromStops } from './nearness';

/**
 * Degrees in one kilometre at the equator, so offsets can be written in kilometres.
 */
const KM = 1 / 111.19;
const alpha = { name: 'Alpha', latitude: 0, longitude: 0, stop_key: 'd:1' };
const beta = { name: 'Beta', latitude: 1, longitude: 0, stop_key: 'd:2' };

test.each([
  ['at the stop', { latitude: 0.04 * KM, longitude: 0 }, 'At Alpha'],
  ['in whole tens of metres', { latitude: 0, longitude: 0.994 * KM }, '990 m east of Alpha'],
  ['in kilometres', { latitude: 0, longitude: -1.234 * KM }, '1.2 km west of Alpha'],
  ['from the nearest stop', { latitude: 1 - 3 * KM, longitude: 0 }, '3.0 km south of Beta'],
])('a point is told %s', (_, point, words) => {
  // Stops that are null or have no position must be passed over. Non-breaking spaces become plain
  // ones for the comparison.
  expect(
    describeNear(point, [null, { name: 'Nowhere' }, alpha, beta])?.replaceAll('\u00a0', ' '),
  ).toBe(words);
});

test('the stop that is being placed doesn’t count', () => {
  const point = { latitude: 2, longitude: 0 };
  expect(isFarFromStops(point, [beta], 100)).toBe(true);
  // With no stop left to measure from, a point isn't far.
  expect(isFarFromStops(point, [beta], 100, { excludeStopKey: 'd:2' })).toBe(false);
  expect(describeNear(point, [beta], { excludeStopKey: 'd:2' })).toBeNull();
});

test('directions and coordinates are written for people', () => {
  expect([22.5, 359, -90].map(compassPoint)).toEqual(['northeast', 'north', 'west']);
  expect(formatCoordinates({ latitude: -0.00001, longitude: -12.5 })).toBe('0.0000, \u221212.5000');
});
