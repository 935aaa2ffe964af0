import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import type { Trip } from '@/records/trip';
import { copiesOf } from '../copies/copiesOf';
import { tripCache } from '../copies/tripCache';
import { asOwnTrip } from '../facts/tripKind';

import { replaceImageUrls } from '../copies/replaceImageUrls';
import type { TripAddress } from '@/records/tripAddress';

/** A link names a shared trip by its token alone; the copy is filed under its id. */
async function idOfShared(shareToken: string): Promise<number | null> {
  for (const saved of await tripCache.getAllCachedTripIds())
    if (saved.type === 'public_trip') {
      const trip = await tripCache.getTripData(saved);
      if (trip?.share_token === shareToken) return saved.id;
    }
  return null;
}

/** In another language than the reader's a copy is older than whatever the backend has. */
const LONG_AGO = new Date(0).toISOString();

/**
 * The trip as it was saved on the phone; a traveller's own opens for nobody else. Without a network its pictures are read from there too;
 * looking for them takes a moment.
 */
export async function savedTrip(
  { id: known, type, shareToken }: TripAddress,
  { pictures }: { pictures: boolean },
): Promise<Trip | null> {
  const id = known ?? (type === 'public_trip' && shareToken ? await idOfShared(shareToken) : null);
  const bundle = id === null ? null : await tripCache.getTrip({ id, type });
  if (!bundle) return null;
  // Not by the address: it may come from a link.
  const userId = type === 'user_trip' ? session.store.getState().user?.id : null;
  if (type === 'user_trip' && !(userId && (await copiesOf(userId))(bundle.trip))) return null;
  const days = [...bundle.dayItineraries.values()];
  const byId = new Map(days.map((day) => [day.id, day]));
  const isReadable = !bundle.locale || bundle.locale === getCurrentLocale();
  const trip: Trip = {
    // It may have been saved by the guest who has an account now.
    ...(userId ? asOwnTrip(bundle.trip, userId) : bundle.trip),
    ...(!isReadable && { updated_at: LONG_AGO }),
    day_itineraries: days,
    route: bundle.trip.route ?? [],
    // The saved days are newer than those that the chapters came with.
    trip_sections: bundle.trip.trip_sections?.map((section) => ({
      ...section,
      day_itineraries: section.day_itineraries?.map((day) => byId.get(day.id) ?? day),
    })),
  };
  return pictures ? replaceImageUrls(trip) : trip;
}
