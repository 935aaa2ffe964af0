import { joinInReadingOrder } from '@/core/ui/readingOrder';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { flightNumbersOf } from './requote';

export interface FlightCheckoutAddress {
  offerId?: string;
  amount?: string;
  currency?: string;
  /** "LIS → LHR" */
  route?: string;
  adults?: string;
  childrenAges?: string;
  /** The search as JSON. */
  searchParams?: string;
  /** As `flightNumbersOf` writes them. */
  flightNumbers?: string;
}

/** Where an offer of a search is booked and paid. */
export function flightCheckoutRoute(offer: FlightOffer, search: FlightSearchParams) {
  const [{ segments }] = offer.itineraries;
  const ends = [segments[0].departure.iataCode, segments.at(-1)!.arrival.iataCode];
  return {
    pathname: '/checkout/flight' as const,
    params: {
      offerId: offer.id,
      amount: String(offer.price.total),
      currency: offer.price.currency,
      route: joinInReadingOrder(ends),
      adults: String(search.adults || 1),
      childrenAges: search.children_ages,
      searchParams: JSON.stringify(search),
      flightNumbers: flightNumbersOf(offer),
    } satisfies Required<FlightCheckoutAddress>,
  };
}
