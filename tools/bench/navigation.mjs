/*
 * Times how long the navigation engine works on each new position along a route of 5000 points,
 * with a made-up location source in place of a device.
 */
import { openModules } from '../lib/appModules.mjs';
import { longWay } from './phone/samples.mjs';

const POINTS = 5000;
const FIXES = 2000;

/** What is worked out between two positions of a traveller on a long route. */
export async function measure(folder) {
  const { createNavigationEngine } = await openModules(
    folder,
    'navigation',
    `export * from '@/navigation/engine/navigationEngine';`,
  );
  // Set when the engine begins to watch, so start() has to be awaited before the first position.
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
  const route = longWay(POINTS);
  engine.follow({ route, mode: 'DRIVING', goal: route.path.at(-1) });
  await engine.start();
  const times = [];
  for (let i = 0; i < FIXES; i++) {
    // Spreads the positions over the whole route: points 0, 2, 5, 7 and so on up to 4997.
    const at = route.path[Math.floor((i * POINTS) / FIXES)];
    const start = performance.now();
    tell({ ...at, speed: 14, course: 0, accuracy: 5, timestamp: 0 });
    times.push(performance.now() - start);
  }
  // Without the comparison, numbers would be sorted as text, 10 before 9.
  times.sort((a, b) => a - b);
  const ms = (time) => `${time.toFixed(2)} ms`;
  return [
    `Following a route of ${POINTS} points: ${ms(times[FIXES / 2])} from fix to fix, ${ms(times[Math.floor(FIXES * 0.99)])} at most but for one in a hundred (wanted: 5 ms)`,
  ];
}
