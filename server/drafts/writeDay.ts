import type { DayItinerary, TripStop } from '../../src/records/trip';
import { firstOpening } from '../planner/guide/openHours';
import { dayText, readEntries, withVisits, type DayEntry } from '../trips/hours/dayEntries';
import { meansOf, pointOf, titleOf, type Telling } from '../trips/hours/dayTitle';
import { dayPlaceOf, entryHtml, frameIn, knownPlace } from '../trips/hours/stopEntries';
import { timeInOrder } from '../trips/hours/timeInOrder';
import { nightIndex, ownBed, placeOf, sleepingAt } from '../trips/stops/dayEnds';
import type { StoredDay } from '../trips/trips';
import { rowOf, stopsOf } from './draftDays';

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
  const before = stopsOf(day);
  const bed = before[nightIndex(record)];
  const isBedGone = bed && !stops.some((stop) => rowOf(stop) === rowOf(bed));
  const first = before[0] === bed ? undefined : before[0];
  const startsAtFirst = first && record.location_to_start?.stop_key === first.stop_key;
  const changed: DayItinerary = {
    ...record,
    destinations,
    ...(startsAtFirst && { location_to_start: destinations[0] ? placeOf(destinations[0]) : null }),
    details: dayText(entries, record, telling.words),
    description_status: 'ready',
  };
  const ashore = isBedGone ? sleepingAt(changed, destinations.at(-1)) : changed;
  const slept = record.at_sea
    ? { ...ashore, location_to_start: null, location_for_sleep: null, stay: null }
    : ashore;
  const written = {
    ...slept,
    ...titleOf(slept, entries, telling, day.record),
    ...meansOf(slept, entries, telling),
    stops_count: destinations.length - (nightIndex(slept) >= 0 ? 1 : 0),
  };
  return { ...day, record: written, routePoint: pointOf(written, entries, routePoint) };
}

/** What a day's text says, with a line for each stop that it doesn't tell of. */
export function entriesOf(day: StoredDay): DayEntry[] {
  const bed = ownBed(day.record);
  const stops = stopsOf(day).filter((stop) => stop !== bed && dayPlaceOf(stop));
  const entries = readEntries(day.record.details ?? '', stops);
  for (const [index, stop] of stops.entries()) {
    if (entries.some((entry) => entry.stop === stop)) continue;
    const before = entries.findLastIndex((entry) => entry.stop && entry.stop === stops[index - 1]);
    const entry = { html: entryHtml(stop), stop, from: null, to: null };
    entries.splice(before < 0 ? entries.length : before + 1, 0, entry);
  }
  return entries;
}

/** The day with these stops in exactly this order, whatever their hours are, and none before `earliest`. */
export function withStopsInOrder(
  day: StoredDay,
  stops: TripStop[],
  telling: Telling,
  earliest = 0,
): StoredDay {
  const { record } = day;
  const frame = frameIn(record.date, telling.month);
  const entries = record.at_sea
    ? []
    : timeInOrder(record, stops, entriesOf(day), frame, telling, earliest);
  return writeDay(day, stops, entries, telling);
}
