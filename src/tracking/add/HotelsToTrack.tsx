import { useLocale, useTexts } from '@/core/texts/useTexts';
import { nightsOf } from '@/offers/hotels/stayPrice';
import { stripTexts } from '@/offers/strip/stripTexts';
import type { NewHotelTracking } from '@/offers/trackings/trackingCalls';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import { DatedContent } from '@/search/results/DatedContent';
import { hotelOffers } from '@/search/results/hotels/hotelOffers';
import { hotelResultTexts } from '@/search/results/hotels/hotelResultTexts';
import { ResultsList } from '@/search/results/ResultsList';
import { useDatedResults } from '@/search/results/useDatedResults';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { addTexts } from './addTexts';
import { HotelToTrack } from './HotelToTrack';
import { OffersFrame } from './OffersFrame';
import type { Tracker } from './useTracker';

type Props = {
  search: HotelSearchParams;
  /** Tells the hotel that the traveller has in mind. It comes first. */
  isWanted?: (hotel: HotelOffer) => boolean;
  tracker: Tracker<NewHotelTracking>;
  /** With what was searched for last: the days may have moved. */
  onBack: (search: HotelSearchParams) => void;
};

/** Enough to choose from. */
const MOST = 8;

const noneIsWanted = () => false;

/** The hotels of a search, one of which a tracking can follow. */
export function HotelsToTrack({ search: params, isWanted = noneIsWanted, ...props }: Props) {
  const { tracker, onBack } = props;
  const t = useTexts(addTexts, hotelResultTexts, stripTexts);
  const locale = useLocale();
  const results = useDatedResults(hotelOffers, { params });
  const { search, isSearching } = results;
  const { city, check_in_date: start, check_out_date: end } = search;
  const nights = nightsOf(search);
  return (
    <OffersFrame
      title={city ? t('hotel.hotels_in', { city }) : t('hotel.search_result')}
      dates={formatCompactDateRange(start, end, locale)}
      onBack={() => onBack(search)}
    >
      <DatedContent
        results={results}
        kind="hotel"
        caption={nights ? t('date_strip.hotel_caption', { count: nights }) : ''}
        searching={{ text: t('hotel.searching'), cardHeight: 190 }}
        nothing={{
          icon: 'hotel',
          title: t('hotel.no_hotels_found'),
          text: t('hotel.no_matching_hotels'),
        }}
        change={{ title: t('trip_trackings.change_search'), onPress: () => onBack(search) }}
      >
        {(hotels) => (
          <ResultsList
            key={start}
            offers={[
              ...hotels.filter(isWanted),
              ...hotels.filter((hotel) => !isWanted(hotel)),
            ].slice(0, MOST)}
            keyOf={(hotel) => hotel.hotelId}
            heading={t('hotel.properties_found', { count: Math.min(hotels.length, MOST) })}
            searching={isSearching && t('hotel.searching')}
            card={(hotel) => <HotelToTrack hotel={hotel} search={search} tracker={tracker} />}
          />
        )}
      </DatedContent>
    </OffersFrame>
  );
}
