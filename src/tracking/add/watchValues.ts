import { roomsOfTracking } from '@/offers/watches/bookTracking';
import type { FlightTracking, HotelTracking } from '@/records/priceTracking';
import type { FlightValues } from '@/search/forms/flightValues';
import type { HotelValues } from '@/search/forms/hotelValues';
import { positionOf } from '@/trips/facts/position';

/** What a form begins with to change a watch. */
export const flightValuesOf = (watch: FlightTracking): FlightValues => ({
  from: {
    text: watch.origin ?? '',
    ...positionOf({ lat: watch.origin_lat, lng: watch.origin_lng }),
  },
  to: {
    text: watch.destination ?? '',
    ...positionOf({ lat: watch.destination_lat, lng: watch.destination_lng }),
  },
  start: watch.depart_date ?? '',
  end: watch.return_date ?? '',
  oneWay: watch.one_way || !watch.return_date,
  party: { adults: Math.max(1, watch.adults || 1), children: watch.children_ages ?? [] },
});

export const hotelValuesOf = (watch: HotelTracking): HotelValues => ({
  // Around the hotel itself, so that it is among those that are found.
  place: {
    text: watch.destination || watch.hotel_name || '',
    ...positionOf(watch.last_offer_summary),
  },
  start: watch.checkin ?? '',
  end: watch.checkout ?? '',
  rooms: roomsOfTracking(watch),
  ratings: [],
});
