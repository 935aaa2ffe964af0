import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Stars } from '@/offers/hotels/Stars';
import { nightsOf } from '@/offers/hotels/stayPrice';
import { StayPrice } from '@/offers/hotels/StayPrice';
import { Picture } from '@/platform/pictures/pictures';
import type { NewHotelTracking } from '@/offers/watches/trackingCalls';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';

import { addTexts } from './addTexts';
import { RoomsToWatch } from './RoomsToWatch';
import { TrackOfferButton } from './TrackOfferButton';
import type { Watching } from './useWatching';
import { anyRoom } from './wishes';

type Props = {
  hotel: HotelOffer;
  search: HotelSearchParams;
  watching: Watching<NewHotelTracking>;
};

/** A hotel whose cheapest room a watch can follow, or one that is chosen among its rooms. */
export function HotelToWatch({ hotel, search, watching }: Props) {
  const t = useTexts(addTexts, commonTexts);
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
          watching={watching}
          title={t('trip_trackings.watch_cheapest_room')}
          about={name}
        />
      ) : (
        <Text size="small" color="textSecondary">
          {t('trip_trackings.no_rooms')}
        </Text>
      )}
      {wish && !isOpen && (
        <Button
          wide
          small
          kind="quiet"
          title={see}
          label={t('common.labelled', { label: see, text: name })}
          onPress={() => setIsOpen(true)}
        />
      )}
      {isOpen && (
        <RoomsToWatch
          key={JSON.stringify(search)}
          hotel={hotel}
          search={search}
          watching={watching}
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
