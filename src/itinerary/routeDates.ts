import type { TripKind } from '@/records/trip';
import { addDays, daysBetween, parseLocalDate } from '@/trips/facts/tripDates';

export interface DatedRoute {
  tripType?: TripKind | (string & {});
  isOwner?: boolean;
  fromDate?: string | null;
  toDate?: string | null;
  /** One point a day. Otherwise the points are spread over the days of the trip. */
  byDay: boolean;
  /** How many points the route shows. */
  count: number;
}

/** When the traveller is at a point of their own trip's route. */
export function dateOfRoutePoint(index: number, route: DatedRoute): Date | null {
  if (route.tripType !== 'user_trip' || !route.isOwner) return null;
  const from = parseLocalDate(route.fromDate);
  const to = parseLocalDate(route.toDate);
  if (!from || !to) return null;
  if (route.byDay) return addDays(from, index);
  // Divided last: a third of three days is not quite one in floating point.
  return addDays(from, Math.floor((index * daysBetween(from, to)) / Math.max(route.count - 1, 1)));
}
