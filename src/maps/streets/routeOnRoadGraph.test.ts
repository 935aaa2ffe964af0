/*
 * Checks the router on a small square drawn by hand, then against a plain search in random nets.
 * The table compares the nodes of each route, written as digits, for one-way streets, footpaths,
 * turn rules and places that can't be reached. The random part compares seconds rather than paths,
 * so that equally fast ways both pass. The plain search repeats the router's speeds and limits as
 * numbers of its own, which must change along with them.
 */
import { haversine } from '@/trips/facts/haversine';
import { routeOnRoadGraph } from './routeOnRoadGraph';
import type { RoadGraph, RoadMode } from './street.types';
import {
  ALL,
  CAR,
  FOOT,
  ONE_WAY,
  positionAt,
  type Spot,
  type Street,
  streetsOf,
} from './streets.testkit';

/**
 * The last of a rule's four numbers, after the node, where the car comes from and where it goes.
 */
const NOT = 0;
const ONLY = 1;

/**
 * 0 ─ 1 ─ 2      300 m from one to the next. 3 lies 200 m below 1, 4 below 2.
 *     │   │
 *     3 ─ 4
 */
const spots: Spot[] = [
  [0, 0],
  [300, 0],
  [600, 0],
  [300, -200],
  [600, -200],
];
const square: Street[] = [
  [0, 1, ALL],
  [1, 2, ALL],
  [1, 3, ALL],
  [2, 4, ALL],
  [3, 4, ALL],
];
const openSquare = square.slice(0, 4);

async function nodesOn(graph: RoadGraph, from: Spot, to: Spot, mode: RoadMode) {
  const route = await routeOnRoadGraph(graph, positionAt(from), positionAt(to), mode);
  // Exact comparison works because the path carries the graph's own coordinates. Joined digits
  // stay clear only while there are at most ten nodes.
  const nodes = route?.path.map(({ latitude, longitude }) =>
    graph.lat.findIndex((lat, i) => lat === latitude && graph.lng[i] === longitude),
  );
  return nodes?.join('') ?? null;
}

// The spots lie at least 200 m apart, beyond the 150 m limit, so each end snaps to one node. In
// the open square node 4 has a single exit, so a car may turn round there and come back over 2 to
// 1. The rule binds only cars that come from 0, so 3 is then allowed.
test.each<[string, Street[], number[], RoadMode, number, number, string | null]>([
  ['the short way', square, [], 'car', 0, 3, '013'],
  [
    'never against a one-way',
    [[3, 1, ONE_WAY], ...square.toSpliced(2, 1)],
    [],
    'car',
    0,
    3,
    '01243',
  ],
  ['not on a footpath', [[1, 3, FOOT], ...square.toSpliced(2, 1)], [], 'car', 0, 3, '01243'],
  ['walking there', [[1, 3, FOOT], ...square.toSpliced(2, 1)], [], 'foot', 0, 3, '013'],
  ['walkers keep off roads for cars', [[0, 1, CAR], ...square.slice(1)], [], 'foot', 0, 3, null],
  ['round the block for a forbidden turn', square, [1, 0, 3, NOT], 'car', 0, 3, '01243'],
  ['walkers turn as they like', square, [1, 0, 3, NOT], 'foot', 0, 3, '013'],
  ['others may turn there', square, [1, 0, 3, NOT], 'car', 3, 0, '310'],
  ['only one way on', square, [1, 0, 2, ONLY], 'car', 0, 3, '01243'],
  ['back from a dead end', openSquare, [1, 0, 3, NOT], 'car', 0, 3, '0124213'],
  [
    'no way',
    [
      [0, 1, ALL],
      [3, 4, ALL],
    ],
    [],
    'car',
    0,
    3,
    null,
  ],
  ['already there', square, [], 'car', 1, 1, '1'],
])('%s', async (_, streets, turns, mode, from, to, nodes) => {
  const graph = await streetsOf(spots, streets, { turns });
  expect(await nodesOn(graph, spots[from], spots[to], mode)).toBe(nodes);
});

test('starts from streets within 150 m', async () => {
  const graph = await streetsOf(spots, square);
  expect(await nodesOn(graph, [0, 149], spots[3], 'foot')).toBe('013');
  expect(await nodesOn(graph, [0, 151], spots[3], 'foot')).toBeNull();
});

/** Numbers that look random and are the same every time. */
function randomNumbers(seed: number): () => number {
  // Seed 11 becomes 184,877 and gives about 0.000086. The products stay below 2^53 and so exact,
  // but a seed of 0 would give 0 for ever.
  return () => (seed = (seed * 16_807) % 2_147_483_647) / 2_147_483_647;
}

interface Net {
  spots: Spot[];
  streets: Street[];
  turns: number[];
}

/** Crooked blocks with gaps, one-way streets and a great many rules for turns. */
function randomNet(random: () => number, side: number): Net {
  const ids = Array.from({ length: side * side }, (_, i) => i);
  // Each node looks only right and down, so no pair is joined twice. At the right edge -1 stands
  // for the missing neighbour and is filtered out.
  const streets = ids.flatMap((id): Street[] =>
    [id % side < side - 1 ? id + 1 : -1, id + side]
      .filter((to) => to >= 0 && to < ids.length && random() < 0.85)
      .map((to) => [id, to, [1, 2, 3, 3, 3][Math.floor(random() * 5)]]),
  );
  const turns = ids.flatMap((via) => {
    const near = streets.flatMap(([a, b]) => (a === via ? [b] : b === via ? [a] : []));
    // Two draws may pick the same neighbour, which makes a rule about turning back.
    const any = () => near[Math.floor(random() * near.length)];
    return near.length > 1 && random() < 0.5 ? [via, any(), any(), random() < 0.3 ? 1 : 0] : [];
  });
  const place = (id: number): Spot => [
    ((id % side) + random() / 2) * 90,
    (Math.floor(id / side) + random() / 2) * 90,
  ];
  return { spots: ids.map(place), streets, turns };
}

/**
 * Half the walking speed of 1.35 m/s, as in snapCandidates: 150 m cost about 222 seconds.
 */
const SNAP_SPEED = 0.675;
const metersBetween = (a: ReturnType<typeof positionAt>, b: ReturnType<typeof positionAt>) =>
  haversine(a.latitude, a.longitude, b.latitude, b.longitude);

/** Seconds of the best way, found the slow way: whatever is nearest goes first, without an estimate. */
function bestTime({ streets, turns }: Net, { lat, lng, length }: RoadGraph, from: Spot, to: Spot) {
  const ways = streets.flatMap(([a, b, flags], i) => {
    // 28 km/h is what roadWays gives cars on minor roads.
    const time = length[i] / (28 / 3.6);
    return [...(flags & 1 ? [{ a, b, time }] : []), ...(flags & 2 ? [{ a: b, b: a, time }] : [])];
  });
  const exits = (node: number) => ways.filter(({ a }) => a === node);
  // A ban refuses the turn whose target matches, an "only" rule those whose target doesn't.
  // Turning back is left to nodes with a single exit.
  const isAllowed = (a: number, via: number, b: number) => {
    for (let i = 0; i < turns.length; i += 4)
      if (turns[i] === via && turns[i + 1] === a && (turns[i + 2] === b) !== (turns[i + 3] === 1))
        return false;
    return a !== b || exits(via).length === 1;
  };
  const near = (spot: Spot) =>
    [...lat.keys()]
      .map((node) => {
        const position = { latitude: lat[node], longitude: lng[node] };
        return { node, meters: metersBetween(positionAt(spot), position) };
      })
      .filter(({ node, meters }) => meters <= 150 && exits(node).length)
      .sort((a, b) => a.meters - b.meters)
      .slice(0, 6);
  const ends = new Map(near(to).map(({ node, meters }) => [node, meters / SNAP_SPEED]));
  let best = Infinity;
  const open = near(from).flatMap(({ node, meters }) => {
    best = Math.min(best, meters / SNAP_SPEED + (ends.get(node) ?? Infinity));
    return exits(node).map((way) => ({ way, time: meters / SNAP_SPEED + way.time }));
  });
  const done = new Set();
  // Sorted downwards, so that pop takes the shortest time. Ways rather than nodes are marked as
  // done, since the allowed exits depend on where a car comes from.
  while (open.length) {
    open.sort((a, b) => b.time - a.time);
    const { way, time } = open.pop()!;
    if (done.has(way)) continue;
    done.add(way);
    best = Math.min(best, time + (ends.get(way.b) ?? Infinity));
    for (const exit of exits(way.b))
      if (isAllowed(way.a, way.b, exit.b)) open.push({ way: exit, time: time + exit.time });
  }
  return best;
}

test('finds the fastest way that keeps every rule, in nets of all kinds', async () => {
  const random = randomNumbers(11);
  let found = 0;
  for (let round = 0; round < 60; round++) {
    const net = randomNet(random, 7);
    const graph = await streetsOf(net.spots, net.streets, { turns: net.turns });
    for (let trip = 0; trip < 6; trip++) {
      const [from, to] = [0, 1].map((): Spot => [random() * 600, random() * 600]);
      const route = await routeOnRoadGraph(graph, positionAt(from), positionAt(to), 'car');
      // The route's duration leaves out the stretches to and from the streets, which the plain
      // search counts.
      const time = route
        ? route.duration +
          metersBetween(positionAt(from), route.path[0]) / SNAP_SPEED +
          metersBetween(route.path[route.path.length - 1], positionAt(to)) / SNAP_SPEED
        : Infinity;
      const best = bestTime(net, graph, from, to);
      // When neither search finds a way, both times are Infinity and count as equal.
      if (time !== best) expect(time).toBeCloseTo(best, 6);
      if (route) found++;
    }
  }
  // Keeps the test from passing on empty answers: more than 200 of the 360 trips must have a
  // route.
  expect(found).toBeGreaterThan(200);
});
