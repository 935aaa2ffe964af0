import { formatPaid } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { formatRooms } from '@/offers/fields/formatRooms';
import { roomsOf } from '@/offers/hotels/stayParty';
import { nightsOf } from '@/offers/hotels/stayPrice';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';

import { PriceSummary } from '../payment/PriceSummary';
import type { HotelCheckoutAddress } from './hotelCheckoutRoute';
import { hotelCheckoutTexts } from './hotelCheckoutTexts';

type Props = { address: HotelCheckoutAddress; currency: string };

/** Where, when, which room, for whom and for how much: all that one pays for. */
export function StaySummary({ address, currency }: Props) {
  const t = useTexts(hotelCheckoutTexts);
  const locale = useLocale();
  const { hotelName = '', checkin = '', checkout = '', room, roomConfigs } = address;
  const nights = nightsOf({ check_in_date: checkin, check_out_date: checkout });
  const dates = formatPlanDates({ from_date: checkin, to_date: checkout }, locale);
  const taxes = Number(address.taxesAtProperty) || 0;
  return (
    <PriceSummary
      title={hotelName}
      subtitle={[
        [dates, nights && t('hotel_checkout.nights', { count: nights })]
          .filter(Boolean)
          .join(' · '),
        roomConfigs && formatRooms(locale, roomsOf({ room_configs: roomConfigs })),
        room,
      ]
        .filter(Boolean)
        .join('\n')}
      fareLabel={t('hotel_checkout.room_rate')}
      amount={address.amount ?? ''}
      currency={currency}
      note={
        taxes > 0
          ? t('hotel_checkout.payable_at_property', { amount: formatPaid(locale, taxes, currency) })
          : undefined
      }
    />
  );
}
