import type { PriceTracking } from '@/records/priceTracking';

/** A short answer leaves out the prices of the days. They stay, unless something else is watched now. */
function withSeries(fresh: PriceTracking, known: PriceTracking | undefined): PriceTracking {
  const isSame = known?.initial_price === fresh.initial_price && known?.currency === fresh.currency;
  return isSame && known?.price_series && !fresh.price_series
    ? { ...fresh, price_series: known.price_series }
    : fresh;
}

export const replaceAll = (known: PriceTracking[], fresh: PriceTracking[]): PriceTracking[] =>
  fresh.map((watch) =>
    withSeries(
      watch,
      known.find(({ id }) => id === watch.id),
    ),
  );

/** In its place, or first where it is new. */
export const putWatch = (known: PriceTracking[], watch: PriceTracking): PriceTracking[] =>
  known.some(({ id }) => id === watch.id)
    ? known.map((other) => (other.id === watch.id ? watch : other))
    : [watch, ...known];

export const watchesOfTrip = (watches: PriceTracking[], tripId: number): PriceTracking[] =>
  watches.filter(({ user_trip_preference_id: trip }) => trip === tripId);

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
  return replaceAll(known, fresh).reduceRight(putWatch, left);
}
