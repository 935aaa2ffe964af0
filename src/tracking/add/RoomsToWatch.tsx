import { View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { HotelRoomCard } from '@/offers/hotels/HotelRoomCard';
import type { NewHotelTracking } from '@/offers/watches/trackingCalls';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';

import { addTexts } from './addTexts';
import { TrackOfferButton } from './TrackOfferButton';
import { useRooms } from './useRooms';
import type { Watching } from './useWatching';
import { pickedRoom } from './wishes';

type Props = {
  hotel: HotelOffer;
  search: HotelSearchParams;
  watching: Watching<NewHotelTracking>;
};

/** The rooms of a hotel, one of which a watch can follow. */
export function RoomsToWatch({ hotel, search, watching }: Props) {
  const t = useTexts(addTexts);
  const { rooms, error, retry } = useRooms(hotel, search);
  if (error) return <ErrorNotice text={getNetworkErrorMessage(error)} onRetry={retry} />;
  if (!rooms) return <Skeleton height={150} radius={radius.l} />;
  if (!rooms.length) return <Text color="textSecondary">{t('trip_trackings.no_rooms')}</Text>;
  return (
    <View style={{ gap: space.m }}>
      {rooms.map((room, i) => {
        const wish = pickedRoom(hotel, room, search);
        return (
          <HotelRoomCard key={room.offerId ?? i} room={room}>
            {wish && (
              <TrackOfferButton
                wish={wish}
                watching={watching}
                title={t('trip_trackings.watch_this')}
                about={[room.name, room.board].filter(Boolean).join(', ')}
              />
            )}
          </HotelRoomCard>
        );
      })}
    </View>
  );
}
