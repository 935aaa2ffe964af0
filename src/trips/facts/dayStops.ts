import type { DayItinerary, Place, TripStop } from '@/records/trip';

import { stopKeyOf } from './stopKey';

type Stops = Pick<DayItinerary, 'destinations'>;

/** The place of a stop, without what belongs to its row in one day. */
export function placeOfStop(stop: TripStop): Place {
  const {
    trip_day_destination_id: _row,
    trip_day_destination_ids: _rows,
    booking: _booking,
    visit: _visit,
    creator_recommended: _recommended,
    creator_note: _note,
    sleep: _sleep,
    start: _start,
    ...place
  } = stop;
  return place;
}

/** The rows of a day's stops in visit order, as texts. */
export const dayStopIds = (day: Stops): string[] =>
  (day.destinations ?? []).flatMap((stop) =>
    stop.trip_day_destination_id == null ? [] : [String(stop.trip_day_destination_id)],
  );

/** Names an order of stops together with the way of travelling for which it was chosen. */
export const orderFingerprint = (ids: readonly (string | number)[], mode?: string | null): string =>
  `${ids.join(',')}|${mode ?? ''}`;

/** The same stops in the order of the ids, or null when the ids are not exactly theirs. */
export function reorderDestinations(
  stops: TripStop[],
  ids: readonly (string | number)[],
): TripStop[] | null {
  const byRow = new Map(stops.map((stop) => [String(stop.trip_day_destination_id ?? ''), stop]));
  if (!stops.length || byRow.has('') || byRow.size < stops.length || ids.length !== stops.length)
    return null;
  const ordered = [...new Set(ids.map(String))].flatMap((id) => byRow.get(id) ?? []);
  return ordered.length === stops.length ? ordered : null;
}

/**
 * One stop for each of `dayStops`, in their order: the matching record of `copies` with the rows, the
 * booking and the time of the day's stop, so that saved pictures stay; else the day's stop itself.
 */
export function followOrder(copies: TripStop[], dayStops: TripStop[]): TripStop[] {
  const left = [...copies];
  const take = (matches: (copy: TripStop) => boolean) => {
    const index = left.findIndex(matches);
    return index < 0 ? null : left.splice(index, 1)[0];
  };
  return dayStops.map((stop) => {
    const { trip_day_destination_id: row, trip_day_destination_ids: rows } = stop;
    const key = stopKeyOf(stop);
    const copy =
      (row != null && take((other) => other.trip_day_destination_id === row)) ||
      (key && take((other) => stopKeyOf(other) === key));
    if (!copy) return stop;
    return {
      ...copy,
      ...(row != null && { trip_day_destination_id: row }),
      ...(rows != null && { trip_day_destination_ids: rows }),
      ...('booking' in stop && { booking: stop.booking }),
      ...('visit' in stop && { visit: stop.visit }),
    };
  });
}
