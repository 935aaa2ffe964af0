import type { LocaleCode } from '@/core/texts/locales';
import type { PriceTracking } from '@/records/priceTracking';

import { isBuyNow } from './buyNow';
import type { PricedWatch } from './priceUnits';
import { readTracking, type TrackingAnswer } from './readTracking';
import { trackingLabel } from './trackingLabel';

/** A watch as the card of its trip shows it. */
export interface TrackingChip extends PricedWatch {
  id: number;
  kind: PriceTracking['kind'];
  label: string;
  current_price: number | null;
  drop_pct: number | null;
  outdated: boolean;
  buy_now: boolean;
}

export const toChips = (locale: LocaleCode, watches: PriceTracking[]): TrackingChip[] =>
  watches.map((watch) => ({
    id: watch.id,
    kind: watch.kind,
    label: trackingLabel(locale, watch),
    current_price: watch.current_price,
    currency: watch.currency,
    display_currency: watch.display_currency ?? null,
    conversion_rate: watch.conversion_rate ?? null,
    travelers: watch.travelers ?? null,
    // Without the number of travellers, they are counted.
    adults: watch.adults ?? null,
    children_ages: watch.children_ages ?? null,
    ...(watch.kind === 'hotel' && {
      rooms: watch.rooms,
      nights: watch.nights ?? null,
      checkin: watch.checkin,
      checkout: watch.checkout,
    }),
    drop_pct: watch.drop_pct ?? null,
    outdated: !!watch.outdated,
    buy_now: isBuyNow(watch),
  }));

/** Those that the record of a trip brings along. */
export const chipsInTrip = (
  locale: LocaleCode,
  { price_trackings: found }: { price_trackings?: Record<string, unknown>[] | null },
): TrackingChip[] =>
  toChips(
    locale,
    (found ?? []).map((watch) => readTracking(watch as unknown as TrackingAnswer)),
  );
