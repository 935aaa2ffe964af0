import type { DayItinerary, TripKind } from '@/records/trip';
import { calculateDuration, dateAfter } from '@/trips/facts/tripDates';
import { dateOfDay } from '@/trips/facts/tripDays';

export interface DatedRoute {
  tripType?: TripKind | (string & {});
  isOwner?: boolean;
  fromDate?: string | null;
  toDate?: string | null;
  days: DayItinerary[];
  /** How many points the route shows. */
  count: number;
}

/**
 * When the traveller is at a point of their own trip's route: on the day that it stands for. Points
 * without a day are spread over the trip.
 */
export function dateOfRoutePoint(
  index: number,
  { tripType, isOwner, fromDate, toDate, days, count }: DatedRoute,
  day?: DayItinerary,
): string | null {
  const length = calculateDuration(fromDate, toDate);
  if (tripType !== 'user_trip' || !isOwner || !length) return null;
  // Divided last: a third of three days is not quite one in floating point.
  const spread = Math.floor((index * (length - 1)) / Math.max(count - 1, 1));
  return (
    (day && dateOfDay(day, { from_date: fromDate, day_itineraries: days })) ??
    dateAfter(fromDate, spread)
  );
}
