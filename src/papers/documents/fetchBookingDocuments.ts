import type { BookingDocument } from '@/records/trip';
import { fetchTrip } from '@/trips/open/fetchTrip';
import { recentTrips } from '@/trips/open/recentTrips';
import { savedTrip } from '@/trips/open/savedTrip';

import type { DocumentsOf } from './documentsApi';

/** They come with the record of the trip, which the phone has as a rule: its page was just open. */
export async function fetchBookingDocuments(of: DocumentsOf): Promise<BookingDocument[]> {
  const address = { id: of.tripId, type: 'user_trip', userId: of.userId } as const;
  const trip =
    recentTrips.fresh(address) ??
    (await fetchTrip(address, 'user').catch(() => savedTrip(address, { pictures: false })));
  return trip?.booking_documents ?? [];
}
