import { clock } from '@/platform/clock/clock';
import type { Position as Fix } from '@/platform/location/location.types';
import type { TrackPoint } from '@/platform/location/driveAlong';

import type { NavigationRoute, RoadWay } from '../route/navigationRoute.types';
import type { TravelMode } from '../route/travel';
import { createNavigationEngine } from './navigationEngine';
import { createPrompts } from './prompts';
import { at, fixAt, type Metres, road, track } from './tracks.testkit';

const asRoute = (way: RoadWay): NavigationRoute => ({ ...way, isOffline: false, source: 'server' });

/** Goes along a track, and writes down what is said where. */
async function drive(
  way: RoadWay,
  points: TrackPoint[],
  { mode = 'DRIVING' as TravelMode, newWay = null as RoadWay | null } = {},
) {
  const said: string[] = [];
  let tell: (fix: Fix) => void = () => undefined;
  const ways: string[] = [];
  const arrivals: number[] = [];
  let point = 0;
  const engine = createNavigationEngine({
    location: {
      askPermission: async () => true,
      watch: async (_options, listener) => {
        tell = listener;
        return () => undefined;
      },
      watchHeading: async () => () => undefined,
    },
    onArrival: () => arrivals.push(point),
  });
  const prompt = createPrompts((text) => {
    said.push(text.replace(/\u00a0/g, ' '));
  });
  engine.subscribe(() => prompt(engine.getState()));
  engine.follow({
    route: asRoute(way),
    mode,
    goal: way.path.at(-1),
    findWay: async () => {
      ways.push(`after ${point}`);
      return newWay && asRoute(newWay);
    },
  });
  await engine.start();
  for (point = 0; point < points.length; point++) {
    if (point) await clock.advance(1000 * (points[point].seconds! - points[point - 1].seconds!));
    tell(fixAt(points, point));
    await new Promise((done) => setTimeout(done, 0));
  }
  return { said, ways, arrivals, engine, last: points.length - 1 };
}

const times = (said: string[], text: string) => said.filter((line) => line.includes(text)).length;

it('a drive on straight roads with points only at the corners: each turn early, soon and now, or only soon and now', async () => {
  const corners: Metres[] = [
    [0, 0],
    [0, 1200],
    [800, 1200],
    [800, 1500],
    [1400, 1500],
  ];
  const way = road(corners, [
    ['Turn right onto A', 1],
    ['Turn left onto B', 2],
    ['Turn right onto C', 3],
  ]);
  const { said, ways, arrivals, last } = await drive(way, track(corners, 13.9));
  expect(ways).toEqual([]);
  expect(['A', 'B', 'C'].map((street) => times(said, `onto ${street}`))).toEqual([3, 3, 2]);
  // In their order, none after its turn.
  expect(said.map((line) => line.at(-1)).join('')).toBe('AAABBBCCd');
  expect(arrivals.length).toBe(1);
  expect(arrivals[0]).toBeGreaterThan(last - 4);
});

it('a walk between high houses: a position that jumps neither loses the way nor repeats a turn', async () => {
  let seed = 7;
  const chance = () => (seed = (seed * 16807) % 2147483647) / 2147483647 - 0.5;
  const corners: Metres[] = [
    [0, 0],
    [0, 250],
    [180, 250],
    [180, 40],
  ];
  const way = road(
    corners,
    [
      ['Turn right onto A', 1],
      ['Turn right onto B', 2],
    ],
    1.4,
  );
  const points = track(corners, 1.4, { stray: () => [chance() * 50, chance() * 50] });
  const { said, ways, arrivals } = await drive(way, points, { mode: 'WALKING' });
  expect([ways, arrivals.length]).toEqual([[], 1]);
  expect(times(said, 'onto A')).toBeLessThanOrEqual(3);
  expect(times(said, 'onto B')).toBeLessThanOrEqual(3);
  expect(said.lastIndexOf(said.findLast((line) => line.endsWith('A'))!)).toBeLessThan(
    said.findIndex((line) => line.endsWith('B')),
  );
});

it('a missed turn: told once, one new way, and its turns from then on', async () => {
  const way = road(
    [
      [0, 0],
      [0, 600],
      [600, 600],
    ],
    [['Turn right onto A', 1]],
  );
  const missed: Metres[] = [
    [0, 0],
    [0, 1400],
    [600, 1400],
    [600, 600],
  ];
  const newWay = road(
    [
      [0, 850],
      [0, 1400],
      [600, 1400],
      [600, 600],
    ],
    [
      ['Turn right onto B', 1],
      ['Turn right onto C', 2],
    ],
  );
  const { said, ways, arrivals, engine } = await drive(way, track(missed, 13.9), { newWay });
  expect(ways.length).toBe(1);
  expect(times(said, 'left the route')).toBe(1);
  expect(times(said, 'onto B') * times(said, 'onto C')).toBeGreaterThan(3);
  expect([arrivals.length, engine.getState().reroute?.isOffline]).toEqual([1, false]);
});

it('a tunnel, and a road that comes back beside itself: no turn is lost or taken for another', async () => {
  const corners: Metres[] = [
    [0, 0],
    [0, 3000],
    [12, 3000],
    [12, 700],
    [500, 700],
  ];
  const way = road(corners, [
    ['Turn right onto A', 1],
    ['Turn left onto B', 3],
  ]);
  const points = track(corners, 20, { lost: (metres) => metres > 500 && metres < 2200 });
  const { ways, said, arrivals } = await drive(way, points);
  expect([ways, arrivals.length]).toEqual([[], 1]);
  expect(said.map((line) => line.at(-1)).join('')).toBe('AAABBBd');
});

it('a place that no road reaches: led on straight, and not called back to the road', async () => {
  const way = road(
    [
      [0, 0],
      [0, 400],
    ],
    [],
    1.4,
  );
  way.path.push(...[440, 480, 520, 560].map((north) => at([0, north])));
  way.segments.push({
    startIndex: 1,
    endIndex: 5,
    distance: 160,
    duration: 115,
    offRoad: 'last-leg',
  });
  const { ways, arrivals, engine } = await drive(
    way,
    track(
      [
        [0, 0],
        [0, 400],
        [70, 480],
        [0, 560],
      ],
      1.4,
    ),
    { mode: 'WALKING' },
  );
  expect([ways, arrivals.length]).toEqual([[], 1]);
  expect(engine.getState().lastMile?.kind).toBe('last-leg');
});

it('a monument in its park: by car one has arrived in the street beside it', async () => {
  const way = road(
    [
      [0, 0],
      [0, 400],
    ],
    [],
  );
  way.path.push(at([90, 400]));
  way.segments.push({
    startIndex: 1,
    endIndex: 2,
    distance: 90,
    duration: 60,
    offRoad: 'last-leg',
  });
  const driven: Metres[] = [
    [0, 0],
    [0, 400],
  ];
  expect((await drive(way, track(driven, 10))).arrivals).toHaveLength(1);
});

it('a ferry: the ship leaves the line, the traveller not the way', async () => {
  const way = road(
    [
      [0, 0],
      [0, 600],
      [3000, 600],
      [3000, 1500],
    ],
    [
      ['Take the ferry', 1],
      ['Turn left onto A', 2],
    ],
    8,
  );
  way.steps[1].maneuver = 'ferry';
  const sailed: Metres[] = [
    [0, 0],
    [0, 600],
    [300, 1300],
    [2600, 1200],
    [3000, 600],
    [3000, 1500],
  ];
  const { said, ways, arrivals } = await drive(way, track(sailed, 8));
  expect([ways, arrivals.length]).toEqual([[], 1]);
  expect(times(said, 'left the route')).toBe(0);
  expect(times(said, 'ferry')).toBe(3);
  expect(times(said, 'onto A')).toBeGreaterThan(0);
});
