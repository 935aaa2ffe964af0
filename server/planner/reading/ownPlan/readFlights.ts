import { addDays, daysFromTo } from '../../guide/calendar';
import { kilometres } from '../../guide/distance';
import { findPlaces } from '../findPlaces';
import { hoursBetween, type TripHours } from '../readHours';
import { readLength } from '../readLength';
import { type FlightLine, flightLines, together } from './flightLines';
import { flightNumbersIn } from './flightNumbers';
import { type Port, spotOf, suburbKm } from './ports';
import { isSameTown, type Town } from './townsOfDays';

const longestStay = 30;
const usualStay = 3;
/** In minutes, where only the start is told. */
export const shortFlight = 120;
/** Who goes on sooner only changes planes. */
const shortestStay = 20 * 60;
/** As a part of the way from home to where one stays. */
const nearHome = 0.25;

export interface FlownTrip {
  fromDate: string;
  /** Where each day is spent. */
  towns: Town[];
  hours: TripHours;
  /** Nothing is said of a way back. */
  isOpen?: boolean;
}

export interface Flight {
  /** "TP 1352" */
  number: string | null;
  from: Port;
  to: Port;
  date: string;
  leaves: number;
  /** Its hours are told; else it is taken to fly at noon. */
  isTimed: boolean;
  /** On the last clock that is told, in minutes after the midnight before it leaves. */
  lands: number;
  /** That clock is the one of its landing. */
  isWhole: boolean;
}

interface Stay {
  there: Flight;
  /** The next flight, unless none is told. */
  on: Flight | undefined;
}

/** Lines gathered into flights: one begins with a new way once the one before has both its ends. */
const nothing: FlightLine = {
  ports: [],
  dates: [],
  clocks: [],
  daysLater: 0,
  numbers: [],
  isReturn: false,
  rest: '',
};

function gathered(lines: FlightLine[], datesFirst: boolean): FlightLine[] {
  const flights: FlightLine[] = [];
  let next = nothing;
  for (const line of lines) {
    const isWhole = next.ports.length > 1;
    const isNew = isWhole && (line.ports.length > 0 || (datesFirst && line.dates.length > 0));
    if (isNew) flights.push(next);
    const isHead = isNew || (!next.ports.length && line.dates.length > 0);
    next = together(isHead ? nothing : next, line);
  }
  return next.ports.length > 1 ? [...flights, next] : flights;
}

/** From Asia to America one lands before one has left. */
const crossesDateLine = (from: Town, to: Town) => spotOf(from).lng > 60 && spotOf(to).lng < -30;

function flightOf({ ports, dates, clocks, daysLater, numbers }: FlightLine): Flight | null {
  const [from, to] = [ports[0], ports.at(-1)!];
  const [date] = dates;
  const isTimed = clocks.length > 0;
  const leaves = clocks[0] ?? 720;
  if (!date || isSameTown(from, to)) return null;
  const clock = clocks[1] ?? leaves + shortFlight;
  const isNight = clock < leaves && !crossesDateLine(from, to);
  const later = dates[1] ? daysFromTo(date, dates[1]) : daysLater || Number(isNight);
  if (later < 0 || later > 2) return null;
  const [number = null] = numbers;
  const isWhole = clocks.length > 1;
  return { number, from, to, date, leaves, isTimed, lands: clock + 1440 * later, isWhole };
}

/** A date holds for every flight below it that goes on from where the one before has landed. */
function datedFromAbove(lines: FlightLine[]): (Flight | null)[] {
  const flights: (Flight | null)[] = [];
  for (const line of lines) {
    const before = flights.at(-1);
    const [leaves] = line.clocks;
    if (line.dates.length || !before || leaves === undefined) {
      flights.push(flightOf(line));
      continue;
    }
    const landed = Math.floor(before.lands / 1440) + Number(leaves < before.lands % 1440);
    const flight = flightOf({ ...line, dates: [addDays(before.date, landed)] });
    flights.push(flight && isSameTown(before.to, flight.from) ? flight : null);
  }
  return flights;
}

/** "Paris - Rome 3 May 9:00", "Return 7 May 18:00": the way back is that way turned round. */
function withWayBack(lines: FlightLine[]): FlightLine[] {
  const ways = lines.filter(({ ports }) => ports.length > 0);
  const back = lines.findLastIndex(({ isReturn, dates }) => isReturn && dates.length > 0);
  const ports = ways[0]?.ports.toReversed() ?? [];
  const isOneWay = ways.length === 1 && ports.length === 2 && lines.indexOf(ways[0]) < back;
  return isOneWay ? lines.with(back, { ...lines[back], ports }) : lines;
}

/** The flights that a booking tells of, in their order. Null: it tells something else. */
export function flightsIn(told: FlightLine[]): Flight[] | null {
  const lines = withWayBack(told);
  const isTimed = ({ dates, clocks }: FlightLine) => dates.length + clocks.length > 0;
  // "Your trip to Prague is confirmed", and "Sydney – Honolulu – San Francisco" above the flights
  const withoutTown = lines.filter((line) => line.ports.length !== 1 || isTimed(line));
  const withoutWay = lines.filter((line) => !line.ports.length || isTimed(line));
  const readings = [lines, withoutTown, withoutWay].flatMap((each) => [
    gathered(each, false).map(flightOf),
    datedFromAbove(gathered(each, true)),
  ]);
  const found = readings.flatMap((reading) => {
    const flights = reading.filter((flight) => flight !== null);
    const inOrder = flights.every(({ date }, at) => at === 0 || flights[at - 1].date <= date);
    return flights.length === reading.length && inOrder ? [flights] : [];
  });
  const known = found.filter((flights) => flights.some(({ isTimed }) => isTimed));
  const timed = known.filter((flights) => flights.every(({ isTimed }) => isTimed));
  const comesHome = (flights: Flight[]) => isSameTown(flights[0].from, flights.at(-1)!.to);
  return timed.find(comesHome) ?? timed[0] ?? known.find(comesHome) ?? known[0] ?? null;
}

/** When a stay ends, in minutes after the midnight before the flight there. */
const leavingOf = ({ there, on }: Stay) =>
  on ? 1440 * daysFromTo(there.date, on.date) + on.leaves : null;

/** Home may be another airport there, or one where the way there changed planes. */
function isHome(flights: Flight[], away: Stay): boolean {
  const [home, last] = [flights[0].from, flights.at(-1)!.to];
  const wayThere = flights.slice(0, flights.indexOf(away.there) + 1);
  const far = kilometres(spotOf(home), spotOf(away.there.to));
  return (
    wayThere.some(({ from }) => isSameTown(from, last)) ||
    kilometres(spotOf(home), spotOf(last)) < far * nearHome
  );
}

const lastsFor = (stay: Stay) => (leavingOf(stay) ?? Infinity) - stay.there.lands;

/** The stays between flights: who goes on at once only changes planes. */
export function staysOf(flights: Flight[]): Stay[] {
  const last = flights.at(-1);
  if (!last) return [];
  const stops = flights.slice(0, -1).map((there, at): Stay => ({ there, on: flights[at + 1] }));
  const stays = stops.filter((stay) => lastsFor(stay) >= shortestStay);
  const [away] = stays;
  const isBack = away ? isHome(flights, away) : isSameTown(last.to, flights[0].from);
  if (!isBack) return [...stays, { there: last, on: undefined }];
  // Who is back the next morning has been somewhere too.
  return away ? stays : stops.toSorted((a, b) => lastsFor(b) - lastsFor(a)).slice(0, 1);
}

/** "To Rome, and home from Milan": by then one has gone there over land. */
const leavesFrom = ({ there: { to }, on }: Stay): Town =>
  on && kilometres(spotOf(to), spotOf(on.from)) > suburbKm ? on.from : to;

/** Where booked flights lead, from the landing to the flight back. */
function tripOf(flights: Flight[]): FlownTrip | null {
  const stays = staysOf(flights);
  if (!stays.length) return null;
  const { there } = stays[0];
  const { on } = stays.at(-1)!;
  const fromDate = addDays(there.date, Math.floor(there.lands / 1440));
  const towns: Town[] = [];
  for (const stay of stays) {
    const since = daysFromTo(fromDate, stay.there.date);
    const landed = since + Math.floor(stay.there.lands / 1440);
    const leaves = leavingOf(stay);
    const last = leaves === null ? landed + usualStay - 1 : since + Math.floor(leaves / 1440);
    if (last >= longestStay) return null;
    const goesOn = leavesFrom(stay);
    const middle = landed + Math.ceil((last - landed + 1) / 2);
    for (let day = landed; day <= last; day += 1)
      towns[day] = day < middle ? stay.there.to : goesOn;
  }
  const hours = hoursBetween(
    there.isTimed ? there.lands % 1440 : null,
    on?.isTimed ? on.leaves : null,
  );
  return towns.includes(undefined as never) ? null : { fromDate, towns, hours, isOpen: !on };
}

const isCity = (town: Town) => town.type === 'city';

/** Whether a text tells more of a trip than its flights: its days, its sights, how long it is to be. */
function tellsMore(
  lines: string[],
  told: FlightLine[],
  flights: Flight[],
  { fromDate, towns, isOpen }: FlownTrip,
): boolean {
  const text = lines.join('\n');
  const isNumbered = lines.some((line) => /^\P{L}*(?:day|tag|jour|d[ií]a) ?\d/iu.test(line));
  const sights = towns
    .filter(isCity)
    .some(({ city }) => findPlaces(text, city).found.some(({ type }) => type !== 'hotel'));
  const hasNumbers = lines.some((line) => flightNumbersIn(line).length);
  // "Our flight from Madrid arrives at 15:40 and the return one leaves at 12:30": bookings have its date.
  const isInWords = isOpen && told.some(({ isReturn, clocks }) => isReturn && clocks.length > 0);
  const isWish = !hasNumbers && (isInWords || readLength(told.map(({ rest }) => rest).join(' , ')));
  const ends = addDays(fromDate, towns.length - 1);
  const flownOn = new Set(flights.map(({ date }) => date));
  const isDayBetween = told.some(
    ({ ports, dates, clocks }) =>
      !ports.length &&
      !clocks.length &&
      dates.some((date) => fromDate < date && date < ends && !flownOn.has(date)),
  );
  return isNumbered || sights || !!isWish || isDayBetween;
}

/** The trip of a text that is nothing but booked flights. */
export function readFlights(lines: string[], today: string): FlownTrip | null {
  const told = flightLines(lines, addDays(today, -14));
  const flights = flightsIn(told);
  const trip = flights && tripOf(flights);
  return trip && !tellsMore(lines, told, flights, trip) ? trip : null;
}
