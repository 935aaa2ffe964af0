import type { PriceTracking } from '@/records/priceTracking';

import { trackingsOfTrip } from './mergeTrackings';
import type { NewTracking } from './trackingCalls';

/** What tells one tracked offer from another. */
const MARKS = {
  flight: ['depart_date', 'return_date', 'adults', 'children_ages', 'flight_numbers'],
  hotel: [
    ...['hotel_id', 'checkin', 'checkout', 'rooms', 'adults', 'children_ages'],
    ...['room_name', 'board'],
  ],
  cruise: ['sailing_id'],
};

const marksOf = (tracking: PriceTracking | NewTracking): string =>
  [
    tracking.kind,
    ...MARKS[tracking.kind].map((name) => (tracking as Record<string, unknown>)[name] ?? ''),
  ]
    .map(String)
    .join('|');

/**
 * The tracking that follows this very offer already, for the same people, and for the same trip if one
 * is named. Whichever flight costs the least is no offer of its own.
 */
export function trackingFor(
  trackings: PriceTracking[],
  wish: NewTracking,
): PriceTracking | undefined {
  if (wish.kind === 'flight' && !wish.flight_numbers?.length) return undefined;
  const marks = marksOf(wish);
  const { user_trip_preference_id: tripId } = wish;
  const all = tripId ? trackingsOfTrip(trackings, tripId) : trackings;
  return all.find((tracking) => marksOf(tracking) === marks);
}
