import type { DayItinerary, Place, TripStop } from '@/records/trip';

import { metresBetween, type Position, positionOf } from '../facts/position';
import { stopKeyOf } from '../facts/stopKey';
import { parseReservation } from './reservation';

export const isPlaced = (place: Place | null | undefined): boolean => {
  const position = positionOf(place);
  return !!position && (position.latitude !== 0 || position.longitude !== 0);
};

/** The plan or a booking says when to be there. */
export const hasTime = ({ visit, booking }: TripStop): boolean =>
  !!visit || !!parseReservation(booking);

/**
 * Where the day begins. A changed day says that it begins at its first stop: when that is a visit,
 * the traveller comes from where they have slept.
 */
export function startOf(
  day: DayItinerary,
  ends: TripStop[],
  passed: TripStop[],
): TripStop | undefined {
  const timed = (day.destinations ?? []).filter(hasTime);
  const visits = new Set([...timed, ...passed].map((stop) => stopKeyOf(stop)));
  return ends.find((place) => isPlaced(place) && !visits.has(stopKeyOf(place)));
}

/** Nobody goes so far from the day's other stops and is back for them. */
const OUT_OF_REACH_METRES = 150_000;

const isFar = (one: Place, other: Place): boolean => {
  const [from, to] = [one, other].map(positionOf);
  return !!from && !!to && metresBetween(from, to) > OUT_OF_REACH_METRES;
};

const isGate = (place: Place): boolean => !!place.transit_hub_type || !!place.is_airport;

/** Where the traveller may wake up or sleep, the likeliest start first. */
export function endsOf(day: DayItinerary, dayBefore: DayItinerary | undefined): TripStop[] {
  const gate = day.destinations?.find(isGate);
  return [day.location_to_start, dayBefore?.location_for_sleep, day.location_for_sleep].flatMap(
    (place, i) => {
      if (!place || typeof place !== 'object') return [];
      // Nobody wakes up in the town to which a train leads.
      return i === 2 && gate && isFar(place, gate) ? [] : [place];
    },
  );
}

const AT_GATE_METRES = 3000;
const IN_TOWN_METRES = 50_000;

/** Whether a trip begins in its town, and no longer where one arrives: the traveller has been seen there. */
export function hasLeft(
  gate: TripStop,
  day: DayItinerary,
  traveller: Position | null | undefined,
): boolean {
  if (!isGate(gate)) return false;
  if (gate.is_airport && day.needs_arrival_flight === false) return true;
  const at = positionOf(gate);
  if (!traveller || !at || metresBetween(traveller, at) <= AT_GATE_METRES) return false;
  return (day.destinations ?? []).some(
    (stop) => isPlaced(stop) && metresBetween(traveller, positionOf(stop)!) <= IN_TOWN_METRES,
  );
}

/** The station or airport that a day is said to begin at, when one has slept in a bed in its town. */
export function gateAfterNight(
  { location_to_start: gate, destinations }: DayItinerary,
  dayBefore: DayItinerary | undefined,
): TripStop | null {
  const bed = dayBefore?.location_for_sleep;
  if (!gate || !isGate(gate) || !bed || typeof bed === 'string' || isGate(bed)) return null;
  if (!isPlaced(bed) || isFar(bed, gate)) return null;
  return destinations?.find((stop) => stopKeyOf(stop) === stopKeyOf(gate)) ?? gate;
}

/** The stops without a time that are nowhere near the others: no hour of the day is true for them. */
export function outOfReach(stops: TripStop[], ends: TripStop[]): TripStop[] {
  const placed = [...stops, ...ends].filter(isPlaced);
  return stops.filter((stop) => {
    const at = positionOf(stop);
    const others = placed.filter((other) => stopKeyOf(other) !== stopKeyOf(stop));
    if (!at || hasTime(stop) || stop.transit_hub_type || !others.length) return false;
    return others.every((other) => metresBetween(at, positionOf(other)!) > OUT_OF_REACH_METRES);
  });
}
