import type { DayItinerary, TripStop } from '../../src/records/trip';
import { atPlaceOf, slotOf, stopsOf } from '../changes/dayPlace';
import { addDays } from '../planner/guide/calendar';
import { rowOf, toldOn } from '../trips/day/dayEntries';
import { titleOf, type Telling } from '../trips/day/dayTitle';
import { retimed } from '../trips/day/timeInOrder';
import { nightIndex } from '../trips/stops/dayEnds';
import type { StoredDay } from '../trips/trips';

/** What a draft does to the days of its trip. All other days are read from the trip itself. */
export interface TripChanges {
  /** Ids of all days, in their new order. */
  order: number[];
  days: Record<string, ChangedDay>;
  /** When the first day is, if the trip is to move. */
  fromDate?: string;
  /** When it was at that time. */
  movedFrom?: string | null;
}

/** The first day of a draft that moves its trip. Dates that were chosen since hold for it as well. */
export const newStart = (trip: StoredDay[], changes: TripChanges | null): string | undefined =>
  (changes?.movedFrom ?? null) === (trip[0]?.record.date ?? null) ? changes?.fromDate : undefined;

interface ChangedDay extends Omit<StoredDay, 'id' | 'tripId'> {
  /** The rows that the trip's own day had at that time. */
  rows: number[];
  /** Where one woke up and slept on it: another hotel, chosen since, holds for the draft as well. */
  start: string | null;
  sleep: string | null;
}

const keyOf = (place: DayItinerary['location_for_sleep']) =>
  (place && typeof place === 'object' && place.stop_key) || null;

/** The ends of a day as they are in the trip now, unless the draft has others. */
function endsOf({ record, start, sleep }: ChangedDay, trip: DayItinerary): Partial<DayItinerary> {
  const { location_to_start, location_for_sleep, stay } = trip;
  return {
    ...(keyOf(record.location_to_start) === start && { location_to_start }),
    ...(keyOf(record.location_for_sleep) === sleep && { location_for_sleep, stay }),
  };
}

/** In the order that the trip's own day has by now, unless the draft has put its `rows` into another. */
function inLaterOrder(stops: TripStop[], rows: number[], trip: TripStop[]): TripStop[] {
  const places = stops.map((stop) => rows.indexOf(rowOf(stop))).filter((place) => place >= 0);
  if (places.some((place, at) => place < places[at - 1])) return stops;
  const shared = trip.flatMap((own) => stops.find((stop) => rowOf(stop) === rowOf(own)) ?? []);
  const ordered = shared.values();
  return stops.map((stop) => (shared.includes(stop) ? ordered.next().value! : stop));
}

type DraftTelling = Pick<Telling, 'month' | 'byCar'>;

/** What has been done to the stops of the trip since the draft was begun. */
interface LaterEdits {
  now: Map<number, TripStop>;
  /** Rows that were removed, or moved to another day. */
  left: Set<number>;
}

/** The day of a draft with what has meanwhile been done to its stops in the trip itself. */
function withLaterEdits(
  day: StoredDay,
  rows: number[],
  trip: TripStop[],
  { now, left }: LaterEdits,
  telling: DraftTelling,
): StoredDay {
  const { record } = day;
  // The draft says when one is there, and the trip all that is known of the place.
  const before = (record.destinations ?? []).map((stop) => {
    const own = now.get(rowOf(stop));
    return own ? { ...own, visit: stop.visit } : stop;
  });
  const there = trip.map(rowOf);
  const kept = before.filter((stop) => there.includes(rowOf(stop)) || !left.has(rowOf(stop)));
  const known = [...rows, ...kept.map(rowOf)];
  const added = trip.filter((stop) => !known.includes(rowOf(stop)));
  const night = nightIndex({ ...record, destinations: kept });
  const all = kept.toSpliced(night < 0 ? kept.length : night, 0, ...added);
  const destinations = inLaterOrder(all, rows, trip);
  if (
    destinations.length === before.length &&
    destinations.every((stop, at) => stop === before[at])
  )
    return { ...day, record: { ...record, destinations } };
  const changed = { ...record, destinations };
  const stops_count = destinations.length - (nightIndex(changed) >= 0 ? 1 : 0);
  const former = { ...day, record: { ...record, destinations: before } };
  const timed = retimed(
    { ...day, record: { ...changed, stops_count } },
    toldOn(former),
    telling.month,
  );
  const title = titleOf(timed.record, toldOn(timed), telling, former);
  return { ...timed, content: { ...timed.content, ...title } };
}

/** The draft's days. What has changed in the trip since, on another screen, is in them. */
export function draftDays(
  trip: StoredDay[],
  changes: TripChanges | null,
  telling: DraftTelling = { month: 6 },
): StoredDay[] {
  if (!changes || changes.order.length !== trip.length) return trip;
  const { days, order } = changes;
  const fromDate = newStart(trip, changes);
  const now = new Map(trip.flatMap(stopsOf).map((stop) => [rowOf(stop), stop]));
  const left = new Set(
    trip.flatMap((own) => {
      const there = stopsOf(own).map(rowOf);
      return (days[own.id]?.rows ?? []).filter((row) => !there.includes(row));
    }),
  );
  return order.map((id, at) => {
    const own = trip.find((day) => day.id === id)!;
    const changed = days[id];
    const draft = changed && {
      ...own,
      routePoint: changed.routePoint,
      content: changed.content,
      record: { ...changed.record, ...endsOf(changed, trip[at].record) },
    };
    const day = draft
      ? withLaterEdits(draft, changed.rows, stopsOf(own), { now, left }, telling)
      : own;
    const placed = atPlaceOf(day, trip[at]);
    const date = fromDate ? addDays(fromDate, at) : placed.record.date;
    return { ...placed, record: { ...placed.record, date } };
  });
}

/** All that a traveller can change on a day. Its text follows from that. */
const factsOf = ({ record, routePoint, content }: StoredDay) => {
  const { updated_at: _time, timing_alerts: _alerts, ...rest } = record;
  const { entries, name, summary } = content;
  return JSON.stringify([{ ...rest, ...slotOf({ id: 0 }) }, routePoint, entries, name, summary]);
};

/** Keeps the days that differ from the trip's own. */
export function changesTo(trip: StoredDay[], days: StoredDay[], fromDate?: string): TripChanges {
  const changed = days.flatMap((day, at) => {
    const own = trip.find(({ id }) => id === day.id)!;
    if (factsOf(own) === factsOf(day)) return [];
    const { record, routePoint, content } = day;
    const { location_to_start, location_for_sleep } = trip[at].record;
    const ends = { start: keyOf(location_to_start), sleep: keyOf(location_for_sleep) };
    const kept: ChangedDay = {
      record,
      routePoint,
      content,
      rows: stopsOf(own).map(rowOf),
      ...ends,
    };
    return [[day.id, kept] as const];
  });
  return {
    order: days.map(({ id }) => id),
    days: Object.fromEntries(changed),
    ...(fromDate && { fromDate, movedFrom: trip[0]?.record.date }),
  };
}
