import type { FlightOffer } from '@/records/flightOffer';

import { durationMinutes } from './flightTimes';

const lengthOf = ({ itineraries }: FlightOffer) =>
  itineraries.reduce((sum, { duration }) => sum + (durationMinutes(duration) ?? 0), 0);

/** As a list shows them; among equal prices the quickest first. */
export const cheapestFirst = (offers: FlightOffer[]): FlightOffer[] =>
  offers
    .filter(({ itineraries }) => itineraries[0]?.segments.length)
    .sort((a, b) => a.price.total - b.price.total || lengthOf(a) - lengthOf(b));
