import { formatMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import type { HotelRoom } from '@/records/hotelOffer';

/** For the whole stay. Empty for a room whose price nobody knows. */
export const roomPrice = (
  locale: LocaleCode,
  { price, currency }: Pick<HotelRoom, 'price' | 'currency'>,
): string => (price ? formatMoney(locale, price, currency || 'USD') : '');

/** Nothing where the hotel doesn't say. */
export const refundKey = ({ refundable }: Pick<HotelRoom, 'refundable'>) =>
  typeof refundable === 'boolean'
    ? (`hotel.${refundable ? 'refundable' : 'non_refundable'}` as const)
    : null;
