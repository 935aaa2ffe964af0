import type { PriceSeriesPoint } from '@/records/priceTracking';

import { type PricedTracking, trackingPriceUnit, type TrackingPriceUnit } from './priceUnits';

const DEFAULT_CURRENCY = 'USD';

type Amount = number | null | undefined;

/** A price as it is shown: for one person, or for one room and night. */
export interface UnitBreakdown {
  amount: number | null;
  /** Null where the amount is the whole price. */
  unit: TrackingPriceUnit['unit'];
  /** The whole stay in one of several rooms. */
  perRoom: number | null;
  /** Null where it is the amount itself. */
  total: number | null;
}

const toCents = (value: number): number => Math.round(value * 100) / 100;

/** Without a rate an amount stays in the money of its offer, and has to be labelled so. */
function rateOf({
  currency,
  display_currency,
  conversion_rate: rate,
}: PricedTracking): number | null {
  const isOther = !!display_currency && display_currency !== (currency || DEFAULT_CURRENCY);
  return isOther && rate && Number.isFinite(rate) && rate > 0 ? rate : null;
}

export const isTrackingConverted = (tracking: PricedTracking): boolean => rateOf(tracking) !== null;

/** The money of the offer. */
export const trackingSourceCurrency = ({ currency }: PricedTracking): string =>
  currency || DEFAULT_CURRENCY;

/** The money in which the amounts below are. */
export const trackingCurrency = (tracking: PricedTracking): string =>
  (isTrackingConverted(tracking) && tracking.display_currency) || trackingSourceCurrency(tracking);

/** An amount of a tracking in the traveller's money. */
export function trackingAmount(value: Amount, tracking: PricedTracking): number | null {
  if (value === null || value === undefined || !Number.isFinite(value)) return null;
  const rate = rateOf(tracking);
  return rate ? toCents(value * rate) : value;
}

/** What an offer of a tracking costs, in the same money as the tracking. */
export function offerPrice(
  offer: { total: number; currency: string },
  tracking: PricedTracking,
): { total: number; currency: string } {
  const total = trackingAmount(offer.total, tracking);
  const isInSource = offer.currency === trackingSourceCurrency(tracking);
  return isInSource && total !== null ? { total, currency: trackingCurrency(tracking) } : offer;
}

const shared = (value: number, among: number | null): number =>
  among && among > 1 ? toCents(value / among) : value;

/** The same for one person, or for one room and night. */
export function trackingUnitAmount(value: Amount, tracking: PricedTracking): number | null {
  const amount = trackingAmount(value, tracking);
  return amount === null ? null : shared(amount, trackingPriceUnit(tracking).divisor);
}

/** Splits a whole price that is in the traveller's money already. */
export function unitPriceBreakdown(
  amount: Amount,
  { unit, divisor, rooms }: TrackingPriceUnit,
): UnitBreakdown {
  const whole = amount ?? null;
  if (whole === null || !unit || !divisor)
    return { amount: whole, unit: null, perRoom: null, total: null };
  return {
    amount: shared(whole, divisor),
    unit,
    perRoom: rooms && rooms > 1 ? shared(whole, rooms) : null,
    total: divisor > 1 ? whole : null,
  };
}

export const trackingUnitBreakdown = (tracking: PricedTracking): UnitBreakdown =>
  unitPriceBreakdown(trackingAmount(tracking.current_price, tracking), trackingPriceUnit(tracking));

/** What a tracking has cost from day to day, as its price is shown. */
export const trackingUnitSeries = (
  series: PriceSeriesPoint[] | null | undefined,
  tracking: PricedTracking,
): PriceSeriesPoint[] =>
  (series ?? []).flatMap((point) => {
    const price = trackingUnitAmount(point.price, tracking);
    return price === null ? [] : [{ ...point, price }];
  });
