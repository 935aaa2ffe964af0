/*
 * Gathers the traveller's own trips, the one that has a day today and whether there is a network.
 * Trips come from the first page of the list; those near by date are then loaded in full to see
 * whether a day falls on today. When the list can't be fetched, only the saved copies are searched
 * for today's trip.
 */
import { network } from '@/platform/network/network';
import type { TripListItem } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';
import { fetchTownDetails } from '@/trips/open/fetchTownDetails';
import { fetchTrip } from '@/trips/open/fetchTrip';
import { fetchTripPage } from '@/trips/open/fetchTripPage';
import { savedTrip } from '@/trips/open/savedTrip';
import { isTripNear } from '@/trips/facts/tripDates';
import { allDaysOf } from '@/trips/facts/tripDays';
import { daysNear, savedDaysNear } from '@/trips/timing/daysNear';

export interface TripsNow {
  trips: TripListItem[];
  /** The trip that has a day today, by the calendar of the place. */
  today: Pick<TripListItem, 'id' | 'name'> | null;
  isOnline: boolean;
}

async function hasDayToday({ id }: TripListItem, userId: number): Promise<boolean> {
  const trip = await fetchTrip({ id, type: 'user_trip', userId }, 'user');
  return !!daysNear(trip, await fetchTownDetails(allDaysOf(trip))).today;
}

/** Without a network there is still what was saved for the way. */
async function savedTripOfToday(): Promise<TripsNow['today']> {
  // One after the other, ending at the first trip with a day today, so no further copies are read.
  for (const { id, type } of await tripCache.getAllCachedTripIds()) {
    const trip = type === 'user_trip' && (await savedTrip({ id, type }, { pictures: false }));
    const copy = trip && (await tripCache.getTrip({ id, type }));
    if (copy && savedDaysNear(copy).today) return { id, name: trip.name };
  }
  return null;
}

/** The traveller's trips, as far as they can be asked for. */
export async function fetchTripsNow(userId: number | undefined): Promise<TripsNow> {
  // Null means the request failed and leads to the saved copies. Without a user the list is empty,
  // which doesn't.
  const listed = userId ? await fetchTripPage(userId, 1).catch(() => null) : [];
  const isOnline = network.state().online;
  if (!listed) return { trips: [], today: await savedTripOfToday().catch(() => null), isOnline };
  // Watched trips are left out, both from the list and from the search for today.
  const trips = listed.filter(({ is_watched }) => !is_watched);
  // Spares loading every trip in full only to learn that it is months away.
  const near = trips.filter(({ from_date, to_date }) => isTripNear(from_date, to_date));
  // A trip that fails to load counts as not under way and doesn't spoil the rest. Without a user,
  // near is empty, so userId is set whenever it is used here.
  const underWay = await Promise.all(
    near.map((trip) => hasDayToday(trip, userId!).catch(() => false)),
  );
  // Promise.all keeps the order, so entry i belongs to near[i]; of several trips with a day today,
  // the first listed wins.
  return { trips, today: near.find((_, i) => underWay[i]) ?? null, isOnline };
}
