/*
 * Builds the day to be stored from its stops and the entries that tell of them. Hours go onto the
 * stops first, then start, bed, means of transport, map point and title are derived from the
 * result, each step reading what the one before has settled. Stops given in a fixed order are
 * timed first and then written the same way.
 */
import type { TripStop } from '../../../src/records/trip';
import { firstOpening } from '../../planner/guide/openHours';
import { nightIndex, nightStopOf, placeOf, sleepingAt } from '../stops/dayEnds';
import type { StoredDay } from '../trips';
import { entriesOf, rowOf, withContent, withVisits, type DayEntry } from './dayEntries';
import { meansOf, pointOf, titleOf, type Telling } from './dayTitle';
import { frameIn, knownPlace } from './stopEntries';
import { timeInOrder } from './timeInOrder';

/** The day with these entries, in their order; beds and stations stand where they stood. */
export function writeDay(
  day: StoredDay,
  stops: TripStop[],
  entries: DayEntry[],
  telling: Telling,
): StoredDay {
  const { record, routePoint } = day;
  const frame = frameIn(record.date, telling.month);
  const destinations = withVisits(stops, entries).map((stop) => {
    const found = knownPlace(stop);
    return found ? { ...stop, first_opening_time: firstOpening(found.place, frame) } : stop;
  });
  const before = record.destinations ?? [];
  // Without a bed among the stops the index is below zero, and bed is undefined.
  const bed = before[nightIndex(record)];
  // Compared by row, as the same stop may come as another object.
  const isBedGone = bed && !stops.some((stop) => rowOf(stop) === rowOf(bed));
  const first = before[0] === bed ? undefined : before[0];
  const startsAtFirst = first && record.location_to_start?.stop_key === first.stop_key;
  // A day that began at its first stop moves its start to the new first one, or to null if no
  // stops are left.
  const changed: StoredDay['record'] = {
    ...record,
    destinations,
    ...(startsAtFirst && { location_to_start: destinations[0] ? placeOf(destinations[0]) : null }),
    description_status: 'ready',
  };
  const ashore = isBedGone ? sleepingAt(changed, nightStopOf(record, destinations)) : changed;
  const slept = record.at_sea
    ? { ...ashore, location_to_start: null, location_for_sleep: null, stay: null }
    : ashore;
  // The bed is no visit: five destinations with a bed among them count as four.
  const written = {
    ...slept,
    ...meansOf(slept, entries, telling),
    stops_count: destinations.length - (nightIndex(slept) >= 0 ? 1 : 0),
  };
  const point = pointOf(written, entries, routePoint);
  const content = { ...day.content, ...titleOf(slept, entries, telling, day) };
  return withContent({ ...day, record: written, routePoint: point, content }, entries);
}

/** The day with these stops in exactly this order, whatever their hours are. */
export function withStopsInOrder(day: StoredDay, stops: TripStop[], telling: Telling): StoredDay {
  const { record } = day;
  const frame = frameIn(record.date, telling.month);
  // A day at sea has no entries, so nothing is timed.
  const entries = record.at_sea ? [] : timeInOrder(record, stops, entriesOf(day), frame);
  return writeDay(day, stops, entries, telling);
}
