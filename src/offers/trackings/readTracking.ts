import type { CruiseOfferSummary, PriceTracking } from '@/records/priceTracking';

import { readCabinPrices } from '../cruises/readSailings';
import { type Amount, readAmount } from '../readAmount';

const AMOUNTS = [
  'initial_price',
  'current_price',
  'conversion_rate',
  'drop_pct',
  'lowest_price',
  'avg_price',
] as const;

/** As the backend writes it: amounts also as texts, and days without a price. */
export type TrackingAnswer = Omit<PriceTracking, (typeof AMOUNTS)[number] | 'price_series'> &
  Partial<Record<(typeof AMOUNTS)[number], Amount>> & {
    price_series?: { date: string; price: Amount }[] | null;
  };

/** Sold out is 0 there as well. */
const withCabins = (found: CruiseOfferSummary) => ({
  last_offer_summary: { ...found, cabin_prices: readCabinPrices(found.cabin_prices) },
});

export function readTracking({ price_series: series, ...answer }: TrackingAnswer): PriceTracking {
  const amounts = AMOUNTS.flatMap((name) =>
    name in answer ? [[name, readAmount(answer[name])]] : [],
  );
  const days = series?.flatMap(({ date, price }) => {
    const amount = readAmount(price);
    return amount === null ? [] : [{ date, price: amount }];
  });
  return {
    ...answer,
    current_price: null,
    ...Object.fromEntries(amounts),
    ...(days && { price_series: days }),
    ...(answer.kind === 'cruise' && withCabins(answer.last_offer_summary ?? {})),
  } as PriceTracking;
}
