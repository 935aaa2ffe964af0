import { openModules } from '../lib/appModules.mjs';

const POINTS = 5000;
const SPACING = 0.0002;
const FIXES = 2000;

const openNavigation = (folder) =>
  openModules(
    folder,
    'navigation',
    `export * from '@/navigation/engine/navigationEngine';
     export * from '@/navigation/route/routeLines';`,
  );

/** A winding road with a turn to announce every few hundred metres. */
function longWay() {
  const path = Array.from({ length: POINTS }, (_, i) => ({
    latitude: 38.7 + i * SPACING,
    longitude: -9.1 + Math.sin(i / 30) / 100,
  }));
  const steps = path
    .filter((_, i) => i % 20 === 0)
    .map((location, i) => ({
      text: `Turn left onto ${i}`,
      parts: [],
      street: String(i),
      maneuver: 'turn-left',
      location,
      distance: 400,
      duration: 30,
    }));
  const whole = { startIndex: 0, endIndex: POINTS - 1, distance: 110_000, duration: 8000 };
  return { path, steps, segments: [whole], isOffline: false, source: 'server' };
}

/** What is worked out between two positions of a traveller on a long route. */
export async function measure(folder) {
  const { createNavigationEngine, routeDisplayLines } = await openNavigation(folder);
  let tell;
  const engine = createNavigationEngine({
    location: {
      askPermission: async () => true,
      watch: async (_options, listener) => {
        tell = listener;
        return () => undefined;
      },
      watchHeading: async () => () => undefined,
    },
  });
  const route = longWay();
  engine.follow({ route, mode: 'DRIVING', goal: route.path.at(-1) });
  await engine.start();
  const times = [];
  for (let i = 0; i < FIXES; i++) {
    const at = route.path[Math.floor((i * POINTS) / FIXES)];
    const start = performance.now();
    tell({ ...at, speed: 14, course: 0, accuracy: 5, timestamp: 0 });
    const { progress, userPosition } = engine.getState();
    routeDisplayLines(engine.getState().route, {
      nearest: progress.nearestPointIndex,
      at: userPosition,
      isOffRoute: false,
      onLastMile: false,
    });
    times.push(performance.now() - start);
  }
  times.sort((a, b) => a - b);
  const ms = (time) => `${time.toFixed(2)} ms`;
  return [
    `Following a route of ${POINTS} points: ${ms(times[FIXES / 2])} from fix to fix, ${ms(times[Math.floor(FIXES * 0.99)])} at most but for one in a hundred (wanted: 5 ms)`,
  ];
}
