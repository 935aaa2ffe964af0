import { formatMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import type { PriceTracking } from '@/records/priceTracking';

import { priceSubline, priceUnitLabel } from './priceWords';
import { trackingIssue } from './trackingIssue';
import { trackingLabel } from './trackingLabel';
import { trackingPin } from './trackingPin';
import { formatTrackingDates } from './watchDates';
import { trackingCurrency, trackingUnitBreakdown } from './watchPrices';

/** What a list says of a watch. Its texts are empty where there is nothing to say. */
export function trackingRow(locale: LocaleCode, watch: PriceTracking) {
  const breakdown = trackingUnitBreakdown(watch);
  const currency = trackingCurrency(watch);
  const { amount, unit } = breakdown;
  const issue = trackingIssue(watch);
  const missing =
    issue || watch.outdated ? 'trip_trackings.price_unavailable' : 'trip_trackings.price_pending';
  return {
    title: trackingLabel(locale, watch),
    dates: formatTrackingDates(locale, watch),
    pin: trackingPin(locale, watch),
    price: amount === null ? textIn(locale, missing) : formatMoney(locale, amount, currency),
    unit: priceUnitLabel(locale, unit),
    subline: priceSubline(locale, breakdown, currency),
    /** Percent. Null where it costs as much as at first, or more. */
    drop: amount !== null && watch.drop_pct && watch.drop_pct > 0 ? watch.drop_pct : null,
    issue: issue && {
      message: textIn(locale, issue.messageKey, { location: issue.location }),
      isFixable: issue.isFixable,
    },
  };
}
