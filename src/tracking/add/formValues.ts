import { roomsOfTracking } from '@/offers/trackings/bookTracking';
import type { FlightTracking, HotelTracking } from '@/records/priceTracking';
import type { FlightValues } from '@/search/forms/flightValues';
import type { HotelValues } from '@/search/forms/hotelValues';
import { positionOf } from '@/trips/facts/position';

/** What a form begins with to change a tracking. */
export const flightValuesOf = (tracking: FlightTracking): FlightValues => ({
  from: {
    text: tracking.origin ?? '',
    ...positionOf({ lat: tracking.origin_lat, lng: tracking.origin_lng }),
  },
  to: {
    text: tracking.destination ?? '',
    ...positionOf({ lat: tracking.destination_lat, lng: tracking.destination_lng }),
  },
  start: tracking.depart_date ?? '',
  end: tracking.return_date ?? '',
  oneWay: tracking.one_way || !tracking.return_date,
  party: { adults: Math.max(1, tracking.adults || 1), children: tracking.children_ages ?? [] },
});

export const hotelValuesOf = (tracking: HotelTracking): HotelValues => ({
  // Around the hotel itself, so that it is among those that are found.
  place: {
    text: tracking.destination || tracking.hotel_name || '',
    ...positionOf(tracking.last_offer_summary),
  },
  start: tracking.checkin ?? '',
  end: tracking.checkout ?? '',
  rooms: roomsOfTracking(tracking),
  ratings: [],
});
