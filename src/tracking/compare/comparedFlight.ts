import { formatMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import { trackingPriceUnit } from '@/offers/watches/priceUnits';
import { priceUnitLabel } from '@/offers/watches/priceWords';
import { trackingPin } from '@/offers/watches/trackingPin';
import { formatTrackingDates } from '@/offers/watches/watchDates';
import {
  trackingCurrency,
  trackingUnitAmount,
  trackingUnitSeries,
} from '@/offers/watches/watchPrices';
import type { FlightTracking, TrackingComparisonGroup } from '@/records/priceTracking';

import './comparisonTexts';

/** What the comparison says of one of its flights. */
export function comparedFlight(
  locale: LocaleCode,
  { currency, display_currency }: TrackingComparisonGroup,
  member: TrackingComparisonGroup['trackings'][number],
) {
  // What a flight doesn't say itself holds for the whole group.
  const watch = { kind: 'flight', currency, display_currency, ...member } as FlightTracking;
  const { unit, divisor } = trackingPriceUnit(watch);
  const amount = trackingUnitAmount(watch.current_price, watch);
  const oneWay = watch.one_way && textIn(locale, 'tracking_comparison.one_way');
  return {
    watch,
    dates: [formatTrackingDates(locale, watch), oneWay].filter(Boolean).join(' · '),
    /** Which flight it is. Empty for whichever is the cheapest. */
    pin: trackingPin(locale, watch),
    currency: trackingCurrency(watch),
    price: amount === null ? '—' : formatMoney(locale, amount, trackingCurrency(watch)),
    /** Empty where the price is for everybody. */
    unit: divisor ? priceUnitLabel(locale, unit) : '',
    series: trackingUnitSeries(watch.price_series, watch),
  };
}

export type ComparedFlight = ReturnType<typeof comparedFlight>;
