/*
 * Runs the computation of route lines against a scripted backend. The cases follow how legs are
 * grouped into requests, how each answer finds its way back to its leg, and when a known leg or a
 * straight line stands in.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';

import { computeRouteSegments, reuseKnownLegs } from './computeRouteSegments';
import type { LocatedWaypoint, RouteSegment } from './route.types';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const COMPUTE = 'POST /directions/compute';
/**
 * One degree of latitude on a sphere of this radius is about 111 km, so 20 m come to roughly
 * 0.00018 degrees.
 */
const DEGREES_PER_METER = 180 / (6_371_000 * Math.PI);
const stopsOf = (count: number): LocatedWaypoint[] =>
  Array.from({ length: count }, (_, i) => ({ latitude: i / 10, longitude: 1, name: `S${i}` }));
/**
 * The index starts at 0 in each answer because it counts within its request. Only the latitude
 * carries `from`, which lets a test see which leg a line ended up on.
 */
const answerOf = (legs: number, from = 0) =>
  [
    200,
    {
      segments: Array.from({ length: legs }, (_, index) => ({
        index,
        status: 'success',
        coordinates: [
          { lat: from + index, lng: 0 },
          { lat: from + index, lng: 1 },
        ],
        travel_mode: 'DRIVING',
      })),
    },
  ] as const;
const waypointsOf = ({ body }: { body: unknown }) =>
  (body as { waypoints: Record<string, unknown>[] }).waypoints;

test('a long route takes as few requests as the backend allows, and each leg gets its line', async () => {
  const { calls } = scriptBackend({ [COMPUTE]: [answerOf(24), answerOf(5, 24)] });
  const { segments, failed } = await computeRouteSegments(stopsOf(30));
  // 30 stops have 29 legs. The first request covers 24 of them with 25 stops; the second starts
  // again at the stop where the first ended, so its 5 legs need 6 stops.
  expect(calls.map((call) => waypointsOf(call).length)).toEqual([25, 6]);
  expect(segments.map(({ coordinates }) => coordinates[0].latitude)).toEqual([...Array(29).keys()]);
  expect(segments.map(({ index }) => index)).toEqual([...Array(29).keys()]);
  expect(failed).toBe(false);
});

test('nobody is asked for the way of a boat or to the same spot', async () => {
  const stops = stopsOf(6);
  stops[2].leg_transportation_mode = 'boat';
  stops[4] = { ...stops[3], name: 'Next door' };
  const { calls } = scriptBackend({ [COMPUTE]: [answerOf(1), answerOf(1), answerOf(1)] });
  const { segments } = await computeRouteSegments(stops);
  expect(calls.map((call) => waypointsOf(call).map((stop) => stop.place_name))).toEqual([
    ['S0', 'S1'],
    ['S2', 'S3'],
    ['Next door', 'S5'],
  ]);
  // A mode belongs to the leg that leaves a stop, so the last stop of a request has none.
  expect(waypointsOf(calls[0]).map(({ mode }) => mode)).toEqual(['DRIVING', undefined]);
  // The boat is set on S2, the stop where its leg arrives, so leg 1 is straight. Leg 3 joins two
  // stops at the same spot.
  expect(segments.map(({ isFallback }) => isFallback)).toEqual([false, true, false, true, false]);
});

describe('without an answer', () => {
  const stops = stopsOf(3);
  // The index 7 is wrong on purpose: a reused leg must take the index and ends of the route it is
  // put into.
  const leg = (meters: number): RouteSegment => ({
    index: 7,
    status: 'success',
    isFallback: false,
    coordinates: [stops[0], stops[1]],
    origin: { latitude: meters * DEGREES_PER_METER, longitude: 1 },
    destination: stops[1],
    travelMode: 'driving',
  });

  test.each([
    [20, [false, true]],
    [31, [true, true]],
  ])('a known leg that begins %d m away', async (meters, straight) => {
    scriptBackend({ [COMPUTE]: 'lost' });
    const loadKnownLegs = jest.fn(async () => [leg(meters)]);
    const { segments, failed } = await computeRouteSegments(stops, { loadKnownLegs });
    expect(segments.map(({ isFallback }) => isFallback)).toEqual(straight);
    expect(segments[0]).toMatchObject({ index: 0, origin: { name: 'S0' } });
    // A known leg fills the gap but does not undo the failure, and one load serves both unanswered
    // legs.
    expect([failed, loadKnownLegs.mock.calls.length]).toEqual([true, 1]);
    expect(reuseKnownLegs(stops, [leg(meters)]).missing).toBe(straight.filter(Boolean).length);
  });
});

test('what the backend cannot route is straight, whatever is known', async () => {
  const [status, body] = answerOf(1);
  const refused = { segments: [{ ...body.segments[0], status: 'zero_results' }] };
  scriptBackend({ [COMPUTE]: [status, refused] });
  const { segments, failed } = await computeRouteSegments(stopsOf(2));
  expect(segments[0]).toMatchObject({ status: 'fallback', distance: 0 });
  expect(segments[0].coordinates).toHaveLength(51);
  // An answer without a road is still an answer, so the route does not count as failed.
  expect(failed).toBe(false);
});
