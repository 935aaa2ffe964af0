import { guessMapBytes } from '@/maps/packs/guessMapBytes';
import type { KnownTrip } from '@/records/tripAddress';
import { fetchCurrentTrip } from '@/trips/open/fetchCurrentTrip';

import { photosOfRoute } from '../download/fetchTripRecords';
import { extractDestinationsWithCoords, extractImageUrls } from '../download/tripContents';

/** Rather too much than too little: whoever has paid for so much must not pay for more. */
const PICTURE_BYTES = 300_000;
/** What is told of a place, and the way to it. */
const PLACE_BYTES = 80_000;

/** About what it takes to save a trip, from what there is to see on it. Null where nobody can tell. */
export async function guessTripBytes(address: KnownTrip): Promise<number | null> {
  const trip = await fetchCurrentTrip(address);
  const route = trip.route ?? [];
  const stops = extractDestinationsWithCoords(trip, []);
  if (!stops.length) return null;
  const photos = await photosOfRoute(address, trip).catch(() => new Map<unknown, undefined>());
  const seen = route.map((point) => ({ ...point, photos_with_attribution: photos.get(point.id) }));
  // Where nobody tells of photos, each place has one.
  const pictures = Math.max(route.length, extractImageUrls({ ...trip, route: seen }, []).length);
  return pictures * PICTURE_BYTES + route.length * PLACE_BYTES + guessMapBytes({ stops });
}
