import type { DayItinerary, FlightEnd } from '../../../src/records/trip';
import { daysFromTo } from '../../planner/guide/calendar';
import { minutesOf } from '../../planner/guide/openHours';

/** From the gate into town, with passport and luggage. */
const INTO_TOWN = 90;
/** From town to the gate, with all that is asked there. */
const TO_GATE = 165;

/** After the midnight with which a day begins, on the airport's own clock. */
const minutesAt = ({ at }: FlightEnd, date: string) =>
  1440 * daysFromTo(date, at.slice(0, 10)) + minutesOf(at.slice(11, 16));

/** When whoever lands then is in town, after the midnight with which that day begins. */
export const landedAt = (landing: FlightEnd, date: string): number =>
  minutesAt(landing, date) + INTO_TOWN;

/** Between which minutes a day is free for the town, as far as its flights are booked, and work leaves it. */
export function flightHours(day: DayItinerary) {
  const { date, arrival_flight_status: there, departure_flight_status: home, free_from } = day;
  const lands = date && there?.arrival ? landedAt(there.arrival, date) : -Infinity;
  return {
    lands: Math.max(lands, free_from ?? -Infinity),
    leaves: date && home?.departure ? minutesAt(home.departure, date) - TO_GATE : Infinity,
  };
}
