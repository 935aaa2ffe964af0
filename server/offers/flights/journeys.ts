/*
 * Puts together the journeys between two airports on a date. Each way from waysBetween, direct or
 * over other airports, is filled with flights from the timetable: every first flight is followed
 * by the connection that arrives soonest. The chains become journeys with an id and a price in
 * dollars, and those that take far too long are dropped at the end.
 */
import { randomFrom } from '../../invented/random';
import { addDays } from '../../planner/guide/calendar';
import { kilometres } from '../../planner/guide/distance';
import { instantAt } from '../localTime';
import type { ForSale } from '../price';
import type { Airport } from './airports';
import { waysBetween } from './routes';
import { type Flight, timetable } from './timetable';

interface Leg {
  flight: Flight;
  /** In milliseconds, as all times here. */
  leaves: number;
  arrives: number;
}

/** One way to get there on a date. */
export interface Journey extends ForSale {
  legs: Leg[];
  leaves: number;
  arrives: number;
}

const MINUTE = 60_000;
const SHORTEST_CHANGE = 75 * MINUTE;
const MOST_OF_A_WAY = 4;

/**
 * Only the departure is read from a local clock. The arrival adds the flying time to that instant,
 * so time zones can't distort it.
 */
function legOn(flight: Flight, date: string): Leg {
  const leaves = instantAt(date, flight.leavesAt, flight.from.timeZone);
  return { flight, leaves, arrives: leaves + flight.minutes * MINUTE };
}

/** The next flight there after a change of planes. */
function nextLeg({ arrives }: Leg, flights: Flight[], date: string): Leg {
  // Days count from the journey's date, not from the last arrival, so later days are tried for
  // long trips and connections after midnight. The earliest arrival wins, even over a flight that
  // leaves sooner.
  return [0, 1, 2, 3]
    .flatMap((days) => flights.map((flight) => legOn(flight, addDays(date, days))))
    .filter(({ leaves }) => leaves >= arrives + SHORTEST_CHANGE)
    .sort((a, b) => a.arrives - b.arrives)[0];
}

/** Those who change planes fly with an airline that is at home where they change. */
function flightsOn(way: Airport[], leg: number): Flight[] {
  const flights = timetable(way[leg], way[leg + 1]);
  if (way.length === 2) return flights;
  // On the way A-B-C, legs 0 and 1 both look at B; on A-B-C-D, leg 2 looks at C.
  const { airlines } = way[Math.max(1, leg)];
  return flights.filter(({ airline }) => airlines.includes(airline));
}

function travel(way: Airport[], date: string): Leg[][] {
  // One list of flights for each leg after the first. A direct way has none, so the reduce below
  // returns its single leg unchanged.
  const later = way.slice(2).map((_, i) => flightsOn(way, i + 1));
  return flightsOn(way, 0).map((first) =>
    later.reduce(
      (legs, flights) => [...legs, nextLeg(legs.at(-1)!, flights, date)],
      [legOn(first, date)],
    ),
  );
}

function journeyOf(legs: Leg[]): Journey {
  // Holds no date, so the same flights draw the same price factor on every day.
  const id = legs
    .map(({ flight: { from, to, airline, number } }) => from.code + to.code + airline + number)
    .join('-');
  const km = kilometres(legs[0].flight.from, legs.at(-1)!.flight.to);
  const changes = legs.length - 1;
  // Distance counts from the first airport to the last, without detours. For 1000 km and a draw of
  // 0.5 that is 85 * 1.1 = 93.5 dollars, and with one change 8% less, about 86.
  const dollars = (30 + km * 0.055) * (0.85 + randomFrom(id)() * 0.5) * 0.92 ** changes;
  return { id, dollars, legs, leaves: legs[0].leaves, arrives: legs.at(-1)!.arrives };
}

const lasts = ({ leaves, arrives }: Journey) => arrives - leaves;

/** What people would take to fly there on a date, flights without a change first. */
export function journeysOn(from: Airport, to: Airport, date: string): Journey[] {
  const found = waysBetween(from, to).flatMap((way) => {
    // A direct way keeps its first four flights in timetable order; one with changes keeps only
    // its two quickest.
    const journeys = travel(way, date).map(journeyOf);
    if (way.length === 2) return journeys.slice(0, MOST_OF_A_WAY);
    return journeys.sort((a, b) => lasts(a) - lasts(b)).slice(0, 2);
  });
  // If the quickest journey takes 2 hours, those of up to 1.5 * 2 + 6 = 9 hours stay. With nothing
  // found the limit is Infinity and the result is empty.
  const longest = 1.5 * Math.min(...found.map(lasts)) + 6 * 60 * MINUTE;
  return found.filter((journey) => lasts(journey) <= longest);
}
