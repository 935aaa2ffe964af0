import type { DayItinerary, FlightEnd, TripStop } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { dateAt } from '../core/dates';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import { stopsOf } from '../drafts/draftDays';
import { limitsOf, withEntries } from '../drafts/requests/hours/fitting';
import { rehome } from '../drafts/requests/hours/rehome';
import { squeeze } from '../drafts/requests/hours/squeeze';
import { putAt } from '../drafts/doing/exchangeDays';
import { english } from '../planner/words/tripWords';
import { entriesOf, rowOf, type DayEntry } from '../trips/hours/dayEntries';
import { tellingOf, type Telling } from '../trips/hours/dayTitle';
import { flightHours } from '../trips/hours/flightHours';
import { knownPlace } from '../trips/hours/stopEntries';
import { nightIndex, placeOf } from '../trips/stops/dayEnds';
import { stopChangesOf } from '../trips/stops/stopChanges';
import { openedOn } from '../trips/replan';
import { tripsOf, type StoredDay, type StoredTrip } from '../trips/trips';
import { bookingsOf } from './bookings';
import { airportRecord, flownWays, isOn, isUnderWayOn, serves, type FlownWay } from './flownWays';
import { note } from '../planner/days/stayEntries';
import { say } from '../planner/words/said';
import { tellDay } from '../trips/hours/tellDay';

/** Less than this between two ways is no day out, and who is in town later has had a day of travel. */
const SHORTEST_DAY = 120;
const LATEST_START = 1140;
const A_DAY = 1440;

interface Flights {
  there?: FlownWay;
  home?: FlownWay;
}

const spotOf = ({ routePoint: { latitude, longitude } }: StoredDay) => ({
  lat: Number(latitude),
  lng: Number(longitude),
});

/** The flights of a trip's first and last day, whatever they were searched from. */
function flightsFor(backend: Backend, trip: StoredTrip, days: StoredDay[]): Flights {
  const ways = flownWays(backend, trip.owner!);
  const [first, last] = [days[0]!, days.at(-1)!];
  const there = ways.filter(
    (way) =>
      serves(way.arrival, spotOf(first)) &&
      !serves(way.departure, spotOf(first)) &&
      isUnderWayOn(first.record.date, way),
  );
  const home = ways.filter(
    ({ departure, arrival }) =>
      serves(departure, spotOf(last)) &&
      !serves(arrival, spotOf(last)) &&
      isOn(last.record.date, departure),
  );
  return { there: there[0], home: home[0] };
}

const endOf = (end: FlownWay['departure']): FlightEnd => ({ ...end, airport: airportRecord(end) });

const statusOf = ({ departure, arrival }: FlownWay) => ({
  departure: endOf(departure),
  arrival: endOf(arrival),
});

const nameOf = (way: FlownWay | undefined) => way && `${way.number} ${way.departure.at}`;

/** What the days know of booked flights. Numbers without hours are none of ours. */
const knownOn = (days: StoredDay[]) => {
  const { arrival_flight_no: there, arrival_flight_status: landing } = days[0]!.record;
  const { departure_flight_no: home, departure_flight_status: leaving } = days.at(-1)!.record;
  return {
    there: landing?.departure && `${there} ${landing.departure.at}`,
    home: leaving?.departure && `${home} ${leaving.departure.at}`,
  };
};

const changed = (day: StoredDay, facts: Partial<DayItinerary>): StoredDay => ({
  ...day,
  record: { ...day.record, ...facts },
});

const isBooked = ({ record }: StoredDay) => record.stay?.source === 'booking';

/** Nights are spent on the way until the plane has landed, unless somebody has paid for a bed. */
function sleepAboard(days: StoredDay[], landing: FlownWay['arrival']): StoredDay[] {
  const airport = airportRecord(landing);
  const isAway = ({ record }: StoredDay) => record.date! < landing.at.slice(0, 10);
  if (!airport || !isAway(days[0]!)) return days;
  return days.map((day, at) => {
    const before = days[at - 1];
    const start = !!before && isAway(before) && !isBooked(before) && { location_to_start: airport };
    if (!isAway(day) || isBooked(day) || at === days.length - 1) return changed(day, { ...start });
    const night = nightIndex(day.record);
    const destinations = stopsOf(day).filter((_, i) => i !== night);
    return changed(day, { ...start, destinations, location_for_sleep: airport, stay: null });
  });
}

/** The nights that were to be spent on the way, in the bed of the next one. */
function sleepInTown(backend: Backend, days: StoredDay[]): StoredDay[] {
  const night = days[0]!.record.location_for_sleep;
  const first = days.findIndex((day) => stopsOf(day)[nightIndex(day.record)]);
  if (first < 1 || !night || typeof night === 'string' || !night.is_airport) return days;
  const { location_for_sleep: sleep, stay, destinations = [] } = days[first]!.record;
  const bed = destinations![nightIndex(days[first]!.record)]!;
  const own = { ...stay, source: 'suggested', confirmation_number: null, booked_on: null };
  return days.map((day, at) => {
    const start = at > 0 && at <= first && { location_to_start: placeOf(bed) };
    if (at >= first) return changed(day, { ...start });
    const trip_day_destination_id = backend.database.newId();
    return changed(day, {
      ...start,
      destinations: [...stopsOf(day), { ...bed, trip_day_destination_id }],
      location_for_sleep: sleep,
      stay: stay && { ...own, trip_day_destination_id },
    });
  });
}

/** Between which minutes each day is free for the town. */
const hoursOf = (days: StoredDay[], { hasChildren }: Telling) =>
  days.map((day, at) => {
    const landed = flightHours(days[0]!.record).lands - at * A_DAY;
    const { end, ...usual } = limitsOf(day, { hasChildren });
    const start = Math.max(usual.start, landed);
    const isBound = landed > 0 || flightHours(day.record).leaves < Infinity;
    const isTravel = isBound && (start > LATEST_START || end - start < SHORTEST_DAY);
    return { start, end, isBound, isTravel };
  });

/** A day on which nobody sees more than airports. */
function travelDay(day: StoredDay, start: number, telling: Telling): StoredDay {
  const title = start > LATEST_START ? 'arrival' : 'way_home';
  const town = day.record.trip_region?.split(', ')[0] ?? '';
  const say = (words: typeof english) => words.say(title, { place: words.place(town) });
  const notes = entriesOf(day).filter(({ stop, from }) => !stop && from === null);
  const named = { name: say(telling.words), en_name: say(english) };
  return changed(withEntries(day, notes, telling), named);
}

/** What travellers have added themselves is never lost, and a table is reserved for its own day. */
const isOwn = ({ stop }: DayEntry) => !!stop && (!knownPlace(stop) || !!stop.booking);
const isReserved = ({ stop }: DayEntry) => !!stop?.booking;

function withOwn(day: StoredDay, left: DayEntry[], all: StoredDay[], telling: Telling): StoredDay {
  const rows = new Set(all.flatMap(stopsOf).map(rowOf));
  const lost = left.filter((entry) => isOwn(entry) && !rows.has(rowOf(entry.stop!)));
  return lost.length ? withEntries(day, [...entriesOf(day), ...lost], telling) : day;
}

/** Says which sights have found no other day, as the plan says it of those that it has no time for. */
function withLoss(day: StoredDay, left: DayEntry[], all: StoredDay[], telling: Telling): StoredDay {
  const rows = new Set(all.flatMap(stopsOf).map(rowOf));
  const lost = left.flatMap(({ stop }) =>
    stop && !rows.has(rowOf(stop)) && knownPlace(stop)?.type === 'sight' ? (stop.name ?? []) : [],
  );
  if (!lost.length) return day;
  const told = note(say('left_out_no_time', { place: { all: lost } }));
  return withEntries(day, [told, ...entriesOf(day)], telling);
}

/** The days with what fits in between their flights; the rest finds room on days to come, if it can. */
function between(days: StoredDay[], telling: Telling, today: string): StoredDay[] {
  const hours = hoursOf(days, telling);
  const fitted = days.map((day, at) => {
    const { isBound, isTravel, ...limits } = hours[at]!;
    const entries = entriesOf(day);
    if (isTravel) return { left: entries, day: travelDay(day, limits.start, telling) };
    const found = isBound ? squeeze(day, entries, telling, limits) : { entries, left: [] };
    return found.entries === entries
      ? { left: [], day }
      : { left: found.left, day: withEntries(day, found.entries, telling) };
  });
  const housed = fitted.reduce(
    (all, { left }, at) => {
      const isOpen = (day: StoredDay, i: number) =>
        i === at || (!hours[i]!.isTravel && day.record.date! >= today);
      const open = all.filter(isOpen);
      const homeless = left.filter((entry) => !isReserved(entry));
      const plan = rehome({ plan: { days: open }, telling }, homeless, open.indexOf(all[at]!));
      return all.map((day) => plan.days.find(({ id }) => id === day.id) ?? day);
    },
    fitted.map(({ day }) => day),
  );
  return housed.map((day, at) => {
    const { left } = fitted[at]!;
    return withLoss(withOwn(day, left, housed, telling), left, housed, telling);
  });
}

const landingOf = (way: FlownWay): Partial<DayItinerary> => ({
  needs_arrival_flight: true,
  arrival_flight_no: way.number,
  arrival_flight_status: statusOf(way),
  location_to_start: airportRecord(way.arrival),
});

const leavingOf = (way: FlownWay, { stay }: DayItinerary): Partial<DayItinerary> => ({
  needs_departure_flight: true,
  departure_flight_no: way.number,
  departure_flight_status: statusOf(way),
  ...(!stay && { location_for_sleep: airportRecord(way.departure) }),
});

interface Former {
  days: StoredDay[];
  /** The content of the days that took their place. */
  written: string;
}

/** What changes by itself when a trip moves to other dates, or sleeps elsewhere. */
function withoutHours(key: string, value: unknown): unknown {
  if (key === 'first_opening_time') return undefined;
  if (key === 'visit') return (value as TripStop['visit'])?.is_written ? value : undefined;
  return value;
}

/** What travellers do on these days, wherever they sleep. */
function contentOf(days: StoredDay[]): string {
  const content = days.map((day) => {
    const { name, transportation_mode: mode } = day.record;
    const entries = day.content.entries.map(({ from: _from, to: _to, ...entry }) => entry);
    const night = nightIndex(day.record);
    return { name, entries, mode, destinations: stopsOf(day).filter((_, i) => i !== night) };
  });
  return JSON.stringify(content, withoutHours);
}

/** The days of trips as they were before a flight was booked. */
const formerDaysOf = stateOf(({ database }: Backend) => {
  tripTables.add('days_before_flights');
  database.run(
    'CREATE TABLE IF NOT EXISTS days_before_flights (trip_id INTEGER PRIMARY KEY, doc TEXT NOT NULL)',
  );
  return {
    put: (tripId: number, former: Former) =>
      database.run(
        'INSERT OR REPLACE INTO days_before_flights VALUES (?, ?)',
        ...[tripId, JSON.stringify(former)],
      ),
    get(tripId: number): Former | null {
      const sql = 'SELECT doc FROM days_before_flights WHERE trip_id = ?';
      const row = database.get<{ doc: string }>(sql, tripId);
      return row ? (JSON.parse(row.doc) as Former) : null;
    },
  };
});

/**
 * As if no flight were booked: with what was done on the days before, unless that has been changed. On
 * the way the days stay as they are: nobody does those again that are over.
 */
function grounded(backend: Backend, trip: StoredTrip, days: StoredDay[]): StoredDay[] {
  const { there, home } = knownOn(days);
  if (!there && !home) return days;
  const former = formerDaysOf(backend).get(trip.id);
  const isUnderWay = days[0]!.record.date! < dateAt(backend.now());
  const isSame = !isUnderWay && former?.written === contentOf(days);
  const none = { arrival_flight_no: null, arrival_flight_status: null };
  const noneHome = { departure_flight_no: null, departure_flight_status: null };
  const plain = days.map((now, at) => {
    const before = isSame ? former.days[at]! : now;
    const { needs_arrival_flight, needs_departure_flight } = before.record;
    const day = isSame ? putAt(before, now) : now;
    return changed(day, {
      ...{ needs_arrival_flight, needs_departure_flight },
      destinations: openedOn(day.record.date!, day.record.destinations),
      ...(!at && there && none),
      ...(at === days.length - 1 && home && noneHome),
    });
  });
  return there ? sleepInTown(backend, plain) : plain;
}

function write(backend: Backend, trip: StoredTrip, days: StoredDay[]): void {
  const trips = tripsOf(backend);
  for (const day of days) {
    stopChangesOf(backend).dropText(day.id);
    trips.putDay(tellDay(day, tellingOf(trip)));
  }
  trips.put(trips.get(trip.id)!);
}

/** The first day of a trip begins when its flight has landed, and the last ends before it leaves. */
export function flyAsBooked(backend: Backend, trip: StoredTrip): void {
  if (!bookingsOf(backend).ofUser(trip.owner!, 'flight').length) return;
  const days = tripsOf(backend).days(trip.id);
  if (!trip.record.from_date || !days.length) return;
  const { there, home } = flightsFor(backend, trip, days);
  const known = knownOn(days);
  const isKnown = known.there === nameOf(there) && known.home === nameOf(home);
  const fittedFor = formerDaysOf(backend).get(trip.id)?.days[0]?.record.date;
  if (isKnown && (!(there || home) || fittedFor === days[0]!.record.date)) return;
  backend.database.together(() => {
    const former = grounded(backend, trip, days);
    if (!there && !home) return write(backend, trip, former);
    const informed = former
      .map((day, at) => (at || !there ? day : changed(day, landingOf(there))))
      .map((day, at) =>
        at < former.length - 1 || !home ? day : changed(day, leavingOf(home, day.record)),
      );
    const slept = there ? sleepAboard(informed, there.arrival) : informed;
    const isLed = !!trip.record.agency_departure;
    write(backend, trip, isLed ? informed : between(slept, tellingOf(trip), dateAt(backend.now())));
    const written = contentOf(tripsOf(backend).days(trip.id));
    formerDaysOf(backend).put(trip.id, { days: former, written });
  });
}
