import { View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import { space } from '@/core/ui/scale';
import { FlightOfferCard } from '@/offers/flights/FlightOfferCard';
import { travellersOf } from '@/offers/prices/travellers';
import { flightStripCaption } from '@/offers/strip/flightStripCaption';
import { stripTexts } from '@/offers/strip/stripTexts';
import type { NewFlightTracking } from '@/offers/trackings/trackingCalls';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';
import { DatedContent } from '@/search/results/DatedContent';
import { flightOffers } from '@/search/results/flights/flightOffers';
import { flightResultTexts } from '@/search/results/flights/flightResultTexts';
import { ResultsList } from '@/search/results/ResultsList';
import { useDatedResults } from '@/search/results/useDatedResults';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { addTexts } from './addTexts';
import { OffersFrame } from './OffersFrame';
import { TrackOfferButton } from './TrackOfferButton';
import type { Tracker } from './useTracker';
import { anyFlight, pickedFlight } from './wishes';

type Props = {
  search: FlightSearchParams;
  tracker: Tracker<NewFlightTracking>;
  /** With what was searched for last: the days may have moved. */
  onBack: (search: FlightSearchParams) => void;
};

/** Enough to choose from. */
const MOST = 8;

const nameOf = ({ itineraries }: FlightOffer) =>
  itineraries
    .flatMap(({ segments }) =>
      segments.map(({ carrierCode, number }) => `${carrierCode} ${number}`),
    )
    .join(', ');

/** The flights of a search, one of which a tracking can follow, or whichever costs the least. */
export function FlightsToTrack({ search: params, tracker, onBack }: Props) {
  const t = useTexts(addTexts, flightResultTexts, stripTexts);
  const locale = useLocale();
  const results = useDatedResults(flightOffers, { params });
  const { search, isSearching } = results;
  const { start_date: start, end_date: end, one_way: oneWay } = search;
  const route = joinInReadingOrder([search.start_location, search.end_location]);
  return (
    <OffersFrame
      title={route}
      dates={formatCompactDateRange(start, oneWay ? null : end, locale)}
      onBack={() => onBack(search)}
    >
      <DatedContent
        results={results}
        kind="flight"
        caption={flightStripCaption(t, { oneWay, start, end })}
        searching={{ text: t('flight.searching'), cardHeight: 170 }}
        nothing={{
          icon: 'plane',
          title: t('flight.no_flights_found'),
          text: t('flight.try_adjusting_search'),
        }}
        change={{ title: t('trip_trackings.change_search'), onPress: () => onBack(search) }}
      >
        {(offers) => (
          <ResultsList
            key={start}
            offers={offers.slice(0, MOST)}
            keyOf={({ id }) => id}
            heading={t('flight.found_flights', { count: Math.min(offers.length, MOST) })}
            searching={isSearching && t('flight.searching')}
            card={(offer) => (
              <View style={{ gap: space.l }}>
                {offer === offers[0] && (
                  <TrackOfferButton
                    kind="primary"
                    wish={anyFlight(search, offer)}
                    tracker={tracker}
                    title={t('trip_trackings.watch_cheapest_fare')}
                    about={route}
                  />
                )}
                <FlightOfferCard offer={offer} travellers={travellersOf(search)}>
                  <TrackOfferButton
                    wish={pickedFlight(offer, search)}
                    tracker={tracker}
                    title={t('trip_trackings.watch_this')}
                    about={nameOf(offer)}
                  />
                </FlightOfferCard>
              </View>
            )}
          />
        )}
      </DatedContent>
    </OffersFrame>
  );
}
