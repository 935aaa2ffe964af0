import { apiFetchJSON } from '@/core/client/apiFetch';
import {
  type DetailsAnswer,
  type HotelAnswer,
  readHotelDetails,
  readHotelOffers,
} from '@/offers/hotels/readHotels';
import type { HotelDetails, HotelOffer, HotelSearchParams } from '@/records/hotelOffer';

import { hotelDetailsPath, hotelSearchPath } from './hotelSearch';

export async function searchHotels(search: HotelSearchParams): Promise<HotelOffer[]> {
  const answer = await apiFetchJSON<{ hotels?: HotelAnswer[] } | null>(hotelSearchPath(search));
  return readHotelOffers(answer?.hotels);
}

/** Null when the backend doesn't know the hotel. */
export async function fetchHotel(
  hotelId: string,
  search: HotelSearchParams,
  currency?: string,
): Promise<HotelDetails | null> {
  const path = hotelDetailsPath(hotelId, search, currency);
  const answer = await apiFetchJSON<{ hotel?: DetailsAnswer } | null>(path);
  return answer?.hotel ? readHotelDetails(answer.hotel, currency) : null;
}
