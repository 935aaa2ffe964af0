import type { DayItinerary, FlightStatus } from '../../../src/records/trip';
import type { OwnFlight } from '../reading/ownPlan/ownPlan.types';
import type { TextKey } from '../words/tripWords';
import type { Entry } from './entry.types';
import type { PlannedDay } from './plan.types';

interface Flight {
  number?: string | null;
  status?: FlightStatus | null;
}

/** What is flown on a day of a trip. */
export interface DayFlights {
  there?: Flight;
  home?: Flight;
}

/** What a day says of its flights. */
export function flightFacts(
  { there, home }: DayFlights,
  { stay }: Pick<DayItinerary, 'stay'>,
  isFirst: boolean,
) {
  const [landing, gate] = [there?.status?.arrival?.airport, home?.status?.departure?.airport];
  return {
    ...(there && {
      needs_arrival_flight: true,
      arrival_flight_no: there.number,
      arrival_flight_status: there.status,
    }),
    // Between two towns one still wakes up in the first.
    ...(landing && isFirst && { location_to_start: landing }),
    ...(home && {
      needs_departure_flight: true,
      departure_flight_no: home.number,
      departure_flight_status: home.status,
    }),
    ...(gate && !stay && { location_for_sleep: gate }),
  };
}

const otherWays: TextKey[] = ['no_train', 'train_too_long', 'drive_too_long', 'start_assumed'];

/** Whether a note tells of a train or a drive, or of none, to a place to which one flies after all. */
export function isOtherWay(entry: Entry): boolean {
  if (entry.is !== 'note') return false;
  const way = entry.said.find(({ say }) => say.startsWith('door_to_door'))?.with?.by;
  return way
    ? typeof way === 'object' && 'say' in way && way.say !== 'going_by_plane'
    : entry.said.some(({ say }) => otherWays.includes(say));
}

/** The flight that leaves a town of the trip on a day, and lands in the next one on another. */
export const nightFlight = (flights: OwnFlight[] | undefined, date: string | null | undefined) =>
  flights?.find(
    ({ goesHome, status, date: landing }) =>
      !!date && !goesHome && landing > date && status?.departure?.at.startsWith(date),
  );

/** The flights of a day: the one that lands on it, and the one that leaves. */
export const flightsOn = (
  flights: OwnFlight[] | undefined,
  date: string | null | undefined,
): DayFlights => ({
  there: flights?.find((flight) => !flight.goesHome && flight.date === date),
  home:
    flights?.find((flight) => flight.goesHome && flight.date === date) ??
    nightFlight(flights, date),
});

/** Enters the flights that the traveller has booked. */
export function flyOnDays(days: PlannedDay[], flights: OwnFlight[] | undefined): void {
  for (const [at, day] of days.entries())
    Object.assign(day, flightFacts(flightsOn(flights, day.date), day, at === 0));
}

/** Between which airports one flies, as the form of the trip asks it. */
export function airportsFlown(flights: OwnFlight[] | undefined) {
  if (!flights?.length) return {};
  const there = flights.find(({ goesHome }) => !goesHome)?.status;
  const home = flights.find(({ goesHome }) => goesHome)?.status;
  return {
    arrival_from: there?.departure?.iataCode || null,
    arrival_to: there?.arrival?.iataCode || null,
    departure_from: home?.departure?.iataCode || null,
    departure_to: home?.arrival?.iataCode || null,
  };
}
