/*
 * Moves a stored trip to other dates, or fills its days with a new plan. The first changes only
 * dates and opening hours. The second runs the planner on the trip's old request under the asked
 * dates and lays the new days over the stored ones by position, so both must be equal in number.
 * What travellers added or booked is collected before the first write and worked into the new
 * days. At the end the trip gets a new run, whose steps name the days that were rewritten.
 */
import type { DayItinerary } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { addDays, frameOf } from '../planner/guide/calendar';
import { firstOpening } from '../planner/guide/openHours';
import type { PlannedStop } from '../planner/days/plan.types';
import { longestRequest, planTrip } from '../planner/planTrip';
import { entriesOf, type DayEntry } from './day/dayEntries';
import { tellingOf, type Telling } from './day/dayTitle';
import { frameIn, knownPlace } from './day/stopEntries';
import { timeInOrder } from './day/timeInOrder';
import { writeDay } from './day/writeDay';
import { inOldBed, wakingUpIn } from './oldBed';
import { replanSteps, type PostPlan } from './postPlanRun';
import { nightIndex } from './stops/dayEnds';
import { todayOn, tripsOf, type StoredDay, type StoredTrip } from './trips';
import { withRows } from './withRows';

/** The checks that follow a plan, from that time on. */
export const newRun = ({ database, planningTime }: Backend, begun: number) => ({
  runId: `run-${database.newId()}`,
  begun,
  stepTime: planningTime / 2,
});

/** Stops with the hours at which they open on a date. */
export const openedOn = (date: string, stops: DayItinerary['destinations']) =>
  stops?.map((stop) => ({
    ...stop,
    first_opening_time: firstOpening(knownPlace(stop)?.place ?? {}, frameOf(date)),
  }));

/** Moves the trip to other dates; its days keep their content. */
export function setDates(
  backend: Backend,
  trip: StoredTrip,
  from_date: string,
  to_date: string,
): StoredTrip {
  const trips = tripsOf(backend);
  // The days and the trip are written together, so that their dates agree.
  return backend.database.together(() => {
    // Dates follow from the order of the days: from 27 December on, the third gets the 29th. The
    // end date is stored as given and not compared with the number of days.
    for (const [index, day] of trips.days(trip.id).entries()) {
      const date = addDays(from_date, index);
      const destinations = openedOn(date, day.record.destinations);
      trips.putDay({ ...day, record: { ...day.record, date, destinations } });
    }
    // A former start is noted with the time until which it held, but only if there was one and it
    // differs. A change of the end alone adds nothing.
    const { from_date: date } = trip.record;
    const until = new Date(backend.now()).toISOString();
    const isMoved = !!date && date !== from_date;
    return trips.put({
      ...trip,
      formerStarts: [...(trip.formerStarts ?? []), ...(isMoved ? [{ date, until }] : [])],
      record: { ...trip.record, from_date, to_date, dates_assumed: false },
    });
  });
}

/** What travellers have added themselves, or have booked. */
const ownOn = (day: StoredDay): DayEntry[] =>
  entriesOf(day).filter(
    ({ stop }) => stop?.stop_kind === 'custom' || !!stop?.client_key || !!stop?.booking,
  );

/** A day that was planned anew, with what is the traveller's own there at about its hour. */
function withOwn(day: StoredDay, own: DayEntry[], all: DayEntry[], telling: Telling): StoredDay {
  // An own dinner on this day takes the place of the planned dinner.
  const isEaten = ({ meal }: DayEntry) => !!meal && own.some((one) => one.meal === meal);
  // Compared with the own stops of all days, not just this one: a museum that the traveller has
  // added to the third day must not be planned for the first as well.
  const isThere = ({ stop }: DayEntry) => all.some((one) => one.stop!.name === stop?.name);
  const planned = entriesOf(day);
  const gone = planned.filter((one) => isEaten(one) || isThere(one)).map(({ stop }) => stop);
  if (!own.length && !gone.length) return day;
  const told = [...planned.filter((one) => !isEaten(one)), ...own];
  const { record } = day;
  // Looked up in the record as planned, before stops are taken out; below it is found again by
  // identity, not by position.
  const bed = record.destinations?.[nightIndex(record)];
  let stops = record.destinations?.filter((stop) => !gone.includes(stop)) ?? [];
  // Each own stop goes before the first visit that begins later, but never past the bed. With
  // visits at 600 and 840, one at 720 lands between them. Without an hour it goes right before the
  // bed, or to the end if the day has none.
  for (const { stop, from } of own) {
    const next = stops.findIndex(
      (one) => one === bed || (one.visit && one.visit.from > (from ?? Infinity)),
    );
    stops = stops.toSpliced(next < 0 ? stops.length : next, 0, stop!);
  }
  const frame = frameIn(record.date, telling.month);
  return writeDay(day, stops, timeInOrder(record, stops, told, frame), telling);
}

/** Writes the days anew for the season of the trip's dates; the trip and its days stay the same ones. */
export function replan(
  backend: Backend,
  trip: StoredTrip,
  asked: NonNullable<PostPlan['asked']>,
): StoredTrip {
  const trips = tripsOf(backend);
  const { query, ...request } = trip.request;
  const dates = `${asked.from_date} to ${asked.to_date}`;
  // The dates stand first so that cutting an overlong request takes from the end of the old query
  // and not from them.
  const dated = `${dates}: ${query}`.slice(0, longestRequest);
  const result = planTrip({ ...request, query: dated });
  const made = 'planned' in result ? result.planned : null;
  // Days that somebody else has written are copied without their words, and nothing takes their place.
  const isSame = !!made?.asWritten === !!trip.asWritten;
  const fresh = made && isSame ? made.chapters.flatMap((chapter) => chapter.days) : [];
  const days = trips.days(trip.id);
  // If the numbers differ, or nothing usable was planned, no day is touched and plannedFor stays.
  // The trip still gets its run, with no days in it.
  const fits = fresh.length === days.length;
  // Today itself is not over, and neither is a day without a date, as it is compared with today.
  const isOver = (index: number) => {
    const today = todayOn(trip, backend.now(), days[index]);
    return (days[index].record.date ?? today) < today;
  };
  // Must be read before the loop, which overwrites the days. Days that are over count too, so that
  // their own stops are not planned again later in the trip.
  const own = days.map(ownOn);
  return backend.database.together(() => {
    if (fits) {
      for (const [index, { route_point, content, ...planned }] of fresh.entries()) {
        // Days that are over keep their content as it was lived.
        if (isOver(index)) continue;
        const { id, record } = days[index];
        // The day before is read from the store again, because this loop may just have rewritten
        // it, while the list still holds its old state. This needs the days to be written in
        // order.
        const day = wakingUpIn(
          inOldBed(planned, record),
          fresh[index - 1]?.location_for_sleep,
          index > 0 ? trips.day(days[index - 1].id)!.record.location_for_sleep : null,
        );
        const indexOf = (stop: PlannedStop) => day.destinations.indexOf(stop);
        const stored = withRows(day, content, indexOf, backend.database);
        // The stored id and date win over the planned ones. No date is moved here: the asked dates
        // go only to the planner and the run, so the days must have been dated before.
        const anew: StoredDay = {
          ...days[index],
          content: stored.content,
          record: { ...stored.record, id, date: record.date, editable: true },
          routePoint: { ...route_point, day_itinerary_id: id },
        };
        trips.putDay(withOwn(anew, own[index], own.flat(), tellingOf(trip)));
      }
    }
    // The steps get the numbers of the rewritten days: if the first of three is over, these are 2
    // and 3.
    return trips.put({
      ...trip,
      plannedFor: fits ? (asked.month ?? null) : trip.plannedFor,
      postPlan: {
        ...newRun(backend, backend.now()),
        kind: 'replan',
        asked,
        steps: replanSteps(
          asked,
          fits ? fresh.flatMap((day, index) => (isOver(index) ? [] : day.day_index)) : [],
        ),
      },
    });
  });
}
