import { apiFetchJSON } from '@/core/client/apiFetch';
import { type FlightAnswer, readFlightOffers } from '@/offers/flights/readFlightOffers';
import type { FlightOffer, FlightSearchParams, Party } from '@/records/flightOffer';

/** The flights of a journey in their order: "VA1189,VA20/VA21". */
export const flightNumbersOf = ({ itineraries }: Pick<FlightOffer, 'itineraries'>): string =>
  itineraries
    .map(({ segments }) =>
      segments.map(({ carrierCode, number }) => `${carrierCode}${number}`).join(','),
    )
    .join('/');

/** Each as people read it: "VA 1189". An airline's code has two signs. */
export const readFlightNumbers = (flightNumbers = ''): string[] =>
  flightNumbers
    .split(/[,/]/)
    .filter(Boolean)
    .map((flight) => `${flight.slice(0, 2)}\u00a0${flight.slice(2)}`);

/** The same search for other people. Whatever else it asked for, such as the cabin, stays. */
export function requotePath(search: Partial<FlightSearchParams>, { adults, children }: Party) {
  const end = String(search.one_way) === 'true' ? '' : (search.end_date ?? '');
  const asked = {
    ...search,
    end_date: end,
    one_way: !end,
    adults,
    children_ages: children.join(','),
  };
  const query = Object.entries(asked).map(([name, value]) => [name, String(value)]);
  return `/flights/search?${new URLSearchParams(query)}`;
}

/** Only the very flights that the traveller has chosen, from a supplier that we can book with. */
export const sameFlight = (offers: FlightOffer[], flightNumbers: string): FlightOffer | undefined =>
  offers.find((offer) => offer.source === 'DUFFEL' && flightNumbersOf(offer) === flightNumbers);

/** The chosen journey at its price for other people, or nothing when it isn't sold to them. */
export async function requote(
  search: Partial<FlightSearchParams>,
  party: Party,
  flightNumbers: string,
): Promise<FlightOffer | undefined> {
  const answer = await apiFetchJSON<{ flights?: FlightAnswer[] } | null>(
    requotePath(search, party),
  );
  return sameFlight(readFlightOffers(answer?.flights), flightNumbers);
}
