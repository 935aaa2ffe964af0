import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { StyledMap } from '@/records/styledMap';
import type { DayItinerary, Trip } from '@/records/trip';

import { imageCache } from '@/trips/copies/imageCache';
import { isKept } from '@/trips/copies/pictureFiles';
import { extractImageUrls } from './tripContents';
import { mayComeLater, type TripDownload } from './tripDownload';

/** The files of the trip's pictures, by address. Those that were cached before always count. */
export async function fetchTripImages(
  run: TripDownload,
  trip: Trip,
  days: DayItinerary[],
): Promise<Map<string, string>> {
  const { downloadImages = true, styledAvatars, signal } = run.options;
  const addresses = extractImageUrls(trip, days, styledAvatars);
  if (downloadImages) addresses.push(...(await paintedMapsOf(run, trip)));
  const images = await imageCache.getCachedPaths(addresses);
  if (!downloadImages) return images;

  const missing = addresses.filter((address) => !isKept(images.get(address)));
  if (missing.length) {
    run.report('images', 0, 40, `Downloading ${missing.length} new images...`);
    const fetched = await imageCache.cacheImages(
      missing,
      run.address.id,
      (done, total) =>
        run.report(
          'images',
          (done / total) * 100,
          40 + (done / total) * 30,
          `Downloading image ${done} of ${total}...`,
        ),
      signal,
      (error) => mayComeLater(error) && run.lacks.add('photos'),
    );
    run.checkCancelled();
    fetched.forEach((path, address) => images.set(address, path));
  }
  run.report(
    'images',
    100,
    70,
    missing.length ? `Downloaded ${missing.length} new images` : 'All images already cached',
  );
  return images;
}

const pictures = (maps: StyledMap[] | null | undefined): string[] =>
  (maps ?? []).flatMap((map) => (map.status === 'completed' && map.image_url) || []);

async function paintedMapsOf(run: TripDownload, trip: Trip): Promise<string[]> {
  const { id, type, userId } = run.address;
  const answer =
    type === 'user_trip' && userId
      ? await run.optional('The list of styled maps', () =>
          run.ask(
            () =>
              apiFetchJSON<{ styled_maps?: StyledMap[] } | null>(
                apiPath`/api/mobile/users/${userId}/user_trip_preferences/${id}/styled_maps`,
              ),
            { retries: 0 },
          ),
        )
      : null;
  return [...new Set([...pictures(trip.styled_map_variants), ...pictures(answer?.styled_maps)])];
}
