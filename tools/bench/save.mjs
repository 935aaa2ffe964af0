import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { openModules } from '../lib/appModules.mjs';

const ROUNDS = 41;
const DAYS = 21;
const STOPS = 9;

/** The app's own store, with the adapters that tests use in place of the phone's. */
const openStore = (folder) =>
  openModules(
    folder,
    'store',
    `export { tripCache } from '@/trips/copies/tripCache';
     export { files } from '@/platform/files/files';`,
  );

const words = (count, seed) =>
  Array.from({ length: count }, (_, i) => `word${(seed * 31 + i * 7) % 997}`).join(' ');

/** About 1 MB once it is saved: a copy holds each stop several times. */
function largeTrip() {
  const stop = (id) => ({
    id,
    stop_key: `d:${id}`,
    name: `Place ${id}`,
    latitude: 38 + id / 1000,
    longitude: -9 - id / 1000,
    types: ['museum', 'point_of_interest'],
    description: words(130, id),
    photos_with_attribution: [1, 2, 3].map((n) => ({
      url: `https://pictures.example/places/${id}/${n}.jpg`,
      width: 1600,
      height: 1200,
      author_name: `Author ${n}`,
    })),
    trip_day_destination_id: id,
  });
  const days = Array.from({ length: DAYS }, (_, d) => ({
    id: d + 1,
    day_index: d + 1,
    name: `Day ${d + 1}`,
    details: words(400, d),
    destinations: Array.from({ length: STOPS }, (_, s) => stop(d * STOPS + s + 1)),
  }));
  return { trip: { id: 1, type: 'user_trip', name: 'Long', day_itineraries: days }, days };
}

const median = (times) => times.sort((a, b) => a - b)[Math.floor(times.length / 2)];

async function timed(work) {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** Saving and opening a large trip, beside the least that any way of keeping a text must do. */
export async function measure(folder) {
  const { tripCache, files } = await openStore(folder);
  const { trip, days } = largeTrip();
  await tripCache.saveTrip(trip, days);
  const text = await files.readText(`${files.documents}offline_trips/user_trip_1.json`);
  const plainFile = `${files.documents}plain.json`;
  const readPlain = async () => JSON.parse(await files.readText(plainFile));

  const works = {
    plain: async () => {
      await files.write(plainFile, text);
      await readPlain();
    },
    update: () => tripCache.saveTrip(trip, days),
    remove: () => tripCache.removeTrip(1, 'user_trip'),
    save: () => tripCache.saveTrip(trip, days),
    open: () => tripCache.getTrip(1, 'user_trip'),
    plainOpen: readPlain,
  };
  setFlagsFromString('--expose-gc');
  const collectGarbage = runInNewContext('gc');
  const times = Object.fromEntries(Object.keys(works).map((name) => [name, []]));
  // Taking turns, so that a busy moment of the machine meets all of them.
  for (let round = 0; round < ROUNDS; round++)
    for (const [name, work] of Object.entries(works)) {
      // What one leaves behind is not cleared away in the time of the next.
      collectGarbage();
      times[name].push(await timed(work));
    }

  const of = (name) => median(times[name]);
  const line = (name, plain) =>
    `${of(name).toFixed(1)} ms, ${(of(name) / of(plain)).toFixed(1)} times the plain work`;
  return [
    `Keeping a trip of ${(text.length / 1e6).toFixed(1)} MB on the phone (in Node):`,
    `  to write, read back and parse its text: ${of('plain').toFixed(1)} ms`,
    `  saving it, verified: ${line('save', 'plain')} (wanted: at most 2)`,
    `  saving it again over its copy: ${line('update', 'plain')} (wanted: at most 2)`,
    `  opening it: ${line('open', 'plainOpen')}`,
  ];
}
