import { tripApi } from '@/core/client/tripApi';
import type { DayItinerary, Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { overlayQueuedPlaces } from '../edits/placeQueue';
import { allDaysOf } from '../facts/tripDays';
import { dayKindOf } from '../facts/tripKind';
import { recentTrips } from './recentTrips';
import { savedTrip } from './savedTrip';
import { shownPlans } from './shownPlans';

interface Around {
  trip: Trip;
  offline: boolean;
}

/** A day with all its stops: as it was read a moment ago, else from the backend or the saved copy. */
export async function readDay(
  address: TripAddress,
  dayId: number,
  around: Around,
): Promise<DayItinerary | null> {
  const day = await findDay(address, dayId, around);
  if (!day) return null;
  // A new bed for one night may be that of others too.
  const trip = recentTrips.get(address)?.trip ?? around.trip;
  const others = allDaysOf(trip).filter(({ id, destinations }) => destinations && id !== dayId);
  return (await overlayQueuedPlaces(address, [day, ...others]))[0];
}

async function findDay(
  address: TripAddress,
  dayId: number,
  { trip, offline }: Around,
): Promise<DayItinerary | null> {
  const known = recentTrips.fresh(address) && recentTrips.get(address)?.days.get(dayId);
  if (known) return known;
  const saved = async () => {
    const copy = await savedTrip(address, { pictures: offline }).catch(() => null);
    return copy?.day_itineraries?.find(({ id }) => id === dayId) ?? null;
  };
  const copy = offline ? await saved() : null;
  if (copy) return copy;
  try {
    const day = await tripApi.getDayItinerary(dayId, dayKindOf(address.type, trip));
    if (day) {
      recentTrips.keepDay(address, day);
      shownPlans.tell({ address, trip: null, day });
    }
    return day;
  } catch (error) {
    const day = offline ? null : await saved();
    if (day) return day;
    throw error;
  }
}
