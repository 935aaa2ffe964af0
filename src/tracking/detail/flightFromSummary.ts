import { readFlightOffers } from '@/offers/flights/readFlightOffers';
import type { FlightItinerary, FlightOffer } from '@/records/flightOffer';
import type { FlightTracking, TrackedItinerary } from '@/records/priceTracking';

/** One that names only its ends becomes a single flight. */
function wholeItinerary(way: TrackedItinerary): FlightItinerary {
  const { duration = '', segments, carrierCode = '', departure, arrival } = way;
  if (segments?.length) return { duration, segments };
  const stop = (end = departure) => ({ iataCode: end?.iataCode ?? '', at: end?.at ?? '' });
  const only = { carrierCode, number: '', departure: stop(), arrival: stop(arrival), duration };
  return { duration, segments: [only] };
}

/** The flights of the latest check, as a search shows them. Null where only their price is known. */
export function flightFromSummary(tracking: FlightTracking): FlightOffer | null {
  const { price, currency, itineraries, ...summary } = tracking.last_offer_summary ?? {};
  if (!itineraries?.length) return null;
  const amounts = typeof price === 'object' ? price : { total: price };
  const offer = {
    ...summary,
    id: String(tracking.id),
    source: '',
    price: { currency: currency || tracking.currency, ...amounts },
    itineraries: itineraries.map(wholeItinerary),
  };
  return readFlightOffers([offer])[0] ?? null;
}
