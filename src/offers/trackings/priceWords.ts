import { formatMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';

import type { PricedTracking } from './priceUnits';
import { trackingCurrency, trackingUnitBreakdown, type UnitBreakdown } from './trackingPrices';

import '../prices/priceTexts';
import './trackedOfferTexts';

/** "$330/person", as short as a chip needs it. Empty without a price. */
export function formatChipUnitPrice(locale: LocaleCode, tracking: PricedTracking): string {
  const { amount, unit } = trackingUnitBreakdown(tracking);
  if (amount === null) return '';
  const price = formatMoney(locale, amount, trackingCurrency(tracking));
  return unit ? textIn(locale, `trip_trackings.price_per_${unit}`, { price }) : price;
}

/** What stands beside a price. */
export function priceUnitLabel(locale: LocaleCode, unit: UnitBreakdown['unit']): string {
  if (!unit) return '';
  return textIn(locale, unit === 'person' ? 'price.per_person' : 'trip_trackings.per_room_night');
}

/** "$300 per room · $600 total" */
export function priceSubline(
  locale: LocaleCode,
  { perRoom, total }: UnitBreakdown,
  currency: string,
): string {
  const money = (amount: number) => formatMoney(locale, amount, currency);
  return [
    perRoom !== null &&
      textIn(locale, 'trip_trackings.per_room_amount', { amount: money(perRoom) }),
    total !== null && textIn(locale, 'price.total', { price: money(total) }),
  ]
    .filter(Boolean)
    .join(' · ');
}
