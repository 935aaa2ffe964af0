import type { TripListItem } from '@/records/trip';
import { countriesOf } from '@/trips/facts/tripCountries';
import { compareTexts, tripTimeStatus } from '@/trips/facts/tripTimeStatus';

/** What the phone keeps of each trip on the backend's list. */
export type ListedTrip = Pick<
  TripListItem,
  | 'id'
  | 'name'
  | 'from_date'
  | 'to_date'
  | 'updated_at'
  | 'no_of_days'
  | 'is_watched'
  | 'country_codes'
>;

export const asListed = (trip: ListedTrip): ListedTrip => ({
  id: trip.id,
  name: trip.name,
  from_date: trip.from_date,
  to_date: trip.to_date,
  updated_at: trip.updated_at,
  no_of_days: trip.no_of_days,
  is_watched: trip.is_watched,
  country_codes: trip.country_codes,
});

export interface UpcomingTrip {
  id: number;
  /** Empty when it has none. */
  name: string;
  fromDate: string;
  toDate?: string;
  /** As the backend says. */
  updatedAt?: string;
  dayCount?: number;
  countryCodes?: string[];
  /** 0 while it is under way. */
  daysUntil: number;
  active: boolean;
}

const READINESS_WINDOW_DAYS = 14;

/** The traveller's own trips that are under way or begin soon, the next one first. */
export const upcomingTrips = (
  trips: readonly ListedTrip[],
  today: string,
  windowDays: number = READINESS_WINDOW_DAYS,
): UpcomingTrip[] =>
  trips
    .flatMap((trip): UpcomingTrip[] => {
      if (!trip || trip.is_watched || typeof trip.id !== 'number') return [];
      const time = tripTimeStatus(trip, today);
      const daysUntil = time?.kind === 'upcoming' ? time.daysUntil : 0;
      if (!time || daysUntil > windowDays) return [];
      const countryCodes = countriesOf(trip);
      return [
        {
          id: trip.id,
          name: trip.name ?? '',
          fromDate: String(trip.from_date),
          toDate: trip.to_date ?? undefined,
          updatedAt: trip.updated_at ?? undefined,
          dayCount: trip.no_of_days ?? undefined,
          ...(countryCodes.length && { countryCodes }),
          daysUntil,
          active: time.kind === 'active',
        },
      ];
    })
    .sort((a, b) => a.daysUntil - b.daysUntil || compareTexts(a.fromDate, b.fromDate));
