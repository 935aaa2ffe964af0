import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { prefetchPictures } from '@/platform/pictures/pictures';
import type { FeaturedTrip } from '@/records/trip';

const FIRST_CARDS = 5;
const SETTLE_MS = 1000;

let newest = 0;

/**
 * Fetches what a scroll will show next at once. The other photos follow trip by trip, and only
 * where they cost the traveller nothing.
 */
export async function prefetchPhotos(trips: FeaturedTrip[]): Promise<void> {
  const mine = ++newest;
  void prefetchPictures(trips.slice(0, FIRST_CARDS).flatMap(({ photos }) => photos?.[0] || []));
  await clock.wait(SETTLE_MS);
  for (const { photos } of trips) {
    if (mine !== newest || !network.state().wifi) return;
    await prefetchPictures(photos ?? []);
  }
}
