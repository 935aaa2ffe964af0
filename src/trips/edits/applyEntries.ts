/*
 * Works out how the days of a trip look once the waiting changes are laid over them. applyEntries
 * takes the entries in queue order and hands each to applyEntryToDays together with the days as
 * the earlier ones left them, so the order of the entries matters. That function picks the
 * calculation by the kind of request and returns a map of the days that differ; a day without a
 * change is missing from it. Adding, removing and reordering build new day objects and leave the
 * given ones as they are.
 */
import type { DayItinerary, Place, TripStop } from '@/records/trip';

import { rowIdsOf } from '../facts/dayStay';
import {
  followFirstAndLast,
  morningAfter,
  sleepStopIndex,
  startStopIndex,
  stopIndexOfRow,
  stopsOf,
  withStopsInOrder,
} from './dayEnds';
import { nameOrUnnamed, pendingPlaceStop, trimmedName } from './pendingStop';
import type { PlaceQueueEntry, OwnPlace, PlaceWriteRequest, StopOrder } from './placeEdit.types';
import { setPlace } from './setPlace';
import { inOrder, positionAfter } from './stopOrder';

/** The fields of an own place that a traveller can change. */
export const PLACE_FIELDS = [
  'name',
  'icon_key',
  'latitude',
  'longitude',
  'accuracy_m',
  'source',
  'note',
] as const satisfies (keyof OwnPlace)[];

type Request<Kind> = Extract<PlaceWriteRequest, { kind: Kind }>;

/** The way between the stops is another one now. */
function withoutWay(day: DayItinerary): DayItinerary {
  const { route_segments: _way, ...rest } = day;
  return rest;
}

/** Who comes from another stop than before sets out at another time. */
const fromNewStops = (stops: TripStop[], day: DayItinerary): TripStop[] => {
  // Stops are compared by reference, so the list has to hold the day's own objects, not copies.
  // With A B C turned into A C B, C used to follow B and now follows A, so its leave goes. A stop
  // that stays first finds undefined on both sides and keeps its time.
  const before = stopsOf(day);
  return stops.map((stop, i) => {
    if (stop.visit?.leave === undefined || before[before.indexOf(stop) - 1] === stops[i - 1])
      return stop;
    const { leave: _before, ...visit } = stop.visit;
    return { ...stop, visit };
  });
};

function add(day: DayItinerary, request: Request<'add'>, key: string): DayItinerary {
  const { place, rowsBefore } = request;
  const stops = stopsOf(day);
  // Rows that stood before the place say more than a number, which is off as soon as an earlier
  // stop comes or goes.
  const position = rowsBefore ? positionAfter(rowsBefore, stops) : request.position;
  // The last one is most often the bed.
  const usual = stops.length >= 2 ? stops.length - 1 : stops.length;
  const at = Math.max(0, Math.min(stops.length, position ?? usual));
  const stop = pendingPlaceStop(place, key);
  const destinations = fromNewStops([...stops.slice(0, at), stop, ...stops.slice(at)], day);
  return withoutWay(followFirstAndLast(day, destinations));
}

function remove(day: DayItinerary, at: number, row?: number): DayItinerary {
  const stops = stopsOf(day);
  // With a row given, only that row goes, and the stop stays as long as it has others. Without
  // one, as for an addition that was taken back, the whole stop goes.
  const rows = rowIdsOf(stops[at]).filter((id) => id !== row);
  if (row !== undefined && rows.length) {
    const left = { trip_day_destination_id: rows[0], trip_day_destination_ids: rows };
    const destinations = stops.map((stop, i) => (i === at ? { ...stop, ...left } : stop));
    return withoutWay({ ...day, destinations });
  }
  const destinations = fromNewStops(
    stops.filter((_, i) => i !== at),
    day,
  );
  // Start and bed are looked up in the day before the removal, since the index belongs to that
  // list. Taking out a stop between them leaves both ends as they were.
  const isEnd = at === startStopIndex(day) || at === sleepStopIndex(day);
  return withoutWay(isEnd ? followFirstAndLast(day, destinations) : { ...day, destinations });
}

function reorder(day: DayItinerary, order: StopOrder): DayItinerary {
  const stops = fromNewStops(inOrder(stopsOf(day), order), day);
  const ordered = withoutWay(withStopsInOrder(day, stops));
  // The others were found for when one got to each stop before.
  const closed = day.timing_alerts?.filter((alert) => alert?.issue === 'closed_on_day');
  return { ...ordered, ...(closed && { timing_alerts: closed }) };
}

/** Lays changed fields over a place, wherever the day shows it. Null when it doesn't. */
export function applyPlaceChanges(
  day: DayItinerary,
  isMeant: (place: Place) => boolean,
  changes: Partial<OwnPlace> & Pick<Place, 'unnamed'>,
): DayItinerary | null {
  // A field that is present but undefined becomes null, while an absent one leaves the place's
  // value alone. The order of the spreads counts: the cleaned name replaces the raw one, and an
  // explicit unnamed has the last word.
  const fields = {
    ...Object.fromEntries(
      PLACE_FIELDS.flatMap((field) => (field in changes ? [[field, changes[field] ?? null]] : [])),
    ),
    ...('name' in changes && nameOrUnnamed(trimmedName(changes.name))),
    ...(changes.unnamed !== undefined && { unnamed: changes.unnamed }),
  };
  let found = false;
  const change = <P extends Place | string | null | undefined>(place: P): P => {
    if (!place || typeof place === 'string' || !isMeant(place)) return place;
    found = true;
    const old: Place = place;
    return { ...old, ...fields } as P;
  };
  const next: DayItinerary = { ...day, destinations: day.destinations?.map(change) };
  for (const end of ['location_for_sleep', 'location_to_start'] as const)
    if (day[end]) Object.assign(next, { [end]: change(day[end]) });
  return found ? next : null;
}

const changed = (...days: (DayItinerary | null | undefined)[]) =>
  new Map(days.flatMap((day) => (day ? [[day.id, day]] : [])));

/** The days of a trip that a change makes different, by their ids. */
export function applyEntryToDays(
  days: readonly DayItinerary[],
  entry: PlaceQueueEntry,
): Map<number, DayItinerary> {
  const { request, client_key: key } = entry;
  const day = days.find(({ id }) => id === request.dayId);
  // A stop with the entry's key shows that the change has already arrived in this day. It keeps an
  // addition from showing twice and tells which stop to take out after a change of mind.
  const known = day ? stopsOf(day).findIndex((stop: TripStop) => stop.client_key === key) : -1;
  const withMorning = (after: DayItinerary | null | undefined) =>
    changed(after, after && morningAfter(days, day!, after));
  // What was taken back may have reached the backend all the same.
  if (entry.removeAfterSync) return withMorning(day && known >= 0 ? remove(day, known) : null);
  switch (request.kind) {
    case 'add':
      return withMorning(day && known < 0 ? add(day, request, key) : null);
    case 'set_place':
      // This gets all days, not just the one of the request, because a place for a whole stay also
      // changes other nights.
      return setPlace(days, request, key);
    case 'update_place': {
      const isMeant = ({ custom_place_id }: Place) => custom_place_id === request.customPlaceId;
      return changed(...days.map((one) => applyPlaceChanges(one, isMeant, request.changes)));
    }
    case 'remove': {
      const at = day ? stopIndexOfRow(day, request.tripDayDestinationId) : -1;
      return withMorning(at < 0 ? null : remove(day!, at, request.tripDayDestinationId));
    }
    case 'reorder':
      return changed(day && reorder(day, request.order));
  }
}

/** The days of a trip that its waiting changes make different. */
export function applyEntries(
  days: readonly DayItinerary[],
  entries: readonly PlaceQueueEntry[],
): Map<number, DayItinerary> {
  const all = new Map<number, DayItinerary>();
  for (const entry of entries) {
    // Each entry sees the result of those before it, so an order can include a stop that an
    // earlier entry added.
    const now = days.map((day) => all.get(day.id) ?? day);
    applyEntryToDays(now, entry).forEach((day, id) => all.set(id, day));
  }
  return all;
}

export const applyEntriesToDay = (
  day: DayItinerary,
  entries: readonly PlaceQueueEntry[],
): DayItinerary => applyEntries([day], entries).get(day.id) ?? day;
