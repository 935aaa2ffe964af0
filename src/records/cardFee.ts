/**
 * The card company keeps 2.9 % of each charge, and this much in its currency, whichever that is.
 * Travellers pay it on top, so that the partner gets its price.
 */
export const STRIPE_FEE_FIXED = 0.3;
export const LEFT_AFTER_FEE = 0.971;

type Amount = number | string | null | undefined;

export interface PriceBreakdown {
  base: number;
  serviceFee: number;
  /** What is charged. */
  total: number;
}

const read = (amount: Amount): number => {
  const value = Number(amount ?? 0);
  return Number.isFinite(value) ? value : 0;
};

const toCents = (value: number): number => Math.round(value * 100) / 100;

/** What has to be charged for the amount to be left. */
export function grossUp(amount: Amount): number {
  const wanted = read(amount);
  return wanted > 0 ? toCents((wanted + STRIPE_FEE_FIXED) / LEFT_AFTER_FEE) : 0;
}

export const processingFee = (amount: Amount): number => toCents(grossUp(amount) - read(amount));

/** The backend charges by the same rule: the app only shows it. */
export function priceBreakdown(amount: Amount): PriceBreakdown {
  const base = Math.max(0, toCents(read(amount)));
  return { base, serviceFee: processingFee(base), total: grossUp(base) };
}
