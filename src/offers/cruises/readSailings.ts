/*
 * Turns the backend's loose answer into the strict shape used by the rest of the app. Amounts
 * become numbers above 0 or null, and missing lists become empty ones.
 */
import {
  CABIN_CATEGORIES,
  type CabinCategory,
  type CruiseSailing,
  type CruiseSailingsResponse,
} from '@/records/cruiseSailing';

import { type Amount, readAmount } from '../readAmount';

/** As the backend writes it: amounts also as texts, and 0 for none. */
type SailingAnswer = Omit<CruiseSailing, 'cabin_prices' | 'lowest_price'> & {
  cabin_prices?: Partial<Record<CabinCategory, Amount>> | null;
  lowest_price?: Amount;
};

export type SailingsAnswer = Partial<Omit<CruiseSailingsResponse, 'sailings'>> & {
  sailings?: SailingAnswer[] | null;
};

/**
 * Null stands for "no price", so a 0 can't pass for the cheapest when sailings are sorted.
 */
const priceIn = (value: Amount): number | null => {
  const amount = readAmount(value);
  return amount && amount > 0 ? amount : null;
};

/**
 * Each category gets a key, even when the answer has no prices at all.
 */
export const readCabinPrices = (prices: SailingAnswer['cabin_prices']) =>
  Object.fromEntries(
    CABIN_CATEGORIES.map((category) => [category, priceIn(prices?.[category])]),
  ) as Record<CabinCategory, number | null>;

/**
 * Only an explicit false disables the search. A null answer gives an enabled one without sailings.
 */
export const readSailings = (answer: SailingsAnswer | null): CruiseSailingsResponse => ({
  ...answer,
  enabled: answer?.enabled !== false,
  sailings: (answer?.sailings ?? []).map(({ cabin_prices, lowest_price, ...sailing }) => ({
    ...sailing,
    cabin_prices: readCabinPrices(cabin_prices),
    lowest_price: priceIn(lowest_price),
  })),
});
