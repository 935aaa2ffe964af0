import { View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { HotelRoomCard } from '@/offers/hotels/HotelRoomCard';
import type { NewHotelTracking } from '@/offers/trackings/trackingCalls';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import { fetchHotel } from '@/search/criteria/searchHotels';

import { addTexts } from './addTexts';
import { TrackOfferButton } from './TrackOfferButton';
import type { Tracker } from './useTracker';
import { pickedRoom } from './wishes';

type Props = {
  hotel: HotelOffer;
  search: HotelSearchParams;
  tracker: Tracker<NewHotelTracking>;
};

/** The rooms of a hotel, one of which a tracking can follow. Another search needs another `key`. */
export function RoomsToTrack({ hotel, search, tracker }: Props) {
  const t = useTexts(addTexts);
  const { hotelId, offers } = hotel;
  const load = () => fetchHotel(hotelId, search, offers[0]?.price.currency);
  const { data, problem, retry } = useLoaded(load, hotelId);
  if (problem) return <ErrorNotice text={problem} onRetry={retry} />;
  if (data === undefined) return <Skeleton height={150} radius={radius.l} />;
  const rooms = data?.rooms.filter(({ price }) => price) ?? [];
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
                tracker={tracker}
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
