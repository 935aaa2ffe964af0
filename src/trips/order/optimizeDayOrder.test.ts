/*
 * Holds the order search to what an exhaustive search finds, and pins down when a change is
 * proposed. Small random days are solved by trying each order of their free stops, and the costs
 * must match those of solveExact. Longer days are only checked for what must hold whatever order
 * comes out. Hand-made days of four stops then show the thresholds and the reasons for a move.
 */
import { compareCosts, evaluateOrder } from './evaluateOrder';
import { optimizeDayOrder } from './optimizeDayOrder';
import { buildModel, type OptimizerInput, type OptimizerStop } from './routeModel';
import { solveExact } from './solveExact';

/**
 * Shared by the tests and never reset, so the same days come up in each full run, but a test run
 * alone draws others.
 */
let seed = 11;
const below = (limit: number) => {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed % limit;
};

function randomDay(count: number): OptimizerInput {
  const stops = Array.from({ length: count }, (_, i): OptimizerStop => {
    const open = 480 + 30 * below(10);
    const binding: Partial<OptimizerStop>[] = [
      { windows: [[open, open + 90 + 30 * below(12)]] },
      { bookingMinutes: open + 30 * below(10) },
      { windows: null },
    ];
    return {
      id: `s${i}`,
      lat: 45 + below(100) / 1000,
      lng: 9 + below(100) / 1000,
      ...binding[below(3)],
    };
  });
  // In a day of four, s3 is the end and stays anyway. From five stops on, this puts a fixed stop
  // amid the free ones.
  if (count > 4) stops[3].fixed = 'journey';
  // The cells stay empty, so travel is estimated, while s1 and s2 can't follow each other in
  // either direction.
  const noRoute: [number, number][] = [[1, 2]];
  const matrix = { stopIds: stops.map(({ id }) => id), seconds: [], meters: [], noRoute };
  return { stops, mode: 'car', matrix };
}

/**
 * An empty list has one order, the empty one. Without it, no longer order could be built.
 */
const ordersOf = (stops: number[]): number[][] =>
  stops.length
    ? stops.flatMap((stop) =>
        ordersOf(stops.filter((other) => other !== stop)).map((rest) => [stop, ...rest]),
      )
    : [[]];

test('no order is better than the one that is found', () => {
  for (let run = 0; run < 40; run++) {
    const model = buildModel(randomDay(4 + below(4)));
    const free = model.stops.flatMap((stop, i) => (stop.isFixed ? [] : i));
    // Fixed stops keep their places and free ones fill the gaps: with six stops, the order 4, 1, 2
    // becomes 0, 4, 1, 3, 2, 5. Each permutation is used up once.
    const costs = ordersOf(free)
      .map((order) => model.stops.map((stop, i) => (stop.isFixed ? i : order.shift()!)))
      .map((order) => evaluateOrder(model, order))
      .filter(({ noRoute }) => !noRoute)
      .sort(compareCosts);
    // Costs are compared instead of orders, as equal costs may come in any order. In a day of
    // four, s1 and s2 are always neighbours, so both lists must be empty.
    const found = solveExact(model).map((order) => evaluateOrder(model, order));
    const read = (all: typeof costs) =>
      all.map(({ alerts, travel, wait }) => [alerts, travel, wait]);
    expect(read(found)).toEqual(read(costs.slice(0, 3)));
  }
});

// Thirteen stops less three fixed ones leave ten to move, which is above EXACT_MAX_MOVABLE and so
// goes to solveHeuristic.
test('a long day gets better, too, and its fixed stops stay', () => {
  for (let run = 0; run < 5; run++) {
    const { order, before, after, infeasible } = optimizeDayOrder(randomDay(13));
    expect(infeasible).toBe(false);
    expect([order[0], order[3], order[12]]).toEqual(['s0', 's3', 's12']);
    expect(new Set(order).size).toBe(13);
    expect(after.alerts).toBeLessThanOrEqual(before.alerts);
  }
});

/** Four stops. In the order given the day travels `given` seconds, and `other` with b and c changed. */
function choice(given: number, other: number, more: Partial<OptimizerStop> = {}): OptimizerInput {
  const stops = ['a', 'b', 'c', 'd'].map((id) => ({ id, lat: 0, lng: 0 }));
  Object.assign(stops[2], more);
  const seconds = [
    [0, given, other, 0],
    [0, 0, 0, 0],
    [0, 0, 0, 0],
    [0, 0, 0, 0],
  ];
  return { stops, matrix: { stopIds: ['a', 'b', 'c', 'd'], seconds, meters: seconds } };
}

// The first saves 300 s, just enough. The second saves 250, too little, and the third 400, below
// 5% of 10,000. In the last, c can be entered until 570: behind b one gets there at 580, but
// straight from a at 560.
test.each<[string, OptimizerInput, boolean]>([
  ['five minutes and more', choice(4000, 3700), true],
  ['less than five minutes', choice(2000, 1750), false],
  ['a small part of the way', choice(10_000, 9600), false],
  ['a closed door, by a longer way', choice(600, 3000, { windows: [[480, 600]] }), true],
])('an order that saves %s', (_, input, improved) => {
  const result = optimizeDayOrder(input);
  expect(result.improved).toBe(improved);
  // When nothing is proposed, the order found still has to show up as the first alternative.
  expect(improved ? result.order : result.alternatives[0]).toEqual(['a', 'c', 'b', 'd']);
});

// b was never waited for and has no booking, so it gets the reason that is left when no other
// fits.
test('says why a stop moves', () => {
  const { moves } = optimizeDayOrder(choice(600, 3000, { windows: [[480, 600]] }));
  expect(moves).toEqual([
    { id: 'c', from: 2, to: 1, reasons: ['closes_earlier'] },
    { id: 'b', from: 1, to: 2, reasons: ['shorter_travel'] },
  ]);
});
