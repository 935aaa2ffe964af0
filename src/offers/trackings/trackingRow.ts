import { formatMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import type { PriceTracking } from '@/records/priceTracking';
import { formatTripPeople } from '@/trips/words/tripPeople';

import { cabinLabelKey } from '../cruises/cabins';
import { formatRooms } from '../fields/formatRooms';
import { roomsOfTracking } from './bookTracking';
import { priceSubline, priceUnitLabel } from './priceWords';
import { trackingIssue } from './trackingIssue';
import { trackingLabel } from './trackingLabel';
import { trackingPin } from './trackingPin';
import { formatTrackingDates } from './trackingDates';
import { trackingCurrency, trackingUnitBreakdown } from './trackingPrices';

/** "1 room · 2 adults". A cruise has its price for one person, whoever comes along. */
export function trackingParty(locale: LocaleCode, tracking: PriceTracking): string {
  if (tracking.kind === 'cruise' || !tracking.adults) return '';
  if (tracking.kind === 'hotel') return formatRooms(locale, roomsOfTracking(tracking));
  return formatTripPeople(locale, tracking.adults, tracking.children_ages?.length) ?? '';
}

/** What a list says of a tracking. Its texts are empty where there is nothing to say. */
export function trackingRow(locale: LocaleCode, tracking: PriceTracking) {
  const breakdown = trackingUnitBreakdown(tracking);
  const currency = trackingCurrency(tracking);
  const { amount, unit } = breakdown;
  const issue = trackingIssue(tracking);
  const missing =
    issue || tracking.outdated
      ? 'trip_trackings.price_unavailable'
      : 'trip_trackings.price_pending';
  return {
    title: trackingLabel(locale, tracking),
    dates: formatTrackingDates(locale, tracking),
    pin:
      trackingPin(locale, tracking) ||
      (tracking.kind === 'cruise' ? textIn(locale, cabinLabelKey(null)) : ''),
    /** For whom the price is. */
    party: trackingParty(locale, tracking),
    price: amount === null ? textIn(locale, missing) : formatMoney(locale, amount, currency),
    unit: priceUnitLabel(locale, unit),
    subline: priceSubline(locale, breakdown, currency),
    /** Percent. Null where it costs as much as at first, or more. */
    drop: amount !== null && tracking.drop_pct && tracking.drop_pct > 0 ? tracking.drop_pct : null,
    issue: issue && {
      message: textIn(locale, issue.messageKey, { location: issue.location }),
      isFixable: issue.isFixable,
    },
  };
}
