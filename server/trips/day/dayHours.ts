import type { TimingAlert } from '../../../src/records/timingAlert';
import type { DayItinerary, TripStop } from '../../../src/records/trip';
import type { Backend } from '../../core/backend';
import { stateOf } from '../../core/stateOf';
import { frameOf } from '../../planner/guide/calendar';
import { clockOf, windowsOn } from '../../planner/guide/openHours';
import { withStops } from '../stops/dayEnds';
import { stopChangesOf } from '../stops/stopChanges';
import { tripsOf, type StoredDay } from '../trips';
import { areUnmoved, toldOn, withVisits, type DayEntry } from './dayEntries';
import { wantedMinutes } from './daySlots';
import { fitDay, openedPlace } from './fitDay';
import { minutesFor } from './stopEntries';

/** What is wrong with the hour of a visit. */
function problemOf(entry: DayEntry, date: string): TimingAlert | null {
  const place = openedPlace(entry);
  if (!place) return null;
  const windows = windowsOn(place, frameOf(date));
  if (!windows.length) return { issue: 'closed_on_day', verified: true };
  const { from, to, stop } = entry;
  if (from === null) return null;
  const arrival = clockOf(from);
  const now = windows.find(([open, close]) => open <= from && from < close);
  if (now) {
    const isShort = to !== null && now[1] - from < wantedMinutes(entry, minutesFor(stop!)) / 2;
    return isShort ? { issue: 'insufficient_time', arrival, closes: clockOf(now[1]) } : null;
  }
  const next = windows.find(([open]) => open > from);
  return next
    ? { issue: 'arrives_before_opening', arrival, opens: clockOf(next[0]) }
    : { issue: 'arrives_after_closing', arrival, closes: clockOf(windows.at(-1)![1]) };
}

/** Where the traveller wakes up and where they sleep. */
const bedsOf = ({ stay, location_to_start: start, location_for_sleep: end }: DayItinerary) =>
  [start?.stop_key, stay?.place_key, typeof end === 'object' ? end?.stop_key : null].filter(
    Boolean,
  );

const isSameStay = (one: DayItinerary, other: DayItinerary) =>
  bedsOf(one).some((bed) => bedsOf(other).includes(bed));

/** With so many entries a day takes no more, and to find an order for it is real work. */
const FULL = 8;
/** Nobody chooses among more. */
const MOST_OPTIONS = 7;

/** The other days of the stay on which there is room for a stop while it is open, the best first. */
export function daysFor(backend: Backend, day: StoredDay, stop: TripStop) {
  const entry = toldOn(day).find((one) => one.stop === stop);
  const place = entry && openedPlace(entry);
  if (!place || place.type === 'day_trip') return [];
  const away = ({ record }: StoredDay) =>
    Math.abs((record.day_index ?? 0) - (day.record.day_index ?? 0));
  return tripsOf(backend)
    .days(day.tripId)
    .filter(({ id, record }) => id !== day.id && isSameStay(record, day.record))
    .filter(({ record: { date } }) => date && windowsOn(place, frameOf(date)).length)
    .map((other) => ({
      other,
      // A table takes the place of a free meal.
      entries: toldOn(other).filter(({ is, meal }) => is !== 'meal' || meal !== entry.meal),
    }))
    .filter(({ entries }) => entries.length < FULL)
    .sort((a, b) => away(a.other) - away(b.other))
    .slice(0, MOST_OPTIONS)
    .flatMap(({ other, entries }) => {
      const fit = fitDay(other.record, entries, entry);
      return fit ? [{ day: other, ...fit }] : [];
    })
    .sort((a, b) => a.addedMinutes - b.addedMinutes);
}

/** The stops in the order of the entries, at their hours. Those without one, as stations and beds, keep their place. */
function inOrderOf(stops: TripStop[], entries: DayEntry[]): TripStop[] {
  const told = entries.flatMap(({ stop }) => stop ?? []);
  const ordered = told.filter((stop) => stops.includes(stop));
  const inOrder = stops.map((stop) => (told.includes(stop) ? ordered.shift()! : stop));
  return withVisits(inOrder, entries);
}

/** An order of the day in which everything is open, unless it is the present one. */
function betterDay(day: StoredDay) {
  const before = toldOn(day);
  const fit = fitDay(day.record, before);
  return fit && !areUnmoved(before, fit.entries) ? fit : null;
}

/** Answers whether there was a better order. */
export function fitHours(backend: Backend, day: StoredDay): boolean {
  const fit = betterDay(day);
  if (!fit) return false;
  const destinations = inOrderOf(day.record.destinations ?? [], fit.entries);
  stopChangesOf(backend).rewrite(day, { ...day.record, destinations }, fit.entries);
  return true;
}

/** Answers whether the stop has found room there. */
export function moveStop(backend: Backend, day: StoredDay, stop: TripStop, to: number): boolean {
  const target = daysFor(backend, day, stop).find((other) => other.day.id === to);
  if (!target) return false;
  const { record } = target.day;
  const stops = record.destinations ?? [];
  // Its place follows from the entries; until then it stands before the bed.
  const at = stops.findLastIndex((one) => target.entries.some((entry) => entry.stop === one)) + 1;
  const all = [...stops.slice(0, at), stop, ...stops.slice(at)];
  const changes = stopChangesOf(backend);
  changes.remove(day, stop.trip_day_destination_id!);
  changes.rewrite(target.day, withStops(record, inOrderOf(all, target.entries)), target.entries);
  return true;
}

function alertsOf(backend: Backend, day: StoredDay, date: string): TimingAlert[] {
  const entries = toldOn(day);
  // A crowded day gets its order when that is asked for.
  let canOrder = entries.length > FULL ? true : null;
  return entries.flatMap((entry) => {
    const problem = problemOf(entry, date);
    if (!problem) return [];
    const stop = entry.stop!;
    const isOrdered = problem.issue !== 'closed_on_day' && (canOrder ??= !!betterDay(day));
    const other = isOrdered ? null : daysFor(backend, day, stop)[0]?.day.record.day_index;
    const fix = isOrdered ? { kind: 'reorder' } : other != null && { kind: 'move', day: other };
    return {
      ...problem,
      day: day.record.day_index,
      destination_id: Number(stop.id),
      destination_name: stop.name,
      ...(fix && { fix }),
    };
  });
}

const found = stateOf(() => new Map<number, { of: string; alerts: TimingAlert[] }>());

/** The day with what is to be told of its opening hours. Without dates there is nothing to tell. */
export function withAlerts(backend: Backend, day: StoredDay): StoredDay {
  const { date } = day.record;
  const days = tripsOf(backend).days(day.tripId);
  // Other days are part of the answer, and looking for a better one takes a while.
  const of = days.map(({ id, record }) => `${id} ${record.updated_at}`).join();
  const known = found(backend).get(day.id);
  const isKnown = known?.of === of;
  const timing_alerts = isKnown ? known.alerts : date ? alertsOf(backend, day, date) : [];
  if (!isKnown) found(backend).set(day.id, { of, alerts: timing_alerts });
  return { ...day, record: { ...day.record, timing_alerts } };
}
