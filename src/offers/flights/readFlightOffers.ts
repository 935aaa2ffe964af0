import type { FlightOffer } from '@/records/flightOffer';

import { type Amount, readAmount } from '../readAmount';

/** An offer as suppliers write it: amounts also as texts, and the sum with all fees apart. */
export type FlightAnswer = Omit<FlightOffer, 'price'> & {
  price?: { total?: Amount; grandTotal?: Amount; currency?: string } | null;
};

/** Offers that can be shown: with a price, and with flights on each way. */
export const readFlightOffers = (answers: FlightAnswer[] | null | undefined): FlightOffer[] =>
  (answers ?? []).flatMap(({ price, ...offer }) => {
    const total = readAmount(price?.grandTotal) ?? readAmount(price?.total);
    const isWhole =
      offer.itineraries?.length && offer.itineraries.every(({ segments }) => segments?.length);
    if (total === null || !isWhole) return [];
    return [{ ...offer, price: { total, currency: price?.currency || 'USD' } }];
  });
