import { StyleSheet, View } from 'react-native';

import { canBook } from '@/booking/payment/canBook';
import { hotelCheckoutRoute } from '@/booking/hotel/hotelCheckoutRoute';
import { useAuth } from '@/core/session/useAuth';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { refundKey, roomPrice } from '@/offers/hotels/roomFacts';
import { roomTexts } from '@/offers/hotels/roomTexts';
import { partyFromRooms, roomsOf } from '@/offers/hotels/stayParty';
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
  /** The chosen room, or what the opener knows of the cheapest. */
  offer: Partial<HotelRoom>;
};

/** What the stay costs, and who sells it: partners, and the app itself. Nothing where nobody does. */
export function HotelBookBar({ name, search, hotel, offer }: Props) {
  const t = useTexts(roomTexts, partnerTexts);
  const locale = useLocale();
  const config = useAffiliateConfig();
  const { user } = useAuth();
  const checkoutRoute = () => {
    const refund = refundKey(offer);
    return hotelCheckoutRoute(search, {
      ...offer,
      hotelName: name,
      about: [offer.name, offer.board, refund && t(refund)].filter(Boolean).join(' · '),
      adults: partyFromRooms(roomsOf(search)).adults,
    });
  };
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
  const own = canBook(user) &&
    !!offer.offerId &&
    !!offer.price && {
      label: t('common.book_on_velmora'),
      onPress: () => void pushOnce(checkoutRoute()),
    };
  if (!links.length && !own) return null;
  const price = roomPrice(locale, offer);
  return (
    <View style={styles.bar} testID="hotel-book-bar">
      <View style={styles.price}>
        <Text size="title" weight="bold">
          {price}
        </Text>
        <Text size="caption" color="textSecondary" numberOfLines={1}>
          {offer.name ?? (price && t('hotel.total'))}
        </Text>
      </View>
      <View style={styles.button}>
        <PartnerBookingButton
          always
          links={links}
          own={own || null}
          title={t('affiliate.book_now')}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  price: { flex: 1, minWidth: 0 },
  // Wider where its words are, with large letters.
  button: { minWidth: '50%' },
});
