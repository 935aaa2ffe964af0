import type { PriceTracking } from '@/records/priceTracking';

import type { NewTracking } from './trackingCalls';

/** What tells one watched offer from another. */
const MARKS = {
  flight: ['depart_date', 'return_date', 'adults', 'children_ages', 'flight_numbers'],
  hotel: ['hotel_id', 'checkin', 'checkout', 'rooms', 'adults', 'children_ages', 'room_name'],
  cruise: ['sailing_id'],
};

const marksOf = (watch: PriceTracking | NewTracking): string =>
  [watch.kind, ...MARKS[watch.kind].map((name) => (watch as Record<string, unknown>)[name] ?? '')]
    .map(String)
    .join('|');

/** The watch that follows this very offer already, for the same people. */
export function watchOf(watches: PriceTracking[], wish: NewTracking): PriceTracking | undefined {
  const marks = marksOf(wish);
  return watches.find((watch) => marksOf(watch) === marks);
}
