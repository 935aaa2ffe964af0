import type { DayItinerary, FlightEnd } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { putAt, stopsOf } from '../changes/dayPlace';
import { limitsOf } from '../changes/apply/arrange';
import { isSet, isVisit, withEntries } from '../changes/apply/entries';
import { flightFacts } from '../planner/days/flightFacts';
import { note } from '../planner/days/stayEntries';
import { say, town } from '../planner/words/said';
import { entriesOf, rowOf, untimed, withContent, type DayEntry } from '../trips/day/dayEntries';
import { tellingOf, type Telling } from '../trips/day/dayTitle';
import { flightHours, landedAt } from '../trips/day/flightHours';
import { knownPlace } from '../trips/day/stopEntries';
import { nightIndex, placeOf, unbooked } from '../trips/stops/dayEnds';
import { stopChangesOf } from '../trips/stops/stopChanges';
import { openedOn } from '../trips/replan';
import { todayOn, tripsOf, type StoredDay, type StoredTrip } from '../trips/trips';
import { bookingsOf } from './bookings';
import { cutDay, rehoused } from './cutDay';
import { flightsFor, knownOn, namesOf } from './tripFlights';
import { cutDaysOf } from './cutDays';

/** Less than this between two ways is no day out, and who is in town later has had a day of travel. */
const SHORTEST_DAY = 120;
const LATEST_START = 1140;
const A_DAY = 1440;

const changed = (day: StoredDay, facts: Partial<DayItinerary>): StoredDay => ({
  ...day,
  record: { ...day.record, ...facts },
});

/** Nights are spent on the way until the plane has landed. */
function sleepAboard(days: StoredDay[], landing: FlightEnd): StoredDay[] {
  const { airport } = landing;
  const isAway = ({ record }: StoredDay) => record.date! < landing.at.slice(0, 10);
  if (!airport || !isAway(days[0])) return days;
  return days.map((day, at) => {
    const before = days[at - 1];
    const free_from = landedAt(landing, day.record.date!);
    const start = !!before && isAway(before) && { location_to_start: airport, free_from };
    if (!isAway(day) || at === days.length - 1) return changed(day, { ...start });
    const night = nightIndex(day.record);
    const destinations = stopsOf(day).filter((_, i) => i !== night);
    return changed(day, { ...start, destinations, location_for_sleep: airport, stay: null });
  });
}

/** The nights that were to be spent on the way, in the bed of the next one. */
function sleepInTown(backend: Backend, days: StoredDay[]): StoredDay[] {
  const night = days[0].record.location_for_sleep;
  const first = days.findIndex((day) => stopsOf(day)[nightIndex(day.record)]);
  if (first < 1 || !night || typeof night === 'string' || !night.is_airport) return days;
  const { location_for_sleep: sleep, stay, destinations = [] } = days[first].record;
  const bed = destinations![nightIndex(days[first].record)];
  return days.map((day, at) => {
    const free_from = undefined;
    const start = at > 0 && at <= first && { location_to_start: placeOf(bed), free_from };
    if (at >= first) return changed(day, { ...start });
    const trip_day_destination_id = backend.database.newId();
    return changed(day, {
      ...start,
      destinations: [...stopsOf(day), { ...bed, trip_day_destination_id }],
      location_for_sleep: sleep,
      stay: stay && { ...unbooked(stay), trip_day_destination_id },
    });
  });
}

/** Between which minutes each day is free for the town. */
const hoursOf = (days: StoredDay[], { hasChildren }: Telling) =>
  days.map((day, at) => {
    const landed = flightHours(days[0].record).lands - at * A_DAY;
    const { end, ...usual } = limitsOf(day, { hasChildren });
    const start = Math.max(usual.start, landed);
    const isBound = landed > 0 || flightHours(day.record).leaves < Infinity;
    const isTravel = isBound && (start > LATEST_START || end - start < SHORTEST_DAY);
    return { start, end, isBound, isTravel };
  });

/** A day on which nobody sees more than airports. */
function travelDay(day: StoredDay, start: number, telling: Telling): StoredDay {
  const title = start > A_DAY ? 'way_there' : start > LATEST_START ? 'arrival' : 'way_home';
  const place = town(day.record.trip_region?.split(', ')[0] ?? '');
  const notes = entriesOf(day).filter(({ stop, from }) => !stop && from === null);
  const travel = withEntries(day, notes, telling);
  return { ...travel, content: { ...travel.content, name: say(title, { place }) } };
}

/** What travellers have added themselves is never lost, nor is what they have booked. */
const isOwn = ({ stop }: DayEntry) => !!stop && (!knownPlace(stop) || !!stop.booking);

/** The day with what it alone can keep of all that has lost its hours, and the names of the sights that are left out. */
function withLost(day: StoredDay, lost: DayEntry[], telling: Telling): StoredDay {
  // There may be no hour left for it: only what is booked keeps its own.
  const own = lost.filter(isOwn).map((one) => (isSet(one) ? one : untimed(one)));
  const all = lost.flatMap((one) =>
    !isOwn(one) && knownPlace(one.stop!)?.type === 'sight' ? (one.stop!.name ?? []) : [],
  );
  const told = all.length ? [note(say('left_out_no_time', { place: { all } }))] : [];
  if (!own.length && !told.length) return day;
  return withEntries(day, [...told, ...entriesOf(day), ...own], telling);
}

/** What tells where a day's stops are now that other days have taken. */
const movedFrom = (day: StoredDay, days: StoredDay[]): DayEntry[] =>
  days.flatMap((other, at) => {
    const rows = other.id === day.id ? [] : stopsOf(other).map(rowOf);
    const moved = entriesOf(day).filter(({ stop }) => stop && rows.includes(rowOf(stop)));
    const all = moved.map(({ stop }) => stop!.name ?? '');
    return all.length ? note(say('day_takes', { day: at + 1, places: { all } })) : [];
  });

/** The days with what fits in between their flights; the rest finds room on days to come, if it can. */
function between(days: StoredDay[], telling: Telling, today: string): StoredDay[] {
  const hours = hoursOf(days, telling);
  const fitted = days.map((day, at) => {
    const { isBound, isTravel, ...limits } = hours[at];
    if (isTravel) return { left: entriesOf(day), day: travelDay(day, limits.start, telling) };
    return isBound ? cutDay(day, telling, limits) : { left: [], day };
  });
  let housed = fitted.map(({ day }) => day);
  for (const [at, { left }] of fitted.entries())
    for (const entry of left.filter((one) => isVisit(one))) {
      const isOpen = (day: StoredDay, i: number) =>
        i !== at && !hours[i].isTravel && day.record.date! >= today;
      const now = rehoused(housed.filter(isOpen), entry, days[at], telling);
      housed = housed.map((day) => now.find(({ id }) => id === day.id) ?? day);
    }
  const rows = new Set(housed.flatMap(stopsOf).map(rowOf));
  return housed.map((day, at) => {
    // What found room elsewhere may have taken that of something else.
    const lost = entriesOf(days[at]).filter(({ stop }) => stop && !rows.has(rowOf(stop)));
    const now = withLost(day, lost, telling);
    return withContent(now, [...movedFrom(days[at], housed), ...entriesOf(now)]);
  });
}

/**
 * As if no flight were booked: with what was done on the days before, unless that has been changed. On
 * the way the days stay as they are: nobody does those again that are over.
 */
function grounded(
  backend: Backend,
  trip: StoredTrip,
  days: StoredDay[],
  today: string,
): StoredDay[] {
  const known = days.map((day) => knownOn(trip, day));
  if (!known.flat().some(Boolean)) return days;
  const former = days[0].record.date! < today ? null : cutDaysOf(backend).before(trip, days);
  const none = { arrival_flight_no: null, arrival_flight_status: null };
  const noneHome = { departure_flight_no: null, departure_flight_status: null };
  const plain = days.map((now, at) => {
    const before = former?.[at];
    const { needs_arrival_flight, needs_departure_flight } = (before ?? now).record;
    const day = before ? putAt(before, now) : now;
    const [there, home] = known[at];
    return changed(day, {
      needs_arrival_flight,
      needs_departure_flight,
      destinations: openedOn(day.record.date!, day.record.destinations),
      ...(there && none),
      ...(home && noneHome),
    });
  });
  return known[0][0] ? sleepInTown(backend, plain) : plain;
}

function write(backend: Backend, trip: StoredTrip, days: StoredDay[]): void {
  const trips = tripsOf(backend);
  for (const day of days) stopChangesOf(backend).putWritten(day);
  trips.put(trips.get(trip.id)!);
}

/** The first day of a trip begins when its flight has landed, and the last ends before it leaves. */
export function flyAsBooked(backend: Backend, trip: StoredTrip): void {
  if (!trip.flights?.length && !bookingsOf(backend).ofUser(trip.owner!, 'flight').length) return;
  const days = tripsOf(backend).days(trip.id);
  if (!trip.record.from_date || !days.length) return;
  const flights = flightsFor(backend, trip, days);
  const names = days.flatMap((day, at) => namesOf(trip, day, flights[at]));
  if (names.join() === days.flatMap((day) => knownOn(trip, day)).join()) return;
  const today = todayOn(trip, backend.now(), days[0]);
  backend.database.together(() => {
    const former = grounded(backend, trip, days, today);
    if (!names.some(Boolean)) return write(backend, trip, former);
    const flown = former.map((day, at) =>
      changed(day, flightFacts(flights[at], day.record, at === 0)),
    );
    const landing = flights[0].there?.status?.arrival;
    const slept = landing ? sleepAboard(flown, landing) : flown;
    const isLed = !!trip.record.agency_departure;
    write(backend, trip, isLed ? flown : between(slept, tellingOf(trip), today));
    cutDaysOf(backend).put(trip, former, tripsOf(backend).days(trip.id));
  });
}
