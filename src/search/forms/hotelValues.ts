import type { FieldPlace } from '@/maps/places/place.types';
import { MOST_ROOMS, USUAL_HOTEL_AGE } from '@/offers/fields/party';
import { resolveInitialStayDates } from '@/offers/hotels/stayDates';
import { roomConfigs, roomsOf } from '@/offers/hotels/stayParty';
import type { Party } from '@/records/flightOffer';
import type { HotelSearchParams } from '@/records/hotelOffer';
import { positionOf } from '@/trips/facts/position';
import { dateAfter } from '@/trips/facts/tripDates';

import { type PartyAddress, partyIn } from './addressParty';
import { placeInAddress, searchedPlace } from './addressPlace';

/** What stands in the form. */
export interface HotelValues {
  place: FieldPlace;
  /** "YYYY-MM-DD", or empty. */
  start: string;
  /** The day of leaving. */
  end: string;
  rooms: Party[];
  /** Stars. None for any. */
  ratings: number[];
}

/** What an address says of a search for hotels. */
type HotelFormAddress = PartyAddress &
  Partial<
    Record<
      | 'destination'
      | 'latitude'
      | 'longitude'
      | 'useCurrentLocation'
      | 'checkInDate'
      | 'checkOutDate'
      | 'roomConfigs'
      | 'noOfRooms'
      | 'ratings',
      string
    >
  >;

export const STARS = [1, 2, 3, 4, 5];
const USUAL_RATINGS = '3,4,5';
/** In each room. */
const USUAL_ADULTS = 2;

function roomsIn(address: HotelFormAddress): Party[] {
  if (address.roomConfigs) return roomsOf({ room_configs: address.roomConfigs });
  const count = Math.min(MOST_ROOMS, Math.max(1, parseInt(address.noOfRooms ?? '', 10) || 1));
  const { noOfAdults = String(USUAL_ADULTS * count), ...party } = address;
  const { adults, children } = partyIn({ ...party, noOfAdults }, USUAL_HOTEL_AGE);
  // No room is without a grown-up.
  return Array.from({ length: count }, (_, at) => ({
    adults: Math.max(1, Math.ceil((adults - at) / count)),
    children: children.filter((_, child) => child % count === at),
  }));
}

export function readHotelValues(address: HotelFormAddress, today: string): HotelValues {
  const { checkInDate, checkOutDate, ratings = USUAL_RATINGS } = address;
  const { check_in_date: start, check_out_date: end } = resolveInitialStayDates(
    checkInDate,
    checkOutDate,
    today,
  );
  return {
    place: placeInAddress(address),
    start,
    // A trip of one day has no night yet.
    end: end > start ? end : (dateAfter(start, 1) ?? ''),
    rooms: roomsIn(address),
    ratings: STARS.filter((stars) => ratings.split(',').includes(String(stars))),
  };
}

/** What the traveller has yet to say, as the key of its text. */
export function missingIn({ place, start, end }: HotelValues) {
  if (!place.text.trim() && !positionOf(place)) return 'hotel.enter_city_or_location';
  return start && end > start ? null : 'hotel.select_dates';
}

export function hotelSearchOf({ place, ...values }: HotelValues): HotelSearchParams {
  const { location: city, ...position } = searchedPlace(place);
  return {
    check_in_date: values.start,
    check_out_date: values.end,
    room_configs: roomConfigs(values.rooms),
    ratings: values.ratings.join(','),
    city,
    ...position,
  };
}
