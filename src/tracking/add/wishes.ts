import { agesIn } from '@/offers/prices/travellers';
import { hotelOfferPhotos } from '@/offers/trackings/offerPhotos';
import { flightToTrack, hotelToTrack } from '@/offers/trackings/offersToTrack';
import type { NewFlightTracking, NewHotelTracking } from '@/offers/trackings/trackingCalls';
import { roomPin } from '@/offers/trackings/trackingPin';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';
import type { HotelOffer, HotelRoom, HotelSearchParams } from '@/records/hotelOffer';

/** All that a search asks for. What it leaves open is said too, or an earlier answer would stay. */
const criteriaOf = (search: FlightSearchParams) => ({
  origin: search.start_location.trim(),
  destination: search.end_location.trim(),
  origin_lat: search.start_lat ?? null,
  origin_lng: search.start_lng ?? null,
  destination_lat: search.end_lat ?? null,
  destination_lng: search.end_lng ?? null,
  depart_date: search.start_date,
  return_date: search.one_way ? null : search.end_date,
  one_way: search.one_way,
  adults: search.adults,
  children_ages: agesIn(search.children_ages),
  cabin_class: search.cabin_class ?? 'ECONOMY',
});

export const pickedFlight = (
  offer: FlightOffer,
  search: FlightSearchParams,
): NewFlightTracking => ({
  ...flightToTrack(offer, search),
  ...criteriaOf(search),
});

/** Whichever flight costs the least. Its first price is that of `cheapest`, where one was found. */
export const anyFlight = (
  search: FlightSearchParams,
  cheapest?: FlightOffer,
): NewFlightTracking => ({
  kind: 'flight',
  ...(cheapest && pickedFlight(cheapest, search)),
  ...criteriaOf(search),
  flight_numbers: [],
});

/** Whichever room of the hotel costs the least. Null where none is free. */
export function anyRoom(hotel: HotelOffer, search: HotelSearchParams): NewHotelTracking | null {
  const wish = hotelToTrack(hotel, search);
  return wish && { ...wish, room_name: '', board: '' };
}

/** Null where nobody says what the room costs. */
export function pickedRoom(
  hotel: HotelOffer,
  room: HotelRoom,
  search: HotelSearchParams,
): NewHotelTracking | null {
  const { price: total, currency = 'USD', name, board, refundable, max_occupancy } = room;
  if (!total) return null;
  const offers = [{ id: '', price: { total, currency } }];
  const wish = hotelToTrack({ ...hotel, offers }, search)!;
  const photos = hotelOfferPhotos(hotel, room);
  const facts = { room: name, board, refundable, max_occupancy, photos, thumbnail: photos[0] };
  return { ...wish, ...roomPin(room), offer_summary: { ...wish.offer_summary, ...facts } };
}
