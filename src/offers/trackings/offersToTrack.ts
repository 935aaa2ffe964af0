import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import type { FlightOfferSummary } from '@/records/priceTracking';

import { partyFromRooms, roomsOf } from '../hotels/stayParty';
import { agesIn } from '../prices/travellers';
import type { NewFlightTracking, NewHotelTracking } from './trackingCalls';

/** "TP1234" for each segment, there and back. */
export const offerFlightNumbers = ({ itineraries }: Pick<FlightOffer, 'itineraries'>): string[] =>
  itineraries.flatMap(({ segments }) =>
    segments.map(({ carrierCode, number }) =>
      `${carrierCode}${number}`.replace(/\s/g, '').toUpperCase(),
    ),
  );

export const offerSummaryFor = ({
  price,
  itineraries,
  validatingAirlineCodes,
}: FlightOffer): FlightOfferSummary => ({ price, itineraries, validatingAirlineCodes });

/** The very flights that were picked, for the people of the search. */
export function flightToTrack(offer: FlightOffer, search: FlightSearchParams): NewFlightTracking {
  const segments = offer.itineraries[0]?.segments ?? [];
  const isOneWay = offer.itineraries.length === 1;
  return {
    kind: 'flight',
    origin: search.start_location,
    destination: search.end_location,
    origin_iata: segments[0]?.departure.iataCode,
    destination_iata: segments.at(-1)?.arrival.iataCode,
    depart_date: search.start_date,
    ...(!isOneWay && search.end_date && { return_date: search.end_date }),
    one_way: isOneWay,
    adults: search.adults || 1,
    children_ages: agesIn(search.children_ages),
    ...(search.cabin_class && { cabin_class: search.cabin_class }),
    flight_numbers: offerFlightNumbers(offer),
    currency: offer.price.currency,
    initial_price: offer.price.total,
    offer_summary: offerSummaryFor(offer),
  };
}

/** The cheapest room of a hotel, for all who come along. Null where none is free. */
export function hotelToTrack(
  hotel: HotelOffer,
  search: HotelSearchParams,
): NewHotelTracking | null {
  const { name, hotelId, thumbnail, latitude, longitude, offers } = hotel;
  if (!offers.length) return null;
  const { total, currency } = offers[0].price;
  return {
    kind: 'hotel',
    hotel_id: hotelId,
    hotel_name: name,
    destination: search.city,
    checkin: search.check_in_date,
    checkout: search.check_out_date,
    ...partyFromRooms(roomsOf(search)),
    currency,
    initial_price: total,
    offer_summary: { hotel_name: name, price: total, currency, thumbnail, latitude, longitude },
  };
}
