import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { roomPrice } from '@/offers/hotels/roomFacts';
import { roomTexts } from '@/offers/hotels/roomTexts';
import { roomsOf } from '@/offers/hotels/stayParty';
import { PartnerBookingButton } from '@/offers/partners/PartnerBookingButton';
import { generateAffiliateLinks } from '@/offers/partners/partnerLinks';
import { partnerTexts } from '@/offers/partners/partnerTexts';
import { useAffiliateConfig } from '@/offers/partners/useAffiliateConfig';
import type { HotelDetails, HotelRoom, HotelSearchParams } from '@/records/hotelOffer';
import { mapPositionOf } from '@/trips/facts/position';

type Props = {
  name: string;
  search: HotelSearchParams;
  hotel: HotelDetails | null | undefined;
  /** The chosen one. */
  room: HotelRoom | undefined;
  price: Pick<HotelRoom, 'price' | 'currency'>;
};

/** What the stay costs, and the partners that sell it. Nothing where there are none. */
export function HotelBookBar({ name, search, hotel, room, price }: Props) {
  const t = useTexts(roomTexts, partnerTexts);
  const locale = useLocale();
  const config = useAffiliateConfig();
  const links = generateAffiliateLinks(
    'hotel',
    {
      destination: hotel?.address?.city_name || search.city || name,
      hotelName: name,
      position: mapPositionOf(hotel),
      checkinDate: search.check_in_date,
      checkoutDate: search.check_out_date,
      rooms: roomsOf(search),
    },
    config,
  );
  if (!links.length) return null;
  return (
    <View style={styles.bar} testID="hotel-book-bar">
      <View style={styles.price}>
        <Text size="title" weight="bold">
          {roomPrice(locale, price)}
        </Text>
        <Text size="caption" color="textSecondary" numberOfLines={1}>
          {room?.name ?? t('hotel.total')}
        </Text>
      </View>
      <View style={styles.button}>
        <PartnerBookingButton links={links} title={t('affiliate.book_now')} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  price: { flex: 1, minWidth: 0 },
  button: { flex: 1 },
});
