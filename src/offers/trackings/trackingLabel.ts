import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import type { PriceTracking } from '@/records/priceTracking';

import './trackedOfferTexts';

/** What is tracked, in a few words. */
export function trackingLabel(locale: LocaleCode, tracking: PriceTracking): string {
  if (tracking.label) return tracking.label;
  switch (tracking.kind) {
    case 'cruise':
      return tracking.ship_name || textIn(locale, 'trip_trackings.kind_cruise');
    case 'hotel':
      return (
        tracking.hotel_name || tracking.destination || textIn(locale, 'trip_trackings.kind_hotel')
      );
    default:
      return joinInReadingOrder([tracking.origin, tracking.destination]);
  }
}
