import type { PriceSeriesPoint } from '@/records/priceTracking';

import { type PricedWatch, trackingPriceUnit, type TrackingPriceUnit } from './priceUnits';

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
function rateOf({ currency, display_currency, conversion_rate: rate }: PricedWatch): number | null {
  const isOther = !!display_currency && display_currency !== (currency || DEFAULT_CURRENCY);
  return isOther && rate && Number.isFinite(rate) && rate > 0 ? rate : null;
}

export const isTrackingConverted = (watch: PricedWatch): boolean => rateOf(watch) !== null;

/** The money of the offer. */
export const trackingSourceCurrency = ({ currency }: PricedWatch): string =>
  currency || DEFAULT_CURRENCY;

/** The money in which the amounts below are. */
export const trackingCurrency = (watch: PricedWatch): string =>
  (isTrackingConverted(watch) && watch.display_currency) || trackingSourceCurrency(watch);

/** An amount of a watch in the traveller's money. */
export function trackingAmount(value: Amount, watch: PricedWatch): number | null {
  if (value === null || value === undefined || !Number.isFinite(value)) return null;
  const rate = rateOf(watch);
  return rate ? toCents(value * rate) : value;
}

/** What an offer of a watch costs, in the same money as the watch. */
export function offerPrice(
  offer: { total: number; currency: string },
  watch: PricedWatch,
): { total: number; currency: string } {
  const total = trackingAmount(offer.total, watch);
  const isInSource = offer.currency === trackingSourceCurrency(watch);
  return isInSource && total !== null ? { total, currency: trackingCurrency(watch) } : offer;
}

const shared = (value: number, among: number | null): number =>
  among && among > 1 ? toCents(value / among) : value;

/** The same for one person, or for one room and night. */
export function trackingUnitAmount(value: Amount, watch: PricedWatch): number | null {
  const amount = trackingAmount(value, watch);
  return amount === null ? null : shared(amount, trackingPriceUnit(watch).divisor);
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

export const trackingUnitBreakdown = (watch: PricedWatch): UnitBreakdown =>
  unitPriceBreakdown(trackingAmount(watch.current_price, watch), trackingPriceUnit(watch));

/** What a watch has cost from day to day, as its price is shown. */
export const trackingUnitSeries = (
  series: PriceSeriesPoint[] | null | undefined,
  watch: PricedWatch,
): PriceSeriesPoint[] =>
  (series ?? []).flatMap((point) => {
    const price = trackingUnitAmount(point.price, watch);
    return price === null ? [] : [{ ...point, price }];
  });
