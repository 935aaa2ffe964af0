import { guessMapBytes } from '@/maps/packs/guessMapBytes';
import type { KnownTrip } from '@/records/tripAddress';
import { allDaysOf } from '@/trips/facts/tripDays';
import { fetchCurrentTrip } from '@/trips/open/fetchCurrentTrip';

import { extractDestinationsWithCoords, extractImageUrls } from '../download/tripContents';

/** Rather too much than too little: nobody must pay for more than was said. */
const PICTURE_BYTES = 300_000;
/** What is told of a place, and the way to it. */
const PLACE_BYTES = 80_000;

/** About what it takes to save a trip, from what there is to see on it. Null where its days don't tell. */
export async function guessTripBytes(address: KnownTrip): Promise<number | null> {
  const trip = await fetchCurrentTrip(address);
  const days = allDaysOf(trip);
  if (!days.some(({ destinations }) => destinations?.length)) return null;
  const stops = extractDestinationsWithCoords(trip, days);
  const pictures = Math.max(stops.length, extractImageUrls(trip, days).length);
  return pictures * PICTURE_BYTES + stops.length * PLACE_BYTES + guessMapBytes({ stops });
}
