/*
 * Checks when segments count as belonging to a list of stops, and how the lines of legs join to
 * one path. The stops lie on one meridian, so metres turn into degrees of latitude by a single
 * factor.
 */
import type { RouteSegment } from './route.types';
import { directionsOf, segmentsMatchWaypoints, straightSegment } from './segments';

const METERS_PER_DEGREE = (6_371_000 * Math.PI) / 180;
const at = (latitude: number) => ({ latitude, longitude: 1 });
const stops = [at(0), at(1), at(2)];
const segments = [straightSegment(0, stops[0], stops[1]), straightSegment(1, stops[1], stops[2])];

// The offsets of 249 and 251 m stand on either side of the 250 m that an end may lie off its stop.
test.each([
  ['its own stops', segments, stops, true],
  [
    'stops as texts',
    segments,
    stops.map(({ latitude }) => ({ lat: `${latitude}`, lng: '1' })),
    true,
  ],
  ['a stop 249 m off', segments, [at(249 / METERS_PER_DEGREE), at(1), at(2)], true],
  ['a stop 251 m off', segments, [at(251 / METERS_PER_DEGREE), at(1), at(2)], false],
  ['a stop less', segments, stops.slice(1), false],
  ['a stop without a position', segments, [{ latitude: null }, at(1), at(2)], false],
  ['no segments', [] as RouteSegment[], [at(0)], false],
])('a route belongs to %s: %#', (_, lines, waypoints, expected) => {
  expect(segmentsMatchWaypoints(lines, waypoints)).toBe(expected);
});

test('the joined path tells when each stop is reached', () => {
  const line = (points: number): RouteSegment => ({
    ...segments[0],
    coordinates: Array.from({ length: points }, (_, i) => at(i)),
  });
  // The second line drops the point it shares with the first: 11 + 20 = 31. The first leg takes 10
  // of the 30 steps, hence 1/3.
  const { directionsPath, waypointTimings } = directionsOf([line(11), line(21)]);
  expect(directionsPath).toHaveLength(31);
  expect(waypointTimings).toEqual([0, 1 / 3, 1]);
});
