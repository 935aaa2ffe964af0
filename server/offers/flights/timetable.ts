import { hashText, randomFrom } from '../../invented/random';
import { kilometres } from '../../planner/guide/distance';
import type { Airport, Reach } from './airports';

/** One flight number: it leaves every day at the same hour. */
export interface Flight {
  airline: string;
  number: string;
  from: Airport;
  to: Airport;
  /** By the clock there, in minutes after midnight. */
  leavesAt: number;
  minutes: number;
}

const REACH_KM: Record<Reach, number> = { near: 2000, region: 4300, far: 14_000, world: 14_000 };
/** Farther away, one end has to be an airport where many change planes. */
const LONG_KM = 7000;
const LEAST_KM = 150;
const MOST_AIRLINES = 4;

export function isServed(from: Airport, to: Airport): boolean {
  const km = kilometres(from, to);
  const isGreat = [from, to].some(({ reach }) => reach === 'world');
  const reaches = Math.min(REACH_KM[from.reach], REACH_KM[to.reach]);
  return km >= LEAST_KM && km <= reaches && (km < LONG_KM || isGreat);
}

/** From -12 to 12. */
const hoursEast = (from: Airport, to: Airport) => ((to.lng - from.lng + 540) % 360) / 15 - 12;

/** From gate to gate. The wind blows from the west. */
function minutesOf(from: Airport, to: Airport): number {
  const km = kilometres(from, to);
  const wind = km > 2500 ? 1 - 0.06 * Math.sign(hoursEast(from, to)) : 1;
  return Math.round((35 + (km / 14) * wind) / 5) * 5;
}

/** The hours in which one leaves: towards the east, long flights go through the night. */
function window(minutes: number, east: number): [number, number] {
  if (minutes < 360) return [6.5, 21];
  return east > 3 || (minutes > 500 && east > -3) ? [18, 23.5] : [9, 16];
}

function airlinesBetween(from: Airport, to: Airport): string[] {
  const [[first, ...more], [second, ...others]] = [from.airlines, to.airlines];
  return [...new Set([first, second, ...more, ...others])].slice(0, MOST_AIRLINES);
}

const known = new Map<string, Flight[]>();

/** The flights of every day from one airport straight to another. */
export function timetable(from: Airport, to: Airport): Flight[] {
  const route = `${from.code}-${to.code}`;
  const before = known.get(route);
  if (before) return before;
  const minutes = minutesOf(from, to);
  const [opens, closes] = window(minutes, hoursEast(from, to));
  const count = minutes < 240 ? 3 : 1;
  const slot = (closes - opens) / count;
  const flights = (isServed(from, to) ? airlinesBetween(from, to) : []).flatMap((airline) => {
    const random = randomFrom(`${airline} ${route}`);
    const hundreds = 10 * (10 + (hashText(`${airline} ${route}`) % 290));
    return Array.from({ length: count }, (_, i): Flight => ({
      airline,
      number: String(hundreds + i),
      from,
      to,
      leavesAt: Math.round((opens + slot * (i + random())) * 12) * 5,
      minutes,
    }));
  });
  known.set(route, flights);
  return flights;
}
