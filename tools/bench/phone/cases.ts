/*
 * Times the app's own work inside the phone's older engine and prints one line per case: its name,
 * its whole time and its longest stretch without a rest, split by tabs. What the engine lacks has
 * to be there before the app's modules load, so that import stands first. The groups of cases run
 * one after the other, because `measure` shares `resumed` and `longest` with the replaced
 * `setTimeout`; two cases at once would mix their times.
 */
import './olderEngine';

import { inSlices } from '@/core/tools/inSlices';
import { waterCrossing } from '@/maps/legs/landmass';
import { loadLandmassData } from '@/maps/legs/loadLandmassData';
import { parseStreetFile } from '@/maps/streets/parseStreetFile';
import { routeOnRoadGraph } from '@/maps/streets/routeOnRoadGraph';
import { createNavigationEngine } from '@/navigation/engine/navigationEngine';
import { itineraryMapPoster } from '@/posters/itineraryMapPoster';
import { readAhead } from '@/sentences/languages';
import { matchRequest } from '@/sentences/matchRequest';

import { cityOf, longWay } from './samples.mjs';

declare const print: (line: string) => void;

/** When the work went on after its last rest, and the longest time without one. */
let [resumed, longest] = [0, 0];
const look = () => (longest = Math.max(longest, performance.now() - resumed));
const later = globalThis.setTimeout;
// A stretch ends when the work asks for a timer, and the next begins when its callback runs, so
// the wait between them counts only towards the whole time. Work from 0 to 30 ms and again from 34
// to 50 gives 50 in all and 30 at once.
globalThis.setTimeout = ((run: () => void, ms: number) => {
  look();
  return later(() => {
    resumed = performance.now();
    run();
  }, ms);
}) as typeof setTimeout;

/** Tells the shortest of so many times. */
async function measure(name: string, work: () => unknown, times = 1) {
  let least = [Infinity, Infinity];
  for (let i = 0; i < times; i++) {
    longest = 0;
    const start = (resumed = performance.now());
    const made = work();
    if (made instanceof Promise) await made;
    look();
    const time = performance.now() - start;
    // Both numbers stay together: the stretch is that of the quickest run, not the least of all
    // runs.
    if (time < least[0]) least = [time, longest];
  }
  print([name, ...least].join('\t'));
}

async function requests() {
  await measure('reading phrases, before anything is said', () => inSlices(readAhead('en')));
  await measure('the first request', () => matchRequest('5 days in Lisbon with children'));
  await measure('the first one in another language', () => matchRequest('Wo ist der Bahnhof?'));
  const said = [
    "I'm tired of walking all day, is there a nice cafe near the museum where we can sit down?",
    'We want to go to Rome on Friday with the kids, and my mother needs a lift in the hotel.',
    'Yesterday the bus was so late that we missed the castle, can we see it tomorrow instead?',
    'What do we do if it rains?',
  ];
  let i = 0;
  // Each run takes the next sentence, so the time told is that of the quickest of the four.
  await measure('another request', () => matchRequest(said[i++]), said.length);
  await measure('a long one', () => matchRequest([...said].reverse().join(' ')));
}

async function ways() {
  const SIDE = 300;
  const file = cityOf(SIDE);
  await measure('saved streets of a large city', () => parseStreetFile(file), 2);
  const graph = await parseStreetFile(file);
  // Crossings are numbered row by row: (5, 5) is node 5 * 300 + 5 = 1505.
  const at = (x: number, y: number) => ({
    latitude: graph.lat[y * SIDE + x],
    longitude: graph.lng[y * SIDE + x],
  });
  const across = () => routeOnRoadGraph(graph, at(5, 5), at(290, 250), 'car');
  await measure('the first way by car through it', across);
  await measure('another one', across, 3);
}

async function following() {
  const route = { ...longWay(20_000), source: 'server' as const };
  const { path } = route;
  let tell: (fix: object) => void = () => undefined;
  const engine = createNavigationEngine({
    location: {
      askPermission: async () => true,
      async watch(_, listener) {
        // Until the engine calls `watch`, `tell` does nothing; from then on `drive` reaches the
        // engine's listener directly.
        tell = listener as typeof tell;
        return () => undefined;
      },
      watchHeading: async () => () => undefined,
    },
  });
  await measure('beginning to follow a way of 500 km', () =>
    engine.follow({ route, mode: 'DRIVING', goal: path[path.length - 1] }),
  );
  await engine.start();
  let i = 0;
  // Twenty runs visit points 5, 10 and so on up to 100, and so pass turns, which stand at every
  // 20th point.
  const drive = () => tell({ ...path[(i += 5)], speed: 14, course: 0 });
  await measure('each position on it', drive, 20);
}

async function trips() {
  await measure('the outlines of the land', loadLandmassData);
  const stops = Array.from({ length: 60 }, (_, i) => ({
    latitude: 41 + (i % 7) / 3,
    longitude: 9 + i / 10,
  }));
  // `slice(1)` shifts the index by one, so `stops[i]` is the stop before `stop`: 59 pairs.
  await measure('water on a way with 60 stops', () =>
    stops.slice(1).forEach((stop, i) => waterCrossing(stops[i], stop)),
  );
  const parts = ['Jerónimos Monastery', 'Vatikanische Museen', 'قلعة ساو جورج'];
  const dayRouteChain = Array.from({ length: 21 }, (_, i) => ({
    day_index: i + 1,
    short_label: `Day ${i + 1}`,
    parts,
    transportation_mode_icon: '🚌',
  }));
  await measure('a poster of 21 days', () =>
    itineraryMapPoster({ language: 'en', titleDefault: 'Lisbon', dayRouteChain }),
  );
}

requests()
  .then(ways)
  .then(following)
  .then(trips)
  // This engine says nothing of a promise that fails.
  .catch((error) =>
    later(() => {
      throw error;
    }, 0),
  );
