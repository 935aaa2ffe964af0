import { apiFetchJSON } from '@/core/client/apiFetch';
import { type FlightAnswer, readFlightOffers } from '@/offers/flights/readFlightOffers';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { flightSearchPath } from './flightSearch';

export async function searchFlights(search: FlightSearchParams): Promise<FlightOffer[]> {
  const answer = await apiFetchJSON<{ flights?: FlightAnswer[] } | null>(flightSearchPath(search));
  return readFlightOffers(answer?.flights);
}
