import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Stars } from '@/offers/hotels/Stars';
import { nightsOf } from '@/offers/hotels/stayPrice';
import { StayPrice } from '@/offers/hotels/StayPrice';
import { Picture } from '@/platform/pictures/pictures';
import type { NewHotelTracking } from '@/offers/trackings/trackingCalls';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';

import { addTexts } from './addTexts';
import { RoomsToTrack } from './RoomsToTrack';
import { TrackOfferButton } from './TrackOfferButton';
import type { Tracker } from './useTracker';
import { anyRoom } from './wishes';

type Props = {
  hotel: HotelOffer;
  search: HotelSearchParams;
  tracker: Tracker<NewHotelTracking>;
};

/** A hotel whose cheapest room a tracking can follow, or one that is chosen among its rooms. */
export function HotelToTrack({ hotel, search, tracker }: Props) {
  const t = useTexts(addTexts);
  const [isOpen, setIsOpen] = useState(false);
  const { name, thumbnail, rating, offers } = hotel;
  const wish = anyRoom(hotel, search);
  const see = t('trip_trackings.see_rooms');
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        {!!thumbnail && <Picture uri={thumbnail} alt="" style={styles.photo} />}
        <View style={styles.words}>
          <Text heading weight="bold" numberOfLines={2}>
            {name}
          </Text>
          <Stars rating={rating} />
          {offers.length > 0 && (
            <StayPrice small price={offers[0].price} nights={nightsOf(search)} />
          )}
        </View>
      </View>
      {wish ? (
        <TrackOfferButton
          wish={wish}
          tracker={tracker}
          title={t('trip_trackings.watch_cheapest_room')}
          about={name}
        />
      ) : (
        <Text size="small" color="textSecondary">
          {t('trip_trackings.no_rooms')}
        </Text>
      )}
      {wish && !isOpen && (
        <Button wide small kind="quiet" title={see} about={name} onPress={() => setIsOpen(true)} />
      )}
      {isOpen && (
        <RoomsToTrack
          key={JSON.stringify(search)}
          hotel={hotel}
          search={search}
          tracker={tracker}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  head: { flexDirection: 'row', gap: space.m },
  photo: { width: 84, height: 84, borderRadius: radius.m },
  words: { flex: 1, minWidth: 0, gap: space.xs },
});
