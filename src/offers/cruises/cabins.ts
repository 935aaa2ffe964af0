import { CABIN_CATEGORIES, type CabinCategory, type CruiseSailing } from '@/records/cruiseSailing';

export interface CabinCell {
  category: CabinCategory;
  /** Null when it is sold out. */
  price: number | null;
  /** Of one cell: the first of the cheapest. */
  lowest: boolean;
}

type Priced = Pick<CruiseSailing, 'cabin_prices' | 'lowest_price'>;

const priceIn = ({ cabin_prices }: Priced, category: CabinCategory): number | null =>
  cabin_prices?.[category] ?? null;

const cheapestOf = (sailing: Priced): number | null => {
  const prices = CABIN_CATEGORIES.flatMap((category) => priceIn(sailing, category) ?? []);
  return prices.length ? Math.min(...prices) : null;
};

export function sailingCabins(sailing: Priced): CabinCell[] {
  const cheapest = cheapestOf(sailing);
  const first = CABIN_CATEGORIES.find((category) => priceIn(sailing, category) === cheapest);
  return CABIN_CATEGORIES.map((category) => ({
    category,
    price: priceIn(sailing, category),
    lowest: cheapest !== null && category === first,
  }));
}

/** For one person, in a kind of cabin or in the cheapest. */
export const sailingPrice = (sailing: Priced, category?: CabinCategory | null): number | null =>
  category ? priceIn(sailing, category) : (sailing.lowest_price ?? cheapestOf(sailing));

/** Anything that is no kind of cabin stands for the cheapest. */
export function cabinLabelKey(category: string | null | undefined) {
  const known = CABIN_CATEGORIES.find((each) => each === category);
  return `cruise.cabin.${known ?? 'cheapest'}` as const;
}
