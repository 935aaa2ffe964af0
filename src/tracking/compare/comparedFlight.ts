import { formatMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import { trackingPriceUnit } from '@/offers/trackings/priceUnits';
import { priceUnitLabel } from '@/offers/trackings/priceWords';
import { trackingPin } from '@/offers/trackings/trackingPin';
import { trackingParty } from '@/offers/trackings/trackingRow';
import { formatTrackingDates } from '@/offers/trackings/trackingDates';
import {
  trackingCurrency,
  trackingUnitAmount,
  trackingUnitSeries,
} from '@/offers/trackings/trackingPrices';
import type { FlightTracking, TrackingComparisonGroup } from '@/records/priceTracking';

import './comparisonTexts';

/** What the comparison says of one of its flights. */
export function comparedFlight(
  locale: LocaleCode,
  { currency, display_currency }: TrackingComparisonGroup,
  member: TrackingComparisonGroup['trackings'][number],
) {
  // What a flight doesn't say itself holds for the whole group.
  const tracking = { kind: 'flight', currency, display_currency, ...member } as FlightTracking;
  const { unit, divisor } = trackingPriceUnit(tracking);
  const amount = trackingUnitAmount(tracking.current_price, tracking);
  const oneWay = tracking.one_way && textIn(locale, 'tracking_comparison.one_way');
  return {
    tracking,
    dates: [formatTrackingDates(locale, tracking), oneWay].filter(Boolean).join(' · '),
    party: trackingParty(locale, tracking),
    /** Which flight it is. Empty for whichever is the cheapest. */
    pin: trackingPin(locale, tracking),
    currency: trackingCurrency(tracking),
    price: amount === null ? '—' : formatMoney(locale, amount, trackingCurrency(tracking)),
    /** Empty where the price is for everybody. */
    unit: divisor ? priceUnitLabel(locale, unit) : '',
    series: trackingUnitSeries(tracking.price_series, tracking),
  };
}

export type ComparedFlight = ReturnType<typeof comparedFlight>;
