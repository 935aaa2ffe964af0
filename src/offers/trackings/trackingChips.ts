import type { LocaleCode } from '@/core/texts/locales';
import type { PriceTracking } from '@/records/priceTracking';

import { isBuyNow } from './buyNow';
import type { PricedTracking } from './priceUnits';
import { readTracking, type TrackingAnswer } from './readTracking';
import { TRACKING_KINDS } from './trackingKinds';
import { trackingLabel } from './trackingLabel';

/** A tracking as the card of its trip shows it. */
export interface TrackingChip extends PricedTracking {
  id: number;
  kind: PriceTracking['kind'];
  label: string;
  current_price: number | null;
  drop_pct: number | null;
  outdated: boolean;
  buy_now: boolean;
}

/** Wherever they come from, they stand in one order: what is over last, flights first, then as they were set up. */
const inOrder = (trackings: PriceTracking[]): PriceTracking[] => {
  const placeOf = ({ outdated, kind }: PriceTracking) =>
    Number(!!outdated) * TRACKING_KINDS.length + TRACKING_KINDS.indexOf(kind);
  return [...trackings].sort((a, b) => placeOf(a) - placeOf(b) || a.id - b.id);
};

export const toChips = (locale: LocaleCode, trackings: PriceTracking[]): TrackingChip[] =>
  inOrder(trackings).map((tracking) => ({
    id: tracking.id,
    kind: tracking.kind,
    label: trackingLabel(locale, tracking),
    current_price: tracking.current_price,
    currency: tracking.currency,
    display_currency: tracking.display_currency ?? null,
    conversion_rate: tracking.conversion_rate ?? null,
    travelers: tracking.travelers ?? null,
    // Without the number of travellers, they are counted.
    adults: tracking.adults ?? null,
    children_ages: tracking.children_ages ?? null,
    ...(tracking.kind === 'hotel' && {
      rooms: tracking.rooms,
      nights: tracking.nights ?? null,
      checkin: tracking.checkin,
      checkout: tracking.checkout,
    }),
    drop_pct: tracking.drop_pct ?? null,
    outdated: !!tracking.outdated,
    buy_now: isBuyNow(tracking),
  }));

/** Those that the record of a trip brings along. */
export const chipsInTrip = (
  locale: LocaleCode,
  { price_trackings: found }: { price_trackings?: Record<string, unknown>[] | null },
): TrackingChip[] =>
  toChips(
    locale,
    (found ?? []).map((tracking) => readTracking(tracking as unknown as TrackingAnswer)),
  );
