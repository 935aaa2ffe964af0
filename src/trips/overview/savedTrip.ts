import type { Trip, TripKind } from '@/records/trip';
import { tripCache } from '@/trips/store/tripCache';

import { replaceImageUrls } from './replaceImageUrls';

/**
 * The trip as it was saved on the phone. Without a network its pictures are read from there too;
 * looking for them takes a moment.
 */
export async function savedTrip(
  id: number | null,
  type: TripKind,
  { pictures }: { pictures: boolean },
): Promise<Trip | null> {
  const bundle = id === null ? null : await tripCache.getTrip(id, type);
  if (!bundle) return null;
  const days = [...bundle.dayItineraries.values()];
  const byId = new Map(days.map((day) => [day.id, day]));
  const trip: Trip = {
    ...bundle.trip,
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
