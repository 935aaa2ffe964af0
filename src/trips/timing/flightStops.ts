import type { DayItinerary, FlightEnd, TripStop } from '@/records/trip';
import { AT_AIRPORT } from '@/records/ways';

import { daysBetween, parseLocalDate } from '../facts/tripDates';
import { hhmmToMinutes } from './reservation';
import { zonedTimeToEpoch } from './tripClock';

/** How long the way to the first flight may take. */
const WAY_THERE = 60;
/** From the gate to the exit, with passport and luggage. */
const TO_EXIT = 40;

/** After the midnight with which a day begins, on the airport's own clock. */
function minutesAt({ at }: FlightEnd, date: string): number {
  const [day, own] = [parseLocalDate(date), parseLocalDate(at.slice(0, 10))];
  const clock = hhmmToMinutes(at.slice(11, 16));
  return day && own && clock !== null ? 1440 * daysBetween(day, own) + clock : NaN;
}

const gateAt = (end: FlightEnd | undefined, date: string): TripStop[] => {
  const leaves = end ? minutesAt(end, date) : NaN;
  if (!end?.airport || !(leaves >= AT_AIRPORT)) return [];
  const visit = { from: leaves - AT_AIRPORT, to: leaves, is_written: true };
  return [{ ...end.airport, transit_hub_type: 'airport', visit }];
};

/** The airports that a day passes by flights whose hours are known: on the way there, and home. */
export function airportsOn(day: DayItinerary, date: string) {
  const { arrival_flight_status: out, departure_flight_status: back } = day;
  const [gate] = gateAt(out?.departure, date);
  const lands = out?.arrival ? minutesAt(out.arrival, date) : NaN;
  const home = gateAt(back?.departure, date);
  // Whoever has left the day before begins this one where they land.
  if (!gate || !out?.arrival?.airport || Number.isNaN(lands)) return { there: [], home };
  const { from, to, is_written } = gate.visit!;
  const { airport } = out.arrival;
  const [left, landed] = [
    zonedTimeToEpoch(date, to, gate.timezone)!,
    zonedTimeToEpoch(date, lands, airport.timezone)!,
  ];
  const way = Math.round((landed - left) / 60_000);
  const landing = { from: lands, to: lands + TO_EXIT, is_written, leave: to, way };
  const there: TripStop[] = [
    { ...gate, visit: { from, to, is_written, leave: from - WAY_THERE } },
    { ...airport, transit_hub_type: 'airport', visit: landing },
  ];
  return { there, home };
}
