import { partyFromRooms, roomsOf } from '@/offers/hotels/stayParty';
import type { HotelSearchParams } from '@/records/hotelOffer';

const RADIUS_KM = 5;

function whereabouts({ city, latitude, longitude, radius }: HotelSearchParams): [string, string][] {
  if (latitude === undefined || longitude === undefined) return [['city', city]];
  return [
    ['latitude', String(latitude)],
    ['longitude', String(longitude)],
    ['radius', String(radius || RADIUS_KM)],
  ];
}

/** Without a word any will do. An empty list might stand for none. */
const stars = ({ ratings }: HotelSearchParams): [string, string][] =>
  ratings ? [['ratings', ratings]] : [];

/** What the backend is asked, also for the prices of other days. */
export const hotelSearchQuery = (search: HotelSearchParams): [string, string][] => [
  ['check_in_date', search.check_in_date],
  ['check_out_date', search.check_out_date],
  ['room_configs', search.room_configs],
  ...stars(search),
  ...whereabouts(search),
];

export const hotelSearchPath = (search: HotelSearchParams): string =>
  `/hotels/search?${new URLSearchParams(hotelSearchQuery(search))}`;

/** The page of one hotel, for the same people on the same days. */
export function hotelDetailsPath(
  hotelId: string,
  search: HotelSearchParams,
  currency?: string,
): string {
  const { adults, rooms, children_ages } = partyFromRooms(roomsOf(search));
  const query = new URLSearchParams({
    hotel_id: hotelId,
    check_in_date: search.check_in_date,
    check_out_date: search.check_out_date,
    adults: String(adults),
    rooms: String(rooms),
    children_ages: children_ages.join(','),
    ...(currency && { currency }),
  });
  return `/hotels/details?${query}`;
}
