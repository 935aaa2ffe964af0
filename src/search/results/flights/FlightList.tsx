import { flightCheckoutRoute } from '@/booking/flight/flightCheckoutRoute';
import { canBook } from '@/booking/payment/canBook';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import { FlightOfferCard } from '@/offers/flights/FlightOfferCard';
import { PartnerBookingButton } from '@/offers/partners/PartnerBookingButton';
import { flightLinks } from '@/offers/partners/partnerLinks';
import { partnerTexts } from '@/offers/partners/partnerTexts';
import { useAffiliateConfig } from '@/offers/partners/useAffiliateConfig';
import { travellersOf } from '@/offers/prices/travellers';
import { flightToTrack } from '@/offers/trackings/offersToTrack';
import { TrackPriceButton } from '@/offers/trackings/TrackPriceButton';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { ResultsList } from '../ResultsList';
import { flightResultTexts } from './flightResultTexts';

type Props = {
  offers: FlightOffer[];
  search: FlightSearchParams;
  /** Others are on their way. */
  isSearching: boolean;
  place?: number;
  onPlace?: (place: number) => void;
};

export function FlightList({ offers, search, isSearching, ...place }: Props) {
  const t = useTexts(flightResultTexts, partnerTexts);
  const config = useAffiliateConfig();
  const { user } = useAuth();
  const travellers = travellersOf(search);
  const ownBooking = (offer: FlightOffer) =>
    offer.source === 'DUFFEL' && canBook(user)
      ? {
          label: t('common.book_on_velmora'),
          onPress: () => void pushOnce(flightCheckoutRoute(offer, search)),
        }
      : null;
  return (
    <ResultsList
      offers={offers}
      keyOf={({ id }) => id}
      heading={t('flight.found_flights', { count: offers.length })}
      searching={isSearching && t('flight.searching')}
      card={(offer) => (
        <FlightOfferCard offer={offer} travellers={travellers}>
          <PartnerBookingButton
            small
            links={flightLinks(search, config, offer)}
            own={ownBooking(offer)}
            about={nameOf(offer)}
          />
          <TrackPriceButton wish={flightToTrack(offer, search)} about={nameOf(offer)} />
        </FlightOfferCard>
      )}
      {...place}
    />
  );
}

function nameOf({ itineraries: [{ segments }] }: FlightOffer): string {
  const [{ carrierCode, number, departure }] = segments;
  const route = joinInReadingOrder([departure.iataCode, segments.at(-1)!.arrival.iataCode]);
  return `${carrierCode} ${number}, ${route}`;
}
