import type { DayItinerary, Trip } from '@/records/trip';
import type { TripRef } from '@/records/tripAddress';

import type { Position } from '@/trips/facts/position';
import { extractDayWaypoints, extractDestinationsWithCoords } from './tripContents';
import type { TripDownload } from './tripDownload';
import { tripParts } from './tripParts';

const POINTS_OF_A_PATH = 200;

/** The points around which a map must show a day: its stops and samples of its way. */
export const extractDayMapPoints = (trip: TripRef, days: DayItinerary[]): Promise<Position[][]> =>
  Promise.all(
    days.map(async (day) => {
      const path = await tripParts.directions?.getPath(trip, day.id).catch(() => null);
      const every = Math.max(1, Math.ceil((path?.length ?? 0) / POINTS_OF_A_PATH));
      return [...extractDayWaypoints(day), ...(path ?? []).filter((_, i) => i % every === 0)];
    }),
  );

/** Map tiles and street file. Answers the parts that failed. */
export async function fetchTripMap(
  run: TripDownload,
  trip: Trip,
  days: DayItinerary[],
): Promise<('map' | 'streets')[]> {
  const { address, options } = run;
  const { streets } = tripParts;
  const withStreets = options.downloadImages !== false && streets?.supports(address);
  // The backend builds the file while the tiles come.
  if (withStreets) streets?.request(address).catch(() => undefined);

  const hasTiles = await fetchTiles(run, trip, days, withStreets ? 85 : 95);
  const hasStreets = !withStreets || (await fetchStreets(run));
  if (hasTiles && hasStreets && !run.lacks.size) run.report('map', 100, 100, 'Download complete!');
  return [...(hasTiles ? [] : ['map' as const]), ...(hasStreets ? [] : ['streets' as const])];
}

async function fetchTiles(
  run: TripDownload,
  trip: Trip,
  days: DayItinerary[],
  end: number,
): Promise<boolean> {
  const { address, options } = run;
  const { mapPacks } = tripParts;
  const stops = extractDestinationsWithCoords(trip, days);
  run.report('map', 0, 75, 'Preparing map download...');
  if (!mapPacks || !stops.length) {
    run.report('map', 100, end, 'No map to download');
    return true;
  }
  try {
    const points = { stops, days: await extractDayMapPoints(address, days) };
    if (options.incrementalUpdate !== false && (await mapPacks.covers(address, points))) {
      run.report('map', 100, end, 'Map tiles already cached');
      return true;
    }
    run.checkCancelled();
    await mapPacks.download(address, points, {
      signal: options.signal,
      onPercentage: (percentage) =>
        run.report(
          'map',
          percentage,
          75 + (percentage / 100) * (end - 75),
          `Downloading map tiles... ${Math.round(percentage)}%`,
        ),
    });
    run.report('map', 100, end, 'Map tiles saved');
    return true;
  } catch (error) {
    run.checkCancelled();
    // A phone that cannot keep maps misses none.
    if ((error as Error).name === 'OfflineMapsUnsupportedError') return true;
    console.warn('[DownloadManager] Map download failed — trip saved without its map:', error);
    return false;
  }
}

async function fetchStreets(run: TripDownload): Promise<boolean> {
  const { address, options } = run;
  const streets = tripParts.streets!;
  const text = 'Downloading streets for offline re-routing...';
  let reported = 85;
  run.checkCancelled();
  run.report('map', 100, reported, text);
  const file = streets.download(address, {
    signal: options.signal,
    onFraction(fraction) {
      const overall = Math.min(99, Math.round(85 + fraction * 15));
      if (overall <= reported || options.signal?.aborted) return;
      reported = overall;
      run.report('map', 100, overall, text);
    },
  });
  const { status } = await run.ask(() => file, { retries: 0 });
  run.checkCancelled();
  if (status !== 'timeout' && status !== 'failed') return true;
  // The file that was saved before still serves.
  return (await streets.getBytes(address).catch(() => 0)) > 0;
}
