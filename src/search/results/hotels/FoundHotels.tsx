import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useTabClearance } from '@/core/ui/useLayout';
import { HotelCard } from '@/offers/hotels/HotelCard';
import { HotelMapView } from '@/offers/hotels/HotelMapView';
import type { DaysToJoin } from '@/offers/joinDays';
import { hotelToTrack } from '@/offers/trackings/offersToTrack';
import { TrackPriceButton } from '@/offers/trackings/TrackPriceButton';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';

import { ResultsList } from '../ResultsList';
import { SearchingArea } from '../SearchingArea';
import { VIEW_SWITCH_HEIGHT, ViewSwitch } from '../ViewSwitch';
import { hotelResultTexts } from './hotelResultTexts';

type Props = {
  hotels: HotelOffer[];
  search: HotelSearchParams;
  nights: number;
  /** Where they can become the stay of the night. */
  joins?: DaysToJoin;
  /** Others are on their way. */
  isSearching: boolean;
  isMap: boolean;
  onView: (isMap: boolean) => void;
  onOpen: (hotel: HotelOffer) => void;
  place?: number;
  onPlace?: (place: number) => void;
};

export function FoundHotels({
  hotels,
  search,
  nights,
  joins,
  isMap,
  onView,
  onOpen,
  ...list
}: Props) {
  const t = useTexts(hotelResultTexts);
  const bottom = useTabClearance() + VIEW_SWITCH_HEIGHT;
  const searching = list.isSearching && t('hotel.searching');
  return (
    <View style={styles.area}>
      {isMap ? (
        <SearchingArea searching={searching}>
          <HotelMapView hotels={hotels} nights={nights} onOpen={onOpen} footHeight={bottom} />
        </SearchingArea>
      ) : (
        <ResultsList
          offers={hotels}
          keyOf={({ hotelId }) => hotelId}
          card={(hotel) => (
            <HotelCard hotel={hotel} nights={nights} joins={joins} onOpen={() => onOpen(hotel)}>
              <TrackHotelButton hotel={hotel} search={search} />
            </HotelCard>
          )}
          heading={t('hotel.properties_found', { count: hotels.length })}
          searching={searching}
          place={list.place}
          onPlace={list.onPlace}
          footHeight={VIEW_SWITCH_HEIGHT}
        />
      )}
      <ViewSwitch isMap={isMap} onChange={onView} />
    </View>
  );
}

function TrackHotelButton({ hotel, search }: { hotel: HotelOffer; search: HotelSearchParams }) {
  const wish = hotelToTrack(hotel, search);
  return wish && <TrackPriceButton wish={wish} about={hotel.name} />;
}

const styles = StyleSheet.create({ area: { flex: 1 } });
