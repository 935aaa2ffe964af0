import type { TripWords } from '../planner/words/tripWords';
import { airportsFor } from './findPrice';
import type { TrackedFlight } from './tracked';

/** "Rome", "Rom" and "Roma" have the same airports, and nobody knows those of an unknown place. */
const placeOf = (flight: TrackedFlight, end: 'origin' | 'destination'): string =>
  airportsFor({ ...flight, flight_numbers: [] }, end)
    .map(({ code }) => code)
    .sort()
    .join() || flight[end].trim().toLowerCase();

/** A route keeps its key whichever of its flights are tracked, and in whatever language. */
export const routeOf = (flight: TrackedFlight): string =>
  `${placeOf(flight, 'origin')}|${placeOf(flight, 'destination')}`;

/** A trip calls its cities by their English names, and travellers read their own. */
export const namedIn = <Flight extends Pick<TrackedFlight, 'origin' | 'destination'>>(
  { place }: TripWords,
  flight: Flight,
): Flight => ({
  ...flight,
  origin: place(flight.origin),
  destination: place(flight.destination),
});
