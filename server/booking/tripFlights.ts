import type { FlightEnd } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { flightsOn, type DayFlights } from '../planner/days/flightFacts';
import { airportRecord } from '../planner/guide/airports';
import type { StoredDay, StoredTrip } from '../trips/trips';
import { isOn, isUnderWayOn, paidWays, serves, type FlownWay } from './flownWays';

export const spotOf = ({ routePoint: { latitude, longitude } }: StoredDay) => ({
  lat: Number(latitude),
  lng: Number(longitude),
});

const endOf = (end: FlownWay['departure']): FlightEnd => ({
  ...end,
  airport: airportRecord(end.iataCode),
});

const flightOf = ({ number, departure, arrival }: FlownWay) => ({
  number,
  status: { departure: endOf(departure), arrival: endOf(arrival) },
});

const leadsThere = ([first]: StoredDay[], way: FlownWay): boolean =>
  serves(way.arrival, spotOf(first)) && isUnderWayOn(first.record.date, way);

const leadsHome = (days: StoredDay[], { departure }: FlownWay): boolean =>
  serves(departure, spotOf(days.at(-1)!)) && isOn(days.at(-1)!.record.date, departure);

/** Whether a trip begins or ends with a flight, or takes it from one of its towns to another. */
export function usesWay(days: StoredDay[], way: FlownWay): boolean {
  const isServed = (end: FlownWay['departure']) => days.some((day) => serves(end, spotOf(day)));
  const isWithin = days.some(({ record }) => isUnderWayOn(record.date, way));
  const isBetween = isWithin && isServed(way.departure) && isServed(way.arrival);
  return isBetween || leadsThere(days, way) || leadsHome(days, way);
}

/**
 * The flights of each day: those of the first and the last that are paid for in the app, whatever they
 * were searched from, and else what other bookings say.
 */
export function flightsFor(backend: Backend, trip: StoredTrip, days: StoredDay[]): DayFlights[] {
  const ways = paidWays(backend, trip.owner!);
  const [first, last] = [days[0], days.at(-1)!];
  const there = ways.find((way) => leadsThere(days, way));
  const home = ways.find((way) => leadsHome(days, way));
  return days.map((day) => ({
    ...flightsOn(trip.flights, day.record.date),
    ...(there && day === first && { there: flightOf(there) }),
    ...(home && day === last && { home: flightOf(home) }),
  }));
}

/** What is flown on a day, as texts to compare. Other numbers without hours are none of ours. */
export const namesOf = (
  { flights }: StoredTrip,
  { record: { date } }: StoredDay,
  { there, home }: DayFlights,
): string[] =>
  [there, home].map(({ number, status } = {}) => {
    if (status?.departure) return `${number} ${status.departure.at}`;
    return number && flights?.some((own) => own.number === number) ? `${number} ${date}` : '';
  });

/** The same of what the day knows by now. */
export const knownOn = (trip: StoredTrip, day: StoredDay): string[] => {
  const { record } = day;
  return namesOf(trip, day, {
    there: { number: record.arrival_flight_no, status: record.arrival_flight_status },
    home: { number: record.departure_flight_no, status: record.departure_flight_status },
  });
};
