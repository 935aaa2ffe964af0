import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import type { PriceTracking } from '@/records/priceTracking';

import './watchTexts';

/** What is watched, in a few words. */
export function trackingLabel(locale: LocaleCode, watch: PriceTracking): string {
  if (watch.label) return watch.label;
  switch (watch.kind) {
    case 'cruise':
      return watch.ship_name || textIn(locale, 'trip_trackings.kind_cruise');
    case 'hotel':
      return watch.hotel_name || watch.destination || textIn(locale, 'trip_trackings.kind_hotel');
    default:
      return joinInReadingOrder([watch.origin, watch.destination]);
  }
}
