/*
 * Gathers the flights of a booking, or of a plan written by days, into ways: what is flown in a
 * row until a stay becomes one entry, with its numbers, the first departure and the last landing.
 * Lines are read into flights, given the numbers that stand apart from them, and cut where the
 * traveller stays. Where no flights come of a booking, a looser reading makes do with a date and a
 * number. The ways can then supply the hours at which a trip begins and ends.
 */
import type { FlightEnd } from '../../../../src/records/trip';
import { airportRecord } from '../../guide/airports';
import { addDays } from '../../guide/calendar';
import { clockOf, minutesOf } from '../../guide/openHours';
import { has } from '../../words/lexicon';
import { plainText } from '../../words/plainText';
import { hoursBetween, type TripHours } from '../readHours';
import { type FlightLine, flightLines, together } from './flightLines';
import { flightNumbersIn } from './flightNumbers';
import type { Itinerary, OwnFlight } from './ownPlan.types';
import { isByLand, isOfBooking } from './paperwork';
import { type Port, soleAirport } from './ports';
import { type Flight, flightsIn, shortFlight, staysOf } from './readFlights';

/** Where nobody tells the airport, it is that of the town. */
function endOf(port: Port | undefined, date: string, minutes: number): FlightEnd {
  const iataCode = port ? (port.iata ?? soleAirport(port)) : '';
  // Minutes run on past midnight: 00:20 on the next day is 1460, and 1460 / 1440 rounded down
  // moves the date by one day.
  const day = addDays(date, Math.floor(minutes / 1440));
  return { iataCode, at: `${day}T${clockOf(minutes)}`, airport: airportRecord(iataCode) };
}

/**
 * Needs at least one flight, as the first and the last are read without a check.
 */
function wayOf(flights: Flight[], goesHome: boolean): OwnFlight {
  const [first, last] = [flights[0], flights.at(-1)!];
  const landing = addDays(last.date, Math.floor(last.lands / 1440));
  const numbers = flights.flatMap(({ number }) => number ?? []);
  // A way out is filed under the day it lands and a way home under the day it leaves; `hoursFlown`
  // looks them up by these dates.
  return {
    date: goesHome ? first.date : landing,
    goesHome,
    number: numbers.join(', ') || null,
    status: first.isTimed
      ? {
          departure: endOf(first.from, first.date, first.leaves),
          ...(last.isWhole && { arrival: endOf(last.to, last.date, last.lands) }),
        }
      : null,
  };
}

/** Numbers that stand above their flights, or below, come in the same order. */
function withNumbers(flights: Flight[], lines: string[]): Flight[] {
  const told = lines.filter((line) => !isOfBooking(line)).flatMap(flightNumbersIn);
  const numbers = [...new Set(told)];
  // Numbers are dealt out by position, so there must be as many different ones as flights.
  // Otherwise each flight keeps what it has.
  return numbers.length === flights.length
    ? flights.map((flight, at) => ({ ...flight, number: numbers[at] }))
    : flights;
}

/** All that is flown until one stays somewhere, as one. */
function waysOf(flights: Flight[]): OwnFlight[] {
  // `indexOf` looks for the very same object, so the stays have to point into this list. With two
  // flights out and one back the end is 2, which cuts the list into the first two and the rest.
  const ends = staysOf(flights).map(({ there }) => flights.indexOf(there) + 1);
  const ways = [0, ...ends].map((from, at) => flights.slice(from, ends[at]));
  // What follows the last stay goes home; without a flight back that piece is empty and dropped.
  return ways.flatMap((way, at) => (way.length ? wayOf(way, at === ends.length) : []));
}

/** "TP1352 to London on 9 April, 18:30": little more than a number and a date. */
function inFewWords(lines: FlightLine[]): OwnFlight[] {
  const flights: FlightLine[] = [];
  for (const line of lines) {
    const last = flights.at(-1);
    // A second number begins a new flight. A line without one, such as a date below its flight, is
    // joined to the flight before it.
    const isNew = !last || (last.numbers.length > 0 && line.numbers.length > 0);
    if (isNew) flights.push(line);
    else flights.splice(-1, 1, together(last, line));
  }
  return flights.flatMap((flight, at): OwnFlight[] => {
    const { ports, dates, clocks, numbers, isReturn, rest } = flight;
    const [date, number] = [dates[0], numbers[0]];
    if (!date || !number) return [];
    // A lone town is taken as the one the flight goes to.
    const [from, to] = ports.length > 1 ? ports : [undefined, ports[0]];
    // A single clock is a departure unless the text speaks of arriving.
    const isLanding = clocks.length === 1 && has(rest, 'arriving');
    const [leaves, lands] = isLanding ? [undefined, clocks[0]] : clocks;
    const departure = leaves === undefined ? undefined : endOf(from, date, leaves);
    const arrival = lands === undefined ? undefined : endOf(to, date, lands);
    // Where no word tells of a return, the last of several flights is the way home.
    const goesHome = isReturn || (at > 0 && at === flights.length - 1);
    return [{ date, goesHome, number, status: clocks.length ? { departure, arrival } : null }];
  });
}

const hasNumber = (line: string) => flightNumbersIn(line).length > 0;

/** The flights that the lines of a booking tell of, each way as one. */
export function ownFlights(all: string[], today: string): OwnFlight[] {
  // A flight number outweighs signs of a journey by land.
  const lines = all.filter((line) => hasNumber(line) || !isByLand(line));
  const told = flightLines(lines, addDays(today, -14));
  const flights = flightsIn(told);
  return flights?.length ? waysOf(withNumbers(flights, lines)) : inFewWords(told);
}

const isFlight = (line: string) =>
  hasNumber(line) || (has(plainText(line), 'flying') && !isByLand(line));

/** The same of a plan that is written day by day. */
export function flightsOfDays({ days, fromDate }: Itinerary, today: string): OwnFlight[] {
  if (!fromDate) return [];
  const flights = days.flatMap(({ index, title, lines }) => {
    const told = [title, ...lines].filter(isFlight);
    // The date of the day goes above its lines, for flights told with clocks alone: a start on 3
    // May and index 2 give 5 May.
    const dated = [addDays(fromDate, index), ...told];
    return withNumbers(flightsIn(flightLines(dated, addDays(today, -14))) ?? [], told);
  });
  // Cut over all days at once, since a stay lies between the flights of different days.
  return waysOf(flights);
}

const minutesAt = (end: FlightEnd | undefined) => (end ? minutesOf(end.at.slice(11)) : null);

/** The hours of a trip's first and last day, where nothing but its flights tells them. */
export function hoursFlown(
  { begins, ends }: TripHours,
  flights: OwnFlight[],
  fromDate: string | null,
  days: number,
): TripHours {
  // Five days from 3 May end on 7 May.
  const last = fromDate && addDays(fromDate, days - 1);
  const there = flights.find(({ date, goesHome }) => !goesHome && date === fromDate)?.status;
  const home = flights.find(({ date, goesHome }) => goesHome && date === last)?.status;
  const leaves = minutesAt(there?.departure);
  // With a departure alone, the landing is reckoned from `shortFlight`.
  const lands = minutesAt(there?.arrival) ?? (leaves === null ? null : leaves + shortFlight);
  const flown = hoursBetween(lands, minutesAt(home?.departure));
  return { begins: begins ?? flown.begins, ends: ends ?? flown.ends };
}
