import type { TripListItem } from '@/records/trip';
import { fetchTrip } from '@/trips/open/fetchTrip';
import { fetchTripPage } from '@/trips/open/fetchTripPage';
import { isTripActiveOn } from '@/trips/facts/tripDates';
import { allDaysOf } from '@/trips/facts/tripDays';
import { findTodayAndTomorrowDays } from '@/trips/facts/tripStructure';

export interface TripsNow {
  trips: TripListItem[];
  /** The trip that has a day today, by the calendar of the place. */
  today: TripListItem | null;
}

async function hasDayToday({ id }: TripListItem, userId: number): Promise<boolean> {
  const trip = await fetchTrip({ id, type: 'user_trip', userId }, 'user');
  return !!findTodayAndTomorrowDays({ ...trip, day_itineraries: allDaysOf(trip) }).today;
}

/** The traveller's trips, as far as they can be asked for. */
export async function fetchTripsNow(userId: number | undefined): Promise<TripsNow> {
  const listed = userId ? await fetchTripPage(userId, 1).catch(() => []) : [];
  const trips = listed.filter(({ is_watched }) => !is_watched);
  const near = trips.filter(({ from_date, to_date }) => isTripActiveOn(from_date, to_date));
  const underWay = await Promise.all(
    near.map((trip) => hasDayToday(trip, userId!).catch(() => false)),
  );
  return { trips, today: near.find((_, i) => underWay[i]) ?? null };
}
