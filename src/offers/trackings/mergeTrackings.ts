import type { PriceTracking } from '@/records/priceTracking';

/** A short answer leaves out the prices of the days. They stay, unless something else is tracked now. */
function withSeries(fresh: PriceTracking, known: PriceTracking | undefined): PriceTracking {
  const isSame = known?.initial_price === fresh.initial_price && known?.currency === fresh.currency;
  return isSame && known?.price_series && !fresh.price_series
    ? { ...fresh, price_series: known.price_series }
    : fresh;
}

export const replaceAll = (known: PriceTracking[], fresh: PriceTracking[]): PriceTracking[] =>
  fresh.map((tracking) =>
    withSeries(
      tracking,
      known.find(({ id }) => id === tracking.id),
    ),
  );

/** In its place, or first where it is new. */
export const putTracking = (known: PriceTracking[], tracking: PriceTracking): PriceTracking[] =>
  known.some(({ id }) => id === tracking.id)
    ? known.map((other) => (other.id === tracking.id ? tracking : other))
    : [tracking, ...known];

export const trackingsOfTrip = (trackings: PriceTracking[], tripId: number): PriceTracking[] =>
  trackings.filter(({ user_trip_preference_id: trip }) => trip === tripId);

/** What one trip has now, among all others. */
export function replaceOfTrip(
  known: PriceTracking[],
  fresh: PriceTracking[],
  tripId: number,
): PriceTracking[] {
  const ids = new Set(fresh.map(({ id }) => id));
  const left = known.filter(
    ({ id, user_trip_preference_id: trip }) => ids.has(id) || trip !== tripId,
  );
  return replaceAll(known, fresh).reduceRight(putTracking, left);
}
