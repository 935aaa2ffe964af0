/*
 * Shows the hotels of a search through the shared DatedResults frame, which gets its
 * hotel-specific rules from hotelOffers. useDatedResults holds the search and its results;
 * DatedResults passes the hotels down, JoinedTrip adds what belongs to a trip, and FoundHotels
 * draws them as a list or a map. Pressing a hotel opens its page with the search as it stands now.
 * Changes of view and place are reported upwards, so that the owner can keep them.
 */
import { useState } from 'react';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { formatRooms } from '@/offers/fields/formatRooms';
import { roomsOf } from '@/offers/hotels/stayParty';
import { nightsOf } from '@/offers/hotels/stayPrice';
import { stripTexts } from '@/offers/strip/stripTexts';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';
import { SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

import type { ForTrip } from '../../criteria/forTrip';
import { hotelFormRoute, hotelPageRoute } from '../../criteria/hotelResultsRoute';
import { DatedResults } from '../DatedResults';
import { JoinedTrip } from '../JoinedTrip';
import { type DatedResultsGiven, useDatedResults } from '../useDatedResults';
import { FoundHotels } from './FoundHotels';
import { hotelOffers } from './hotelOffers';
import { hotelResultTexts } from './hotelResultTexts';

type Props = DatedResultsGiven<HotelSearchParams, HotelOffer> & {
  forTrip?: ForTrip;
  /** Beside its form, without a frame of its own. */
  embedded?: boolean;
  /** The number of the hotel that the list begins with, and then of the first in sight. */
  place?: number;
  onPlace?: (place: number) => void;
  /** Whether they are shown on the map at first. */
  isMap?: boolean;
  /**
   * Told of each switch between list and map, after the view itself has been set.
   */
  onView?: (isMap: boolean) => void;
};

/** The hotels of a search, the cheapest first, in a list or on the map. */
export function HotelResults({ embedded, forTrip, isMap, onView, ...props }: Props) {
  // place and onPlace are taken out here because they concern the list alone; the rest is what
  // useDatedResults needs.
  const { place, onPlace, ...given } = props;
  const t = useTexts(hotelResultTexts, stripTexts);
  const locale = useLocale();
  const results = useDatedResults(hotelOffers, given);
  // isMap counts for the first render only; from then on the view is this component's own state.
  const [showsMap, setMap] = useState(!!isMap);
  // This search can differ from given.params, for instance once another day is chosen. Texts,
  // routes and nights are taken from it, so that they fit the hotels in sight. The kept place
  // holds only while both are the same object; otherwise the list starts at 0.
  const { search, isSearching } = results;
  const { city, check_in_date: from, check_out_date: to } = search;
  const nights = nightsOf(search);
  // FoundHotels has the check-in date as its key, so another day mounts it afresh and drops its
  // inner state. showsMap lives up here and therefore survives that. Without a count of nights the
  // caption is empty.
  return (
    <DatedResults
      embedded={embedded}
      results={results}
      title={city ? t('hotel.hotels_in', { city }) : t('hotel.search_result')}
      subtitle={formatPlanDates({ from_date: from, to_date: to }, locale)}
      kind="hotel"
      caption={
        nights
          ? [
              t('date_strip.hotel_caption', { count: nights }),
              formatRooms(locale, roomsOf(search)),
            ].join(SUBTITLE_SEPARATOR)
          : ''
      }
      searching={{ text: t('hotel.searching'), cardHeight: 320 }}
      nothing={{
        icon: 'hotel',
        title: t('hotel.no_hotels_found'),
        text: t('hotel.no_matching_hotels'),
      }}
      form={{ route: hotelFormRoute(search), title: t('hotel.search'), isBehind: !!given.offers }}
    >
      {(hotels) => (
        <JoinedTrip forTrip={forTrip}>
          {(joins) => (
            <FoundHotels
              key={from}
              hotels={hotels}
              search={search}
              nights={nights}
              joins={joins}
              isSearching={isSearching}
              isMap={showsMap}
              onView={(map) => {
                setMap(map);
                onView?.(map);
              }}
              onOpen={(hotel) => void pushOnce(hotelPageRoute(search, hotel))}
              place={search === given.params ? place : 0}
              onPlace={onPlace}
            />
          )}
        </JoinedTrip>
      )}
    </DatedResults>
  );
}
