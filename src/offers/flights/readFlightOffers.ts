import type { FlightOffer } from '@/records/flightOffer';

type Amount = number | string | null;

/** An offer as suppliers write it: amounts also as texts, and the sum with all fees apart. */
export type FlightAnswer = Omit<FlightOffer, 'price'> & {
  price?: { total?: Amount; grandTotal?: Amount; currency?: string } | null;
};

const amountOf = (value: Amount | undefined): number | null => {
  const amount = parseFloat(String(value));
  return Number.isFinite(amount) ? amount : null;
};

/** Offers that can be shown: with a price, and with flights on each way. */
export const readFlightOffers = (answers: FlightAnswer[] | null | undefined): FlightOffer[] =>
  (answers ?? []).flatMap(({ price, ...offer }) => {
    const total = amountOf(price?.grandTotal) ?? amountOf(price?.total);
    const isWhole =
      offer.itineraries?.length && offer.itineraries.every(({ segments }) => segments?.length);
    if (total === null || !isWhole) return [];
    return [{ ...offer, price: { total, currency: price?.currency || 'USD' } }];
  });
