import { addDays, daysFromTo } from '../../guide/calendar';
import { findPlaces } from '../findPlaces';
import { hoursBetween, type TripHours } from '../readHours';
import { readLength } from '../readLength';
import { type FlightLine, flightLines } from './flightLines';
import { flightNumber } from './namedFlight';
import { isSameTown, type Town } from './townsOfDays';

const longestStay = 30;
const usualStay = 3;
/** Who goes on sooner only changes planes. */
const shortestStay = 20 * 60;

export interface FlownTrip {
  fromDate: string;
  /** Where each day is spent. */
  towns: Town[];
  hours: TripHours;
}

interface Flight {
  from: Town;
  to: Town;
  date: string;
  leaves: number;
  /** On the last clock that is told, in minutes after the midnight before it leaves. */
  lands: number;
}

interface Stay {
  town: Town;
  /** Of the flight there. */
  date: string;
  lands: number;
  /** In minutes after the same midnight. */
  leaves: number | null;
}

/** Lines gathered into flights: one begins with a new way once the one before has both its ends. */
const nothing: FlightLine = { ports: [], dates: [], clocks: [], daysLater: 0, rest: '' };

function gathered(lines: FlightLine[], datesFirst: boolean): FlightLine[] {
  const flights: FlightLine[] = [];
  let next: FlightLine = nothing;
  for (const line of lines) {
    const isWhole = next.ports.length > 1;
    const isNew = isWhole && (line.ports.length > 0 || (datesFirst && line.dates.length > 0));
    if (isNew) flights.push(next);
    const isHead = isNew || (!next.ports.length && line.dates.length > 0);
    const before = isHead ? nothing : next;
    next = {
      rest: '',
      ports: [...before.ports, ...line.ports],
      dates: [...before.dates, ...line.dates],
      clocks: [...before.clocks, ...line.clocks],
      daysLater: before.daysLater || line.daysLater,
    };
  }
  return next.ports.length > 1 ? [...flights, next] : flights;
}

const spotOf = (town: Town) => (town.type === 'city' ? town.city : town.town);

/** From Asia to America one lands before one has left. */
const crossesDateLine = (from: Town, to: Town) => spotOf(from).lng > 60 && spotOf(to).lng < -30;

function flightOf({ ports, dates, clocks, daysLater }: FlightLine): Flight | null {
  const [from, to] = [ports[0]!, ports.at(-1)!];
  const [date] = dates;
  const [leaves] = clocks;
  if (!date || leaves === undefined || isSameTown(from, to)) return null;
  const clock = clocks[1] ?? leaves + 120;
  const isNight = clock < leaves && !crossesDateLine(from, to);
  const later = dates[1] ? daysFromTo(date, dates[1]) : daysLater || Number(isNight);
  return later < 0 || later > 2 ? null : { from, to, date, leaves, lands: clock + 1440 * later };
}

/** The flights that a booking tells of, in their order. Null: it tells something else. */
function flightsIn(lines: FlightLine[]): Flight[] | null {
  const isTimed = ({ dates, clocks }: FlightLine) => dates.length + clocks.length > 0;
  // "Your trip to Prague is confirmed", and "Sydney – Honolulu – San Francisco" above the flights
  const withoutTown = lines.filter((line) => line.ports.length !== 1 || isTimed(line));
  const withoutWay = lines.filter((line) => !line.ports.length || isTimed(line));
  const readings = [lines, withoutTown, withoutWay].flatMap((each) => [
    gathered(each, false),
    gathered(each, true),
  ]);
  for (const reading of readings) {
    const found = reading.map(flightOf);
    const flights = found.filter((flight) => flight !== null);
    const inOrder = flights.every(({ date }, at) => at === 0 || flights[at - 1]!.date <= date);
    if (found.length > 0 && flights.length === found.length && inOrder) return flights;
  }
  return null;
}

/** Where booked flights lead, from the landing to the flight back. */
function tripOf(flights: Flight[]): FlownTrip | null {
  const [first] = flights;
  const stays = flights.flatMap((flight, at): Stay[] => {
    const next = flights[at + 1];
    const { to, date } = flight;
    if (!next) {
      if (isSameTown(to, first!.from)) return [];
      return [{ town: to, date, lands: flight.lands, leaves: null }];
    }
    const leaves = 1440 * daysFromTo(date, next.date) + next.leaves;
    return leaves - flight.lands < shortestStay
      ? []
      : [{ town: to, date, lands: flight.lands, leaves }];
  });
  if (!stays.length) return null;
  const begin = stays[0]!;
  const fromDate = addDays(begin.date, Math.floor(begin.lands / 1440));
  const towns: Town[] = [];
  for (const { town, date, lands, leaves } of stays) {
    const since = daysFromTo(fromDate, date);
    const landed = since + Math.floor(lands / 1440);
    const last = leaves === null ? landed + usualStay - 1 : since + Math.floor(leaves / 1440);
    if (last >= longestStay) return null;
    for (let day = landed; day <= last; day += 1) towns[day] = town;
  }
  const end = stays.at(-1)!.leaves;
  const hours = hoursBetween(begin.lands % 1440, end === null ? null : end % 1440);
  return towns.includes(undefined as never) ? null : { fromDate, towns, hours };
}

const isCity = (town: Town) => town.type === 'city';

/** Whether a text tells more of a trip than its flights: its days, its sights, how long it is to be. */
function tellsMore(lines: string[], told: FlightLine[], { fromDate, towns }: FlownTrip): boolean {
  const text = lines.join('\n');
  const isNumbered = lines.some((line) => /^\P{L}*(?:day|tag|jour|d[ií]a) ?\d/iu.test(line));
  const sights = towns.filter(isCity).some(({ city }) => findPlaces(text, city).found.length > 0);
  const isWish =
    !lines.some((line) => flightNumber.test(line)) &&
    readLength(told.map(({ rest }) => rest).join(' , '));
  const ends = addDays(fromDate, towns.length - 1);
  const isDayBetween = told.some(
    ({ ports, dates, clocks }) =>
      !ports.length && !clocks.length && dates.some((date) => fromDate < date && date < ends),
  );
  return isNumbered || sights || !!isWish || isDayBetween;
}

/** The trip of a text that is nothing but booked flights. */
export function readFlights(lines: string[], today: string): FlownTrip | null {
  const told = flightLines(lines, addDays(today, -14));
  const flights = flightsIn(told);
  const trip = flights && tripOf(flights);
  return trip && !tellsMore(lines, told, trip) ? trip : null;
}
