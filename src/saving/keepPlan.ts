import { tripApi } from '@/core/client/tripApi';
import { sameUser } from '@/core/session/sameUser';
import type { DayItinerary, Trip } from '@/records/trip';
import { isSameTrip, type KnownTrip, tripKey, type TripRef } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { settledDays } from '@/trips/edits/editNews';
import { allDaysOf } from '@/trips/facts/tripDays';
import { asOwnTrip, dayKindOf } from '@/trips/facts/tripKind';
import { fetchCurrentTrip } from '@/trips/open/fetchCurrentTrip';
import { savedTrip } from '@/trips/open/savedTrip';
import { tripNews } from '@/trips/open/tripNews';

import { fetchDetails } from './download/fetchTripRecords';
import { mapWithConcurrency } from './download/mapWithConcurrency';
import { tripDownload } from './download/tripDownload';

/** The trip may list its days without their stops. Those that are as they were saved need not come again. */
function wholeDays(trip: KnownTrip, now: Trip, copy: Trip): Promise<DayItinerary[]> {
  const saved = new Map(copy.day_itineraries?.map((day) => [day.id, day]));
  return mapWithConcurrency(allDaysOf(now), 4, async (day) => {
    const known = saved.get(day.id);
    const isKnown = !!known?.destinations && known.updated_at === day.updated_at;
    if (day.destinations || (isKnown && day.updated_at)) return day;
    return tripApi.getDayItinerary(day.id, dayKindOf(trip.type, now));
  });
}

/** When places open decides what rings, too. */
async function bringDetails(trip: KnownTrip): Promise<void> {
  const copy = await tripCache.getTrip(trip);
  if (!copy) return;
  const days = [...copy.dayItineraries.values()];
  const details = await fetchDetails(tripDownload(trip, {}), days, copy, true);
  const brought = [...details].filter(([id, one]) => copy.destinationDetails.get(id) !== one);
  if (brought.length) await tripCache.putDetails(trip, brought);
}

/** As of when the plan of each copy was asked for last. */
const kept = new Map<string, number>();

/** Whether the copy has the newest plan that the phone has heard of. */
export const hasNewestPlan = (trip: TripRef): boolean =>
  kept.get(tripKey(trip)) === tripNews.of(trip).updatedAt;

/**
 * Brings the plan of a saved trip up to date, on any network: it is small, and alarms ring by it. The
 * copy stays behind its trip until pictures and maps have followed.
 */
export async function keepPlan(trip: KnownTrip): Promise<void> {
  const isHere = sameUser();
  const copy = await savedTrip(trip, { pictures: false });
  if (!copy) return;
  const { userId, shareToken = copy.share_token } = trip;
  const address = { ...trip, shareToken };
  let isOutdated: boolean;
  const endWatch = settledDays.listen((news) => {
    if (isSameTrip(news.trip, trip)) isOutdated = true;
  });
  try {
    do {
      // A change of one's own that arrives meanwhile may be missing in the answer.
      isOutdated = false;
      const now = await fetchCurrentTrip(address);
      const days = await wholeDays(address, now, copy);
      if (!isHere()) return;
      const told = trip.type === 'user_trip' && userId ? asOwnTrip(now, userId) : now;
      await tripCache.takePlan(trip, { trip: told, days });
    } while (isOutdated);
  } finally {
    endWatch();
  }
  await bringDetails(address);
  kept.set(tripKey(trip), tripNews.of(trip).updatedAt);
}
