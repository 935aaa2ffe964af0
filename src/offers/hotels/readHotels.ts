/*
 * Turns the answers of suppliers into the app's hotel records. Both readers share `factsIn` for
 * the hotel itself and differ in what they add: offers or rooms. An offer without a usable price
 * is dropped, while such a room stays and is sorted to the end. Missing lists count as empty ones.
 */
import type { HotelDetails, HotelOffer, HotelRoom, StayOffer } from '@/records/hotelOffer';

import { type Amount, readAmount } from '../readAmount';

interface FactsAnswer {
  hotelId?: string | number;
  id?: string | number;
  name?: string | null;
  rating?: Amount;
  address?: { formatted?: string | null; lines?: string[] | null; city_name?: string } | null;
  latitude?: Amount;
  longitude?: Amount;
  description?: string | null;
  thumbnail?: string | null;
  photos?: (string | null)[] | null;
}

/**
 * Only the price is read anew. All other fields of an offer are passed on as they came.
 */
interface OfferAnswer extends Omit<StayOffer, 'price'> {
  price?: { total?: Amount; currency?: string } | null;
}

/** Some suppliers wrap the hotel, and leave its offers outside. */
export type HotelAnswer = FactsAnswer & { hotel?: FactsAnswer; offers?: OfferAnswer[] | null };

/**
 * The price of a room is a bare amount with its currency beside it, not an object as in an offer.
 */
export type DetailsAnswer = FactsAnswer & {
  rooms?: (Omit<HotelRoom, 'price'> & { price?: Amount })[] | null;
};

/**
 * Spreading a false value adds no key, so an address or a position is either there or absent
 * altogether.
 */
function factsIn({ address, ...hotel }: FactsAnswer) {
  const formatted = address?.formatted || address?.lines?.join(', ');
  // Compared with null below, since 0 is a valid coordinate. If only one of the two can be read,
  // both are left out.
  const [latitude, longitude] = [readAmount(hotel.latitude), readAmount(hotel.longitude)];
  return {
    name: hotel.name ?? '',
    rating: readAmount(hotel.rating) ?? undefined,
    ...(formatted && { address: { formatted, city_name: address?.city_name } }),
    ...(latitude !== null && longitude !== null && { latitude, longitude }),
    description: hotel.description ?? undefined,
    photos: (hotel.photos ?? []).flatMap((photo) => photo || []),
  };
}

const offersIn = (offers: OfferAnswer[] | null | undefined): StayOffer[] =>
  (offers ?? []).flatMap(({ price, ...offer }) => {
    // '300.50' becomes 300.5.
    const total = readAmount(price?.total);
    // What costs nothing is something whose price nobody knows.
    return total ? [{ ...offer, price: { total, currency: price?.currency || 'USD' } }] : [];
  });

export const readHotelOffers = (answers: HotelAnswer[] | null | undefined): HotelOffer[] =>
  (answers ?? []).map(({ offers, ...answer }) => {
    // A wrapped hotel replaces the outer facts completely, and nothing is merged. Its id becomes
    // text, so 7 turns into '7', and without any id it is ''.
    const hotel = answer.hotel ?? answer;
    return {
      ...factsIn(hotel),
      hotelId: String(hotel.hotelId ?? hotel.id ?? ''),
      thumbnail: hotel.thumbnail ?? undefined,
      offers: offersIn(offers),
    };
  });

/** `asked` is the currency that the prices were asked for in. Rooms may leave it out. */
export const readHotelDetails = (
  { rooms, ...hotel }: DetailsAnswer,
  asked = 'USD',
): HotelDetails => ({
  ...factsIn(hotel),
  rooms: (rooms ?? [])
    .map(({ price, currency, ...room }) => ({
      ...room,
      price: readAmount(price) || undefined,
      currency: currency || asked,
    }))
    .sort((a, b) => (a.price ?? Infinity) - (b.price ?? Infinity) || 0),
});
