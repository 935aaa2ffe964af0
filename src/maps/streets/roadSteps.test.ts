/*
 * Checks how a route over a small made-up graph is told as steps: which stretches are joined,
 * which name is used, where a turn is placed and what a ferry does. The last table tests the
 * wording of turns by itself, from the headings before and after.
 */
import { routeOnRoadGraph } from './routeOnRoadGraph';
import { positionAt, type Spot, streetsOf } from './streets.testkit';
import { turnTypeOf } from '@/wording/turnTypeOf';

const names: [string, string?][] = [['Main St', 'High Street'], ['Side Rd', ''], ['main st.']];
/**
 * Places in the list above, counted from 1, as 0 stands for a road without a name. The first and
 * third are spelt differently but count as one street.
 */
const [MAIN, SIDE, MAIN_AGAIN] = [1, 2, 3];

// Each case gives stretches of road, whether other names are preferred, and the steps expected. In
// the first, 300 + 25 + 200 metres become one step of 525; with 41 metres in the middle all three
// remain.
test.each<[string, [meters: number, name: number][], boolean, [string | null, number][]]>([
  [
    'a few metres on another street are not worth a word',
    [
      [300, MAIN],
      [25, SIDE],
      [200, MAIN_AGAIN],
    ],
    false,
    [['Main St', 525]],
  ],
  [
    'more of them are',
    [
      [300, MAIN],
      [41, SIDE],
      [200, MAIN_AGAIN],
    ],
    false,
    [
      ['Main St', 300],
      ['Side Rd', 41],
      ['main st.', 200],
    ],
  ],
  [
    'roads without a name belong to the street before, at the start to the one after',
    [
      [200, 0],
      [200, SIDE],
      [200, 0],
      [200, MAIN],
    ],
    false,
    [
      ['Side Rd', 600],
      ['Main St', 200],
    ],
  ],
  [
    'no names at all',
    [
      [200, 0],
      [200, 0],
    ],
    false,
    [[null, 400]],
  ],
  [
    'other names where there are some',
    [
      [200, MAIN],
      [200, SIDE],
    ],
    true,
    [
      ['High Street', 200],
      ['Side Rd', 200],
    ],
  ],
])('%s', async (_, stretches, preferAlternateNames, steps) => {
  // The stretches lie end to end on a line to the east, so that only names and lengths can divide
  // them: the first case has spots at 0, 300, 325 and 525 metres.
  const spots: Spot[] = [[0, 0]];
  for (const [meters] of stretches) spots.push([spots[spots.length - 1][0] + meters, 0]);
  const graph = await streetsOf(
    spots,
    stretches.map(([, name], i) => [i, i + 1, 7, name]),
    { names },
  );
  const ends = [spots[0], spots[spots.length - 1]].map(positionAt);
  const route = await routeOnRoadGraph(graph, ends[0], ends[1], 'foot', preferAlternateNames);
  expect(route?.steps.map(({ street, distance }) => [street, Math.round(distance)])).toEqual(steps);
  expect(route?.steps[0].turnType).toBe('start');
});

test('a step begins where the street does, with its turn', async () => {
  // North for 300 metres, then east, which makes a right turn at the middle spot.
  const spots: Spot[] = [
    [0, 0],
    [0, 300],
    [300, 300],
  ];
  const graph = await streetsOf(
    spots,
    [
      [0, 1, 7, MAIN],
      [1, 2, 7, SIDE],
    ],
    { names },
  );
  const route = await routeOnRoadGraph(graph, positionAt(spots[0]), positionAt(spots[2]), 'foot');
  // The second step starts at the corner, the middle point of the path, and not at its own end.
  expect(route?.steps[1]).toMatchObject({ turnType: 'right', location: route?.path[1] });
  // 600 metres at a walking pace of 1.35 metres a second take about 444 seconds.
  expect(route?.duration).toBeCloseTo(600 / 1.35, 0);
});

test('a ferry is a step of its own, between streets of the same name too', async () => {
  const spots = [0, 300, 900, 1200].map((east): Spot => [east, 0]);
  // A bit above the three that make up 7, so the crossing has flags of 15.
  const FERRY = 1 << 3;
  const graph = await streetsOf(
    spots,
    [
      [0, 1, 7, MAIN],
      [1, 2, 7 | FERRY],
      [2, 3, 7, MAIN],
    ],
    { names, classes: ['minor', 'ferry'] },
  );
  const route = await routeOnRoadGraph(graph, positionAt(spots[0]), positionAt(spots[3]), 'car');
  // Without the ferry between them the two stretches of Main St would be one step.
  expect(route?.steps.map(({ street, isFerry }) => [street, isFerry])).toEqual([
    ['Main St', false],
    [null, true],
    ['Main St', false],
  ]);
});

// The difference is taken the short way round: 350 to 35 is 45 to the right, and 10 to 280 is 90
// to the left. The pairs also probe the limits: 19.9 is still straight and 20 is not, while 201 is
// 159 to the left, just short of a U-turn.
test.each([
  [0, 19.9, 'straight'],
  [0, 20, 'slight_right'],
  [350, 35, 'right'],
  [0, 120, 'sharp_right'],
  [0, 160, 'u_turn'],
  [10, 350, 'slight_left'],
  [10, 280, 'left'],
  [0, 201, 'sharp_left'],
])('from %d° to %d°: %s', (before, after, turn) => {
  expect(turnTypeOf(before, after)).toBe(turn);
});
