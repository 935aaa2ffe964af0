/*
 * Works out what a trip's days look like after the traveller has moved, added or removed stops, or
 * put a day at sea. Edits address stops by position, so refuseIfMoved has to run on the day before
 * them. Each edit then takes the day's stops, makes a changed copy of the list and passes it to
 * withStops, which puts the rewritten day among the others. The given days stay as they are, and
 * storing the result is left to the caller.
 */
import type { Place, TripStop } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { notFound, Refusal } from '../core/refusal';
import { placeRecord } from '../planner/guide/placeRecord';
import { cityOf, placeById } from '../planner/guide/places';
import { customPlace } from '../trips/stops/customPlace';
import type { StoredDay } from '../trips/trips';
import { stopsOf } from '../changes/dayPlace';
import type { Telling } from '../trips/day/dayTitle';
import { withStopsInOrder } from '../trips/day/writeDay';

const LONGEST_NAME = 200;

type Body = Record<string, unknown>;

/**
 * The app names the day and the stops that it has found there, beside their positions. Another phone
 * may have changed them since.
 */
export function refuseIfMoved(day: StoredDay, { day_id, stop_ids }: Body): void {
  // Order counts: rows 3, 5 don't match a sent [5, 3]. A field that the app leaves out is not
  // compared.
  const rows = stopsOf(day).map((stop) => stop.trip_day_destination_id);
  const isMoved =
    (day_id != null && day_id !== day.id) ||
    (Array.isArray(stop_ids) && stop_ids.join() !== rows.join());
  if (isMoved) throw new Refusal(409, 'This day was changed');
}

/** A position in the list of stops as it is shown. */
function indexIn(stops: TripStop[], value: unknown): number {
  // Text such as "1" is refused, and so is the position just behind the last stop, which
  // positionIn would accept.
  if (!Number.isInteger(value) || !stops[value as number]) throw notFound('Stop');
  return value as number;
}

/**
 * With three stops, 9 becomes 3 and -2 becomes 0; without a whole number the stop goes to the end.
 */
const positionIn = (stops: TripStop[], value: unknown) =>
  Number.isInteger(value) ? Math.max(0, Math.min(stops.length, value as number)) : stops.length;

const coordinate = (value: unknown, limit: number) =>
  typeof value === 'number' && Math.abs(value) <= limit ? value : null;

/** A place that the traveller has found by its name. */
function placeFrom({ database }: Backend, sent: Body): Place {
  const text = (name: string) => (typeof sent[name] === 'string' ? sent[name].trim() : '');
  const guideId = Number(/^local-(\d+)$/.exec(text('place_id'))?.[1]);
  const [found, city] = [placeById(guideId), cityOf(guideId)];
  // A place from the guide brings its own record, and the name and coordinates sent with it are
  // ignored. A town is entered as the traveller's own place instead.
  if (found && found.type !== 'town' && city) return placeRecord(found, city);

  const name = text('name') || text('place_name');
  if (!name || name.length > LONGEST_NAME) throw new Refusal(422, 'A stop needs a name');
  const latitude = coordinate(sent.latitude, 90);
  const longitude = coordinate(sent.longitude, 180);
  // Half a position is no position: latitude 48 with longitude 200 leaves both null.
  const isPlaced = latitude !== null && longitude !== null;
  return {
    ...customPlace(database.newId()),
    name,
    en_name: name,
    place_name: text('region') || null,
    place_id: text('place_id') || null,
    region: text('region') || null,
    latitude: isPlaced ? latitude : null,
    longitude: isPlaced ? longitude : null,
  };
}

interface Edit {
  days: StoredDay[];
  /** Which day, from 0. */
  at: number;
  body: Body;
  telling: Telling;
  backend: Backend;
}

const stopsAt = ({ days, at }: Edit) => stopsOf(days[at]);

const withStops = ({ days, at, telling }: Edit, stops: TripStop[], atSea?: boolean) => {
  const day = days[at];
  // Without atSea the day keeps its mark, so deleting its last stop doesn't put it at sea.
  const at_sea = atSea ?? day.record.at_sea;
  return days.with(
    at,
    withStopsInOrder({ ...day, record: { ...day.record, at_sea } }, stops, telling),
  );
};

/** What the traveller does with the stops of a day. Each answers all days anew. */
export const handEdits: Record<string, (edit: Edit) => StoredDay[]> = {
  reorder_stops(edit) {
    const { days, at, body } = edit;
    const stops = stopsAt(edit);
    const from = indexIn(stops, body.from_index);
    const left = stops.toSpliced(from, 1);
    const target = body.to_day_index === undefined ? at : Number(body.to_day_index) - 1;
    if (!days[target]) throw notFound('Day');
    if (target === at) {
      // The target counts in the list without the moved stop: A, B, C with 0 to 2 becomes B, C,
      // then A at 2. The full list sets the bound, so the last place can be reached.
      return withStops(edit, left.toSpliced(indexIn(stops, body.to_index), 0, stops[from]));
    }
    // The second step builds on days from which the stop is already gone; starting from the old
    // ones would leave it on both days.
    const there = { ...edit, days: withStops(edit, left), at: target };
    const others = stopsAt(there);
    const position = positionIn(others, body.to_index);
    return withStops(there, others.toSpliced(position, 0, stops[from]), false);
  },

  add_stop(edit) {
    const { body, backend } = edit;
    if (!body.stop || typeof body.stop !== 'object') throw new Refusal(422, 'A stop needs a place');
    // The row gets an id of its own, so the same place can stand in a day twice and refuseIfMoved
    // can still tell the two apart.
    const stop: TripStop = {
      ...placeFrom(backend, body.stop as Body),
      trip_day_destination_id: backend.database.newId(),
    };
    const stops = stopsAt(edit);
    // A day at sea with a stop is a day in port.
    return withStops(edit, stops.toSpliced(positionIn(stops, body.position), 0, stop), false);
  },

  delete_stop(edit) {
    const stops = stopsAt(edit);
    return withStops(edit, stops.toSpliced(indexIn(stops, edit.body.stop_index), 1));
  },

  set_day_at_sea: (edit) => withStops(edit, [], true),
};
