import type { CruiseSearchForm } from '@/records/cruiseSailing';
import type { Trip } from '@/records/trip';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

/** Cruises that leave in the first week of a trip, or in a week from now where it has no dates. */
export function cruiseSearchFor({ from_date: from }: Pick<Trip, 'from_date'>): CruiseSearchForm {
  const start = from?.slice(0, 10) || dateAfter(localToday(), 7)!;
  return {
    start_date: start,
    end_date: dateAfter(start, 6) ?? start,
    min_duration: '3',
    max_duration: '9',
    selected_destinations: [],
  };
}
