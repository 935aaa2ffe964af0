import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import type { Place } from '../../../src/records/trip';
import type { Call, ServerEnv } from '../../core/backend';
import { idParam, jsonBody, signedIn, textField, wordsFor } from '../../core/caller';
import { notFound, Refusal } from '../../core/refusal';
import { kilometres } from '../../planner/guide/distance';
import { placeRecord } from '../../planner/guide/placeRecord';
import { allCities, cityOf, placeById, placesOf } from '../../planner/guide/places';
import { dayFor } from '../dayFor';
import { rowOf } from '../day/dayEntries';
import { spotOf } from '../day/stopEntries';
import { tripsOf, type StoredDay } from '../trips';
import { customPlace } from './customPlace';
import { lastEditOf } from './lastEdit';
import { stopChangesOf } from './stopChanges';

export const stopRoutes = new Hono<ServerEnv>();

const STOPS = '/user_day_itineraries/:dayId/stops';
const STOP = `${STOPS}/:row{\\d+}`;
const LONGEST = { name: 200, note: 500 };
const SOURCES = ['pin', 'paste', 'gps'] as const;

type Body = Record<string, unknown>;

const changes = (call: Call) => stopChangesOf(call.get('backend'));
const together = <T>(call: Call, work: () => T) => call.get('backend').database.together(work);

/** Others' days don't exist for the caller. */
export function ownDay(call: Call): StoredDay {
  const { id } = signedIn(call);
  const trips = tripsOf(call.get('backend'));
  const day = trips.day(idParam(call, 'dayId'));
  const trip = day && trips.get(day.tripId);
  if (trip?.kind !== 'user_trip' || trip.owner !== id) throw notFound('Day');
  return day!;
}

export function ownRow(call: Call, day: StoredDay) {
  const row = idParam(call, 'row');
  const stop = day.record.destinations?.find((one) => one.trip_day_destination_id === row);
  return { row, stop };
}

/** Changes a day as its traveller has said, and keeps what it was before. */
export const byHand = <T>(call: Call, work: (day: StoredDay) => T): T =>
  together(call, () => {
    const backend = call.get('backend');
    const day = ownDay(call);
    const before = tripsOf(backend).days(day.tripId);
    const answer = work(day);
    const now = tripsOf(backend).days(day.tripId);
    const changed = before.filter(
      ({ record }, at) => record.updated_at !== now[at]?.record.updated_at,
    );
    if (changed.length) lastEditOf(backend).put(day.tripId, changed);
    return answer;
  });

/** The traveller has seen another day than the present one. */
const stale = (call: Call, day: StoredDay) =>
  new Refusal(409, 'This day was changed', { user_day_itinerary: dayFor(call, day) });

/** The stops of the day, unless the traveller has seen others. */
function stopsAsSeen(call: Call, day: StoredDay, { base_trip_day_destination_ids: seen }: Body) {
  const stops = day.record.destinations ?? [];
  if (Array.isArray(seen) && seen.join() !== stops.map(rowOf).join()) throw stale(call, day);
  return stops;
}

function degrees(value: unknown, limit: number): number {
  if (typeof value === 'number' && Math.abs(value) <= limit) return value;
  throw new Refusal(422, 'A place needs a point on the map');
}

function readText(value: unknown, longest: number): string | null {
  if (value != null && typeof value !== 'string') throw new Refusal(422, 'This must be a text');
  const text = value?.trim() || null;
  if (text && text.length > longest) throw new Refusal(422, 'This text is too long');
  return text;
}

/** The given fields of an own place. */
function placeFields(call: Call, sent: Body): Partial<Place> {
  const fields: Partial<Place> = {};
  if ('name' in sent) {
    const name = readText(sent.name, LONGEST.name);
    fields.name = name ?? wordsFor(call).say('unnamed_place', {});
    fields.unnamed = name === null;
  }
  if ('note' in sent) fields.note = readText(sent.note, LONGEST.note);
  if ('latitude' in sent) fields.latitude = degrees(sent.latitude, 90);
  if ('longitude' in sent) fields.longitude = degrees(sent.longitude, 180);
  if ('icon_key' in sent) fields.icon_key = readText(sent.icon_key, 40);
  if ('source' in sent) fields.source = SOURCES.find((one) => one === sent.source) ?? null;
  if ('accuracy_m' in sent)
    fields.accuracy_m = typeof sent.accuracy_m === 'number' ? sent.accuracy_m : null;
  return fields;
}

function newPlace(call: Call, sent: Body, client_key: string): Place {
  const { latitude, longitude, name = null, icon_key } = sent;
  const fields = placeFields(call, { ...sent, latitude, longitude, name, icon_key });
  const known = guidePlace(fields);
  if (known) return { ...known, client_key };
  return {
    ...customPlace(call.get('backend').database.newId()),
    client_key,
    is_airport: false,
    ...fields,
  };
}

/** Lists of offers give it to the metre. */
const SAME_PLACE_KM = 0.15;
const OFFERED = ['sight', 'day_trip', 'restaurant', 'hotel'];

/** What a traveller has found in a list of offers is no place of their own: the guide knows when it is open. */
function guidePlace({ name, latitude, longitude, note }: Place): Place | null {
  const at = spotOf({ latitude, longitude });
  if (!at || note) return null;
  for (const city of allCities())
    for (const found of placesOf(city))
      if (
        found.type !== 'town' &&
        OFFERED.includes(found.type) &&
        'name' in found.place &&
        found.place.name === name &&
        kilometres(found.place, at) < SAME_PLACE_KM
      )
        return placeRecord(found, city);
  return null;
}

/** A hotel by the id that the search for places has given it. */
function guideHotel(placeId: string): Place | null {
  const id = Number(/^local-(\d+)$/.exec(placeId)?.[1]);
  const [found, city] = [placeById(id), cityOf(id)];
  return found?.type === 'hotel' && city ? placeRecord(found, city) : null;
}

const recordIn = (body: Body, name: string): Body | null =>
  body[name] && typeof body[name] === 'object' ? (body[name] as Body) : null;

function keyOf(body: Body): string {
  const key = textField(body, 'client_key');
  if (!key) throw new Refusal(422, 'A change needs a key');
  return key;
}

/** The day as it is now, and what the change has made in it. */
function answer(
  call: Call,
  { id }: StoredDay,
  { row, place, days = [] }: { row?: number; place?: number | null; days?: number[] },
  changed: boolean,
) {
  const made = place ? changes(call).findPlace(signedIn(call).id, place) : null;
  return call.json({
    ...dayFor(call, tripsOf(call.get('backend')).day(id)!),
    changed,
    custom_place: made,
    trip_day_destination_id: row ?? null,
    affected_days: days.filter((day) => day !== id).map((day) => ({ id: day })),
  });
}

stopRoutes.post(STOPS, async (call) => {
  const body = await jsonBody(call);
  return byHand(call, (day) => {
    const key = keyOf(body);
    const known = changes(call).known(day.id, key);
    if (known) return answer(call, day, known, false);

    stopsAsSeen(call, day, body);
    const { position } = body;
    const sent = recordIn(body, 'custom_place');
    if (!sent) throw new Refusal(422, 'A stop needs a place');
    const at = Number.isInteger(position) ? Math.max(0, position as number) : undefined;
    const made = changes(call).add(day, key, newPlace(call, sent, key), at);
    return answer(call, day, made, true);
  });
});

stopRoutes.patch('/user_day_itineraries/:dayId/reorder_destinations', async (call) => {
  const body = await jsonBody(call);
  return byHand(call, (day) => {
    const key = keyOf(body);
    if (changes(call).known(day.id, key)) return answer(call, day, {}, false);

    const before = stopsAsSeen(call, day, body);
    const { trip_day_destination_ids: sent } = body;
    const rows: unknown[] = Array.isArray(sent) ? sent : [];
    const stops = rows.flatMap((row) => before.find((stop) => rowOf(stop) === row) ?? []);
    if (rows.length !== before.length || new Set(stops).size !== before.length)
      throw new Refusal(422, 'These are not the stops of the day');
    const isChanged = stops.some((stop, at) => stop !== before[at]);
    if (isChanged) changes(call).reorder(day, key, stops);
    return answer(call, day, {}, isChanged);
  });
});

stopRoutes.put(`${STOP}/place`, async (call) => {
  const body = await jsonBody(call);
  return byHand(call, (day) => {
    // A hotel comes without a key, and the same one may be chosen again later.
    const hotelId = textField(body, 'google_place_id');
    const key = hotelId ? randomUUID() : keyOf(body);
    const known = changes(call).known(day.id, key);
    if (known) return answer(call, day, known, false);

    const { row, stop } = ownRow(call, day);
    if (!stop) throw changes(call).wasRemoved(day.id, row) ? stale(call, day) : notFound('Stop');
    if (body.base_stop_key && body.base_stop_key !== stop.stop_key) throw stale(call, day);
    const sent = recordIn(body, 'custom_place');
    const place = hotelId
      ? guideHotel(hotelId)
      : sent
        ? newPlace(call, sent, key)
        : changes(call).findPlace(signedIn(call).id, Number(body.custom_place_id));
    if (!place) throw new Refusal(422, 'This place is not known');
    const scope = body.scope === 'night' ? 'night' : 'stay';
    return answer(call, day, changes(call).setPlace(day, row, key, place, scope), true);
  });
});

stopRoutes.delete(STOP, async (call) => {
  const body = await jsonBody(call);
  return byHand(call, (day) => {
    const { row, stop } = ownRow(call, day);
    // The answer to an earlier try may have been lost.
    if (!stop && changes(call).wasRemoved(day.id, row)) return answer(call, day, {}, false);
    if (!stop) throw notFound('Stop');
    if (body.base_stop_key && body.base_stop_key !== stop.stop_key) throw stale(call, day);
    const days = changes(call).remove(day, row);
    return answer(call, day, { days }, true);
  });
});

stopRoutes.patch('/custom_places/:placeId', async (call) => {
  const body = await jsonBody(call);
  return together(call, () => {
    const { id: owner } = signedIn(call);
    const placeId = idParam(call, 'placeId');
    if (!changes(call).findPlace(owner, placeId)) throw notFound('Place');
    changes(call).changePlace(
      owner,
      placeId,
      placeFields(call, recordIn(body, 'custom_place') ?? {}),
    );
    return call.json({ custom_place: changes(call).findPlace(owner, placeId) });
  });
});
