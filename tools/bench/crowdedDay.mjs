const STOPS = 30;
const TIMES = 20;
const MINUTES = 10;

const meals = [
  { meal: 'lunch', windows: [[690, 885]], usual: 765 },
  { meal: 'dinner', windows: [[1110, 1350]], usual: 1170 },
];

/** Stops all over Lisbon, every fourth with opening hours, and one that is booked for 15:00. */
const stops = Array.from({ length: STOPS }, (_, i) => ({
  what: i,
  at: { lat: 38.708 + ((i * 7) % STOPS) / 3000, lng: -9.15 + ((i * 11) % STOPS) / 2500 },
  minutes: MINUTES,
  windows: [i === 7 ? [900, 900 + MINUTES] : i % 4 === 0 ? [600, 1080] : [0, 1440]],
}));

/** The same one after another, every fifth at a table, and two meals wherever they fit between them. */
const inOwnOrder = [
  ...stops.map((stop, i) => ({
    ...stop,
    ...(i === 7 && { begins: [900, 900] }),
    ...(i % 5 === 0 && { sittings: meals }),
    line: 0,
    isCertain: true,
  })),
  ...meals.map(({ meal }, i) => ({
    what: meal,
    at: null,
    minutes: 60,
    windows: [[0, 2880]],
    sittings: meals,
    after: i * 12,
    line: 1,
    isCertain: true,
  })),
];

function timesOf(order) {
  // The first one waits for the code itself.
  order();
  const times = Array.from({ length: TIMES }, () => {
    const start = performance.now();
    if (!order()) throw new Error('The day has no order');
    return performance.now() - start;
  });
  const [median, slowest] = [times.sort((a, b) => a - b)[TIMES / 2], times.at(-1)];
  return `${median.toFixed(1)} ms (wanted: 50 ms), the slowest of ${TIMES}: ${slowest.toFixed(1)} ms`;
}

/** How long everybody waits while a day with that many stops gets its order, or its hours in the traveller's own. */
export async function measure() {
  const tsx = await import('tsx/cjs/api');
  const { schedule } = tsx.require('../../server/planner/days/schedule.ts', import.meta.url);
  const hotel = { lat: 38.71, lng: -9.14 };
  const free = () => schedule(stops, { start: 540, end: 1410, hotel });
  const own = () => schedule(inOwnOrder, { start: 540, end: Infinity });
  return [
    `A day of ${STOPS} stops`,
    `  in the best order: ${timesOf(free)}`,
    `  in the traveller's own order: ${timesOf(own)}`,
  ];
}
