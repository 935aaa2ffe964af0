/*
 * Serves a single place from the guide, with its link, the public trips that visit it, and
 * corrections of its name. Each route gets a numeric id from the path and passes it through
 * knownPlace, which ends the request with a 404 if the place or its city is missing. Corrections
 * are kept apart from the guide and are laid over its name when a place is read.
 */
import { Hono } from 'hono';
import { accountsOf } from '../accounts/accounts';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, textField, wordsFor } from '../core/caller';
import { notFound } from '../core/refusal';
import { type GuidePlace, placeRecord, shareTokenOf } from '../planner/guide/placeRecord';
import { cityOf, placeById } from '../planner/guide/places';
import { nameFor } from '../trips/nameFor';
import { regionFor } from '../trips/regionFor';
import { sharingOf } from '../trips/sharing';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { nameFixesOf } from '../destinations/nameFixes';

/** A place on its own: its page, its code to scan, and its name. */
export const sharedPlaceRoutes = new Hono<ServerEnv>();

const MOST_TRIPS = 10;
const PLACE = '/destinations/:placeId{\\d+}';

function knownPlace(id: number) {
  const found = placeById(id);
  const city = cityOf(id);
  if (!found || !city) throw notFound('Destination');
  return placeRecord(found as GuidePlace, city);
}

/**
 * The link starts with the origin that the request came to, so it fits whichever host the server
 * is reached by.
 */
const pageOf = (call: Call, id: number) =>
  `${new URL(call.req.url).origin}/destination/${shareTokenOf(id)}`;

function tripRow(call: Call, trip: StoredTrip) {
  const { id, owner, shareToken, record } = trip;
  // A trip without an owner has no maker, and JSON then leaves out full_name.
  const maker = owner === null ? null : accountsOf(call.get('backend')).get(owner)?.user;
  const words = wordsFor(call);
  return {
    id,
    share_token: shareToken,
    name: nameFor(trip, words),
    region: regionFor(record, words),
    no_of_days: record.no_of_days,
    views_count: sharingOf(trip).views_count,
    user: { full_name: maker?.full_name },
  };
}

sharedPlaceRoutes.get('/destinations/:shareToken/with_public_trips', (call) => {
  const token = call.req.param('shareToken');
  // "place-42" gives 42. A token of another form gives NaN, and it is left to knownPlace to answer
  // for an id without a place.
  const id = Number(/^place-(\d{1,9})$/.exec(token)?.[1]);
  const place = knownPlace(id);
  // cityOf can't come back empty here, since knownPlace has already thrown in that case. Without a
  // country name in the caller's words, the place keeps its own region.
  const region = wordsFor(call).country(cityOf(id)!.country_code) ?? place.region;
  const trips = tripsOf(call.get('backend')).publicWith(place.stop_key).slice(0, MOST_TRIPS);
  return call.json({
    destination: { ...place, region, shareable_url: pageOf(call, id) },
    public_trips: trips.map((trip) => tripRow(call, trip)),
  });
});

sharedPlaceRoutes.get(`${PLACE}/share_data`, (call) => {
  const { id } = knownPlace(idParam(call, 'placeId'));
  return call.json({ success: true, shareable_url: pageOf(call, id) });
});

sharedPlaceRoutes.post(`${PLACE}/fix_translation`, async (call) => {
  const { id } = knownPlace(idParam(call, 'placeId'));
  // The same default as in the route below, so a correction asked for without a language is found
  // by a reader who names none.
  const locale = textField(await jsonBody(call), 'locale') || 'en';
  const isNew = nameFixesOf(call.get('backend')).ask(id, locale, call.get('account')?.id ?? null);
  return call.json({ status: isNew ? 'queued' : 'already_corrected' });
});

sharedPlaceRoutes.get(PLACE, (call) => {
  const place = knownPlace(idParam(call, 'placeId'));
  const fixes = nameFixesOf(call.get('backend'));
  // null means that there is no correction for this language, and the guide's name stays.
  const name = fixes.nameOf(place.id, call.req.query('locale') ?? 'en');
  return call.json({ ...place, name: name ?? place.name, name_corrected: name !== null });
});
