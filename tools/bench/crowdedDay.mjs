const STOPS = 30;
const TIMES = 20;
const MINUTES = 10;

/** Stops all over Lisbon, every fourth with opening hours, and one that is booked for 15:00. */
const stops = Array.from({ length: STOPS }, (_, i) => ({
  what: i,
  at: { lat: 38.708 + ((i * 7) % STOPS) / 3000, lng: -9.15 + ((i * 11) % STOPS) / 2500 },
  minutes: MINUTES,
  windows: [i === 7 ? [900, 900 + MINUTES] : i % 4 === 0 ? [600, 1080] : [0, 1440]],
  best: 'any',
}));

/** How long everybody waits while a day with that many stops gets its order. */
export async function measure() {
  const tsx = await import('tsx/cjs/api');
  const { orderDay } = tsx.require('../../server/planner/days/orderDay.ts', import.meta.url);
  const bounds = { start: 540, end: 1410, hotel: { lat: 38.71, lng: -9.14 } };
  // The first one waits for the code itself.
  orderDay(stops, bounds);
  const times = Array.from({ length: TIMES }, () => {
    const start = performance.now();
    if (!orderDay(stops, bounds)) throw new Error('The day has no order');
    return performance.now() - start;
  });
  const [median, slowest] = [times.sort((a, b) => a - b)[TIMES / 2], times.at(-1)];
  return [
    `Ordering a day of ${STOPS} stops: ${median.toFixed(1)} ms (wanted: 50 ms)`,
    `  the slowest of ${TIMES}: ${slowest.toFixed(1)} ms`,
  ];
}
