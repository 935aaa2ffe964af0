import { Hono } from 'hono';
import type { FlightOffer, Party } from '@/records/flightOffer';
import type { HotelDetails, HotelOffer } from '@/records/hotelOffer';
import { partyKey } from '@/records/partyAges';
import { adding } from '../core/adding';
import type { Backend, ServerEnv } from '../core/backend';
import { wholeNumber } from '../core/caller';
import { stateOf } from '../core/stateOf';
import { wholeNumbers } from '../offers/readQuery';

interface Sold {
  total: number;
  currency: string;
  /** Known of rooms. */
  refundable?: boolean;
  /** Whose room it is. */
  hotelId?: number;
  /** And who flies. */
  flight?: FlightOffer & { party: Party };
}

/** Later searches push older ones out: their offers have expired. */
const MOST = 20_000;

/** Everything that searches have offered, at its price of that moment. */
export const soldOffersOf = stateOf((_backend: Backend) => {
  const offers = new Map<string, Sold>();
  return {
    find: (id: string) => offers.get(id),
    /** Answers its id: what costs something else, or is for others, is another offer. */
    add(id: string, offer: Sold): string {
      const whole = [
        id,
        offer.flight && partyKey(offer.flight.party),
        `${offer.total}${offer.currency}`,
      ]
        .filter(Boolean)
        .join('_');
      // A search says less about a room than the page of its hotel.
      const known = { ...offers.get(whole), ...offer };
      offers.delete(whole);
      offers.set(whole, known);
      if (offers.size > MOST) offers.delete(offers.keys().next().value!);
      return whole;
    },
  };
});

/** Stands before the routes that answer searches, and notes what they offer. */
export const sellingRoutes = new Hono<ServerEnv>();

sellingRoutes.use(
  '/flights/search',
  adding<{ flights: FlightOffer[] }>((call, answer) => {
    const { adults, children_ages: ages } = call.req.query();
    const party = { adults: Math.max(1, Number(adults) || 1), children: wholeNumbers(ages) };
    const sold = soldOffersOf(call.get('backend'));
    const flights = answer.flights.map((flight) =>
      flight.source === 'DUFFEL'
        ? {
            ...flight,
            id: sold.add(flight.id, { ...flight.price, flight: { ...flight, party } }),
          }
        : flight,
    );
    return { ...answer, flights };
  }),
);

sellingRoutes.use(
  '/hotels/search',
  adding<{ hotels: HotelOffer[] }>((call, answer) => {
    const sold = soldOffersOf(call.get('backend'));
    const hotels = answer.hotels.map((hotel) => {
      const hotelId = Number(hotel.hotelId);
      const offers = hotel.offers.map((offer) => ({
        ...offer,
        id: sold.add(offer.id, { ...offer.price, hotelId }),
      }));
      return { ...hotel, offers };
    });
    return { ...answer, hotels };
  }),
);

sellingRoutes.use(
  '/hotels/details',
  adding<{ hotel: HotelDetails }>((call, { hotel }) => {
    const sold = soldOffersOf(call.get('backend'));
    const hotelId = wholeNumber(call.req.query('hotel_id'));
    const rooms = hotel.rooms.map((room) => {
      const { offerId, price: total, currency, refundable } = room;
      if (!offerId || total === undefined || !currency) return room;
      return { ...room, offerId: sold.add(offerId, { total, currency, refundable, hotelId }) };
    });
    return { hotel: { ...hotel, rooms } };
  }),
);
