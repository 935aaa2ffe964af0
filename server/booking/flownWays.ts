import type { FlightItinerary, FlightStopTime } from '../../src/records/flightOffer';
import type { Backend } from '../core/backend';
import { airportWith, FAR_KM } from '../offers/flights/airports';
import { addDays } from '../planner/guide/calendar';
import { kilometres, type Position } from '../planner/guide/distance';
import { tripsOf } from '../trips/trips';
import { bookingsOf } from './bookings';

/** One way of a flight that is paid for: all that is flown until one has arrived. */
export interface FlownWay {
  departure: FlightStopTime;
  arrival: FlightStopTime;
  /** "BA 1930", or "AF 1870, AF 1651" for whoever changes planes. */
  number: string;
  /** How many adults have a seat. */
  adults: number;
}

interface PaidWay extends FlownWay {
  paidAt: string;
}

const wayOf = ({ segments }: FlightItinerary, adults: number): FlownWay => ({
  departure: segments[0].departure,
  arrival: segments.at(-1)!.arrival,
  number: segments.map(({ carrierCode, number }) => `${carrierCode} ${number}`).join(', '),
  adults,
});

/** What a traveller has paid for in the app and not cancelled, the newest first. */
export const paidWays = (backend: Backend, owner: number): PaidWay[] =>
  bookingsOf(backend)
    .ofUser(owner, 'flight')
    .filter(({ status }) => status === 'booked')
    .flatMap(({ itineraries = [], adults = 1, created_at: paidAt }) =>
      itineraries.map((itinerary) => ({ ...wayOf(itinerary, adults), paidAt })),
    );

/** All for which a traveller has tickets, also from elsewhere. */
export const flownWays = (backend: Backend, owner: number): FlownWay[] => [
  ...paidWays(backend, owner),
  ...tripsOf(backend)
    .ofOwner(owner, 'user_trip')
    .flatMap(({ flights = [], record: { no_of_adults } }) =>
      flights.flatMap(({ number, status }) => {
        const { departure, arrival } = status ?? {};
        if (!departure || !arrival) return [];
        return { departure, arrival, number: number ?? '', adults: no_of_adults ?? 1 };
      }),
    ),
];

/** Whether somebody who is bound for a place uses that airport. */
export function serves({ iataCode }: FlightStopTime, place: Position): boolean {
  const airport = airportWith(iataCode);
  return !!airport && kilometres(airport, place) < FAR_KM;
}

export const isOn = (date: string | null | undefined, { at }: FlightStopTime): boolean =>
  at.slice(0, 10) === date;

/** The first and the last day of a way. Eastwards over the Pacific, one lands on the day before. */
export const datesOf = ({ departure, arrival }: FlownWay): string[] =>
  [departure, arrival].map(({ at }) => at.slice(0, 10)).sort();

/** Whether it is for a stay from or to that day: many arrive the evening before, or leave the day after. */
export function isAbout(date: string, way: FlownWay): boolean {
  const [from, to] = datesOf(way);
  return from <= addDays(date, 1) && to >= addDays(date, -1);
}

/** Whether somebody leaves, lands or is in the air that day. */
export function isUnderWayOn(date: string | null | undefined, way: FlownWay): boolean {
  const [from, to] = datesOf(way);
  return !!date && from <= date && date <= to;
}
