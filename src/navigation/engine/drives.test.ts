/*
 * Runs the navigation engine and the spoken prompts together along made-up tracks, and compares
 * what is said, which new ways are taken and when one arrives. `drive` catches the listener that
 * the engine hands to its location and feeds it one fix at a time, moving the clock in between.
 * Each change of state goes on to the prompts through a subscription. The network and the locale
 * are shared by all tests, so a test that changes them sets them back.
 */
import { setLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import type { Position as Fix } from '@/platform/location/location.types';
import type { TrackPoint } from '@/platform/location/driveAlong';
import { setNetwork } from '@/platform/network/network.node';

import { findAnotherWay } from '../route/loadNavigationRoute';
import { getNextManeuver } from '../route/maneuvers';
import type { NavigationRoute, RoadWay } from '../route/navigationRoute.types';
import { straightLineRoute } from '../route/offRoad';
import type { TravelMode } from '../route/travel';
import { createNavigationEngine, type FindWay } from './navigationEngine';
import { createPrompts } from './prompts';
import { at, fixAt, type Metres, road, track } from './tracks.testkit';

const asRoute = (way: RoadWay, source: NavigationRoute['source'] = 'server'): NavigationRoute => ({
  ...way,
  isOffline: source !== 'server',
  source,
});

/** Goes along a track, and writes down what is said where. */
async function drive(
  way: RoadWay,
  points: TrackPoint[],
  {
    mode = 'DRIVING',
    source,
    findWay = async () => null,
  }: { mode?: TravelMode; source?: NavigationRoute['source']; findWay?: FindWay } = {},
) {
  const said: string[] = [];
  // Does nothing until the engine begins its watch and its listener takes this place.
  let tell: (fix: Fix) => void = () => undefined;
  const ways: string[] = [];
  const arrivals: number[] = [];
  const passed: number[] = [];
  // The callbacks below read this index, so arrivals and new ways are noted by the fix that caused
  // them.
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
    // Expected sentences can then be written with plain spaces.
    said.push(text.replace(/\u00a0/g, ' '));
  });
  engine.subscribe(() => {
    const { isRejoining, lastMile } = engine.getState();
    prompt(engine.getState(), isRejoining || lastMile ? 'Straight on' : null);
  });
  // Has to come before `start`, which ends with the error 'route' while the path has fewer than
  // two points.
  engine.follow({
    route: asRoute(way, source),
    mode,
    goal: way.path.at(-1),
    // Only a way that was found is noted; a search that comes back with null leaves no trace in
    // `ways`.
    findWay: async (from) => {
      const found = await findWay(from);
      if (found) ways.push(`after ${point}`);
      return found;
    },
  });
  await engine.start();
  for (point = 0; point < points.length; point++) {
    // The engine's pause between searches and the prompts' gap of 5 s both read this clock, so it
    // moves by the seconds between two points of the track.
    if (point) await clock.advance(1000 * (points[point].seconds! - points[point - 1].seconds!));
    tell(fixAt(points, point));
    // Lets a search begun by this fix settle, so that the next fix already meets the new route.
    await new Promise((done) => setTimeout(done, 0));
    passed.push(engine.getState().progress!.nearestPointIndex);
  }
  return { said, ways, arrivals, passed, engine, last: points.length - 1 };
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
  // C lies only 300 m after B, too near for its early word. In the check of the order below, the
  // last letter of a sentence is its street, and d ends "You have arrived".
  expect(['A', 'B', 'C'].map((street) => times(said, `onto ${street}`))).toEqual([3, 3, 2]);
  // In their order, none after its turn.
  expect(said.map((line) => line.at(-1)).join('')).toBe('AAABBBCCd');
  expect(arrivals.length).toBe(1);
  // Three fixes before the end is the earliest arrival that passes.
  expect(arrivals[0]).toBeGreaterThan(last - 4);
});

it('a walk between high houses: a position that jumps neither loses the way nor repeats a turn', async () => {
  // A fixed seed repeats the same jumps on each run. A value lies between -0.5 and 0.5, so times
  // 50 it moves a fix by up to 25 m on either axis.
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
  // Begins at 850 m, well past the missed corner at 600 m, and is handed out wherever the search
  // starts from.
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
  const { said, ways, arrivals, engine } = await drive(way, track(missed, 13.9), {
    findWay: async () => asRoute(newWay),
  });
  expect(ways.length).toBe(1);
  expect(times(said, 'left the route')).toBe(1);
  // Zero for either street makes the product 0, and 3 times 1 still fails; 2 times 2 is enough.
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
  // The position comes back at 2200 m, with 800 m left before A. The way back runs 12 m beside the
  // way out there, so nearness alone can't tell the two apart.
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
  // The four points follow index 1, the end of the road, so the leg covers indexes 1 to 5 and 560
  // - 400 = 160 m. Both are added before `drive`, which takes the last point as the goal.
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
  // The car stops at the end of the road and never comes nearer than 90 m to the goal.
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
  // The crossing runs due east at 600 m north, and the ship swings out to 1300, which is 700 m off
  // the line.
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

it.each<TravelMode>(['DRIVING', 'BICYCLING'])(
  'from Rossio to Belém beside the only line that the phone knows: led back to it, and not from one detour to the next (%s)',
  async (mode) => {
    // Must come before the drive: `findAnotherWay` is the real search here, and without a network
    // it finds no other way.
    setNetwork({ connected: false });
    const line: Metres[] = [
      [0, 0],
      [-800, -600],
      [-3000, -1200],
      [-6000, -1900],
    ];
    // Block by block down to the river, and along it.
    const blocks: Metres[] = [[0, 0]];
    // A pass adds two corners, one further south and one 180 m west of it: first [0, -150], then
    // [-180, -150].
    for (let [east, north] = [0, 0]; east > -5900; east -= 180) {
      // The list grows from 1 by two a pass, so eight passes go down 150 m each, to -1200. Fifteen
      // more of 20 m reach -1500, and from there the track keeps its latitude.
      if (blocks.length < 16) north -= 150;
      else if (north > -1500) north -= 20;
      blocks.push([east, north], [east - 180, north]);
    }
    const goal = at(line.at(-1)!);
    const { said, ways, arrivals, engine } = await drive(
      road(line, []),
      track([...blocks, line.at(-1)!], 8),
      { mode, findWay: (from) => findAnotherWay(from, goal, mode) },
    );
    // Set back before the first expectation, so that a failing one doesn't leave the next tests
    // offline.
    setNetwork({ connected: true });
    expect([ways, engine.getState().reroute, arrivals.length]).toEqual([[], null, 1]);
    // The streets come back to the line twice.
    expect(times(said, 'left the route')).toBeLessThanOrEqual(3);
    // Three times astray, with "left the route" and "Straight on" each time, and the arrival make
    // seven.
    expect(said.length).toBeLessThanOrEqual(7);
  },
);

it('without any streets: the direction and the distance, until the network is back', async () => {
  const [start, goal] = [at([0, 0]), at([0, 3000])];
  // Without steps there is no turn to announce until the streets are found.
  const direct = { ...straightLineRoute(start, goal, 'DRIVING', 'no-streets'), steps: [] };
  const streets = road(
    [
      [500, 1500],
      [500, 3000],
      [0, 3000],
    ],
    [['Turn left onto A', 1]],
  );
  let isOnline = false;
  const driven: Metres[] = [
    [0, 0],
    [500, 0],
    [500, 3000],
    [0, 3000],
  ];
  const { said, ways, engine } = await drive(direct, track(driven, 10), {
    source: 'offline-direct',
    // On an 'offline-direct' route a search needs no straying: fixes ask for one, at least 30 s
    // apart, which is about every 300 m at 10 m/s. Those before 1400 m north get null.
    findWay: async ({ latitude }) => {
      isOnline = latitude > at([0, 1400]).latitude;
      return isOnline ? asRoute(streets) : null;
    },
  });
  expect([ways.length, times(said, 'left the route')]).toEqual([1, 0]);
  expect([said[0], said.at(-1)]).toEqual(['Straight on', 'You have arrived']);
  expect(times(said, 'onto A')).toBeGreaterThan(1);
  expect(engine.getState().reroute?.isOffline).toBe(false);
});

it.each([8, 11, 14])(
  'an avenue with its other lane %d m away: after the U-turn the way goes on, not back',
  async (apart) => {
    const corners: Metres[] = [
      [0, 0],
      [0, 1000],
      [apart, 1000],
      [apart, 200],
      [400, 200],
    ];
    const way = road(corners, [
      ['Make a U-turn left', 1],
      ['Turn left onto B', 3],
    ]);
    for (const speed of [4, 13.9]) {
      const { passed, said } = await drive(way, track(corners, speed));
      // An index that falls would mean that the traveller was put back on the first lane. The copy
      // is needed because `sort` changes its array in place.
      expect(passed).toEqual([...passed].sort((a, b) => a - b));
      expect(times(said, 'onto B')).toBe(3);
    }
  },
);

const crossing: Metres[] = [
  [0, 0],
  [0, 300],
  [20, 300],
  [20, 700],
];
const turnsAtOnce: [string, number][] = [
  ['Turn right onto A', 1],
  ['Turn left onto B', 2],
];

it('a turn right after another is said and shown together with it, and on foot once more', async () => {
  const way = road(crossing, turnsAtOnce);
  const { said, engine } = await drive(way, track(crossing, 12));
  // B has no sentence of its own by car. Once foretold it isn't urgent and waits for the gap of 5
  // s, but the 40 m before A and the 20 m after it take only about 60 / 12 = 5 s.
  expect(said).toEqual([
    'In 300 m: Turn right onto A, then left',
    'In 40 m: Turn right onto A, then left',
    'You have arrived',
  ]);
  const { parts } = getNextManeuver(engine.getState().route, 0)!;
  expect(parts?.map(({ text }) => text).join('')).toBe('Turn right onto A, then left');

  // On foot the 20 m between the corners take some 14 s, longer than the gap, so B is heard again.
  const walk = await drive(way, track(crossing, 1.4), { mode: 'WALKING' });
  expect(walk.said.at(-2)).toBe('In 10 m: Turn left onto B');

  setLocale('de');
  // The second instruction can stay English, since only its direction is said along with the
  // first.
  const german = road(crossing, [['Rechts abbiegen auf A', 1], turnsAtOnce[1]]);
  expect((await drive(german, track(crossing, 12))).said[0]).toContain(
    'Rechts abbiegen auf A, dann links',
  );
  setLocale('en');
});

it('on foot the last word comes at the corner, and no sentence twice in a row', async () => {
  const corners: Metres[] = [
    [0, 0],
    [0, 400],
    [300, 400],
  ];
  const way = road(corners, [['Turn right onto A', 1]], 1.4);
  const { said } = await drive(way, track(corners, 1.4), { mode: 'WALKING' });
  // From 100 m on, distances are rounded to 50 m before they are said: 275 m and 324 m both become
  // 300.
  expect(said).toEqual([
    'In 300 m: Turn right onto A',
    'In 100 m: Turn right onto A',
    'In 30 m: Turn right onto A',
    'You have arrived',
  ]);
});

it('a phone that does not find itself: the reason stays while it tries again', async () => {
  // The engine logs the failed watch as an error, which is expected here.
  jest.spyOn(console, 'error').mockImplementation();
  const engine = createNavigationEngine({
    location: {
      askPermission: async () => true,
      watch: () => Promise.reject(new Error('Location is off')),
      watchHeading: async () => () => undefined,
    },
  });
  const straight: Metres[] = [
    [0, 0],
    [0, 400],
  ];
  engine.follow({ route: asRoute(road(straight, [])), mode: 'WALKING' });
  await engine.start();
  const errors = new Set<string | null>();
  // Subscribed after the first failure, so the set holds only what the second `start` tells. That
  // one stops the old watches and resets `hasArrived` without touching the error; clearing it
  // there would add null to the set.
  engine.subscribe(({ error }) => errors.add(error));
  await engine.start();
  expect([...errors]).toEqual(['gps']);
});
