import type { DayItinerary, FlightEnd } from '../../../src/records/trip';
import { AT_AIRPORT, legSeconds, TRAVEL_BUFFER } from '../../../src/records/ways';
import { daysFromTo } from '../../planner/guide/calendar';
import { kilometres, leavingAt } from '../../planner/guide/distance';
import { minutesOf } from '../../planner/guide/openHours';
import { spotOf } from './stopEntries';

/** From the gate into town, with passport and luggage. */
const INTO_TOWN = 90;
/** To an airport that isn't on the map. */
const WAY_THERE = 45;

/** After the midnight with which a day begins, on the airport's own clock. */
const minutesAt = ({ at }: FlightEnd, date: string) =>
  1440 * daysFromTo(date, at.slice(0, 10)) + minutesOf(at.slice(11, 16));

/** When whoever lands then is in town, after the midnight with which that day begins. */
export const landedAt = (landing: FlightEnd, date: string): number =>
  minutesAt(landing, date) + INTO_TOWN;

/** When whoever flies home leaves the last stop: by the same reckoning, the phone calls for the way. */
function leavesAt(
  gate: FlightEnd,
  { destinations, location_to_start }: DayItinerary,
  date: string,
) {
  const last = spotOf(destinations?.findLast(spotOf) ?? location_to_start);
  const airport = spotOf(gate.airport);
  const way =
    last && airport ? legSeconds(kilometres(last, airport) * 1000, 'TRANSIT') / 60 : WAY_THERE;
  return leavingAt(minutesAt(gate, date) - AT_AIRPORT, way + TRAVEL_BUFFER, -Infinity);
}

/** Between which minutes a day is free for the town, as far as its flights are booked, and work leaves it. */
export function flightHours(day: DayItinerary) {
  const { date, arrival_flight_status: there, departure_flight_status: home, free_from } = day;
  const lands = date && there?.arrival ? landedAt(there.arrival, date) : -Infinity;
  return {
    lands: Math.max(lands, free_from ?? -Infinity),
    leaves: date && home?.departure ? leavesAt(home.departure, day, date) : Infinity,
  };
}
