/*
 * Answers the HTTP calls for price trackings: making, listing, comparing, reading, changing and
 * deleting them, and showing one by its share token. A handler takes stored trackings from the
 * store behind `trackingsOf`, and what it sends of them goes through `trackingRecord` first. Calls
 * with an id pass `ownTracking`, which checks the owner, while the token call asks for no account.
 * Trip ids go through `ownTripId` before they are used.
 */
import { Hono } from 'hono';
import type { TrackingListEnvelope } from '../../src/records/priceTracking';
import type { Account, Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, signedIn, textField, wholeNumber, wordsFor } from '../core/caller';
import { once } from '../core/once';
import { notFound, Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { currencyFor } from '../planner/guide/money';
import { ownTripOf } from '../trips/tripAccess';
import { tripsOf } from '../trips/trips';
import { comparisonGroups } from './comparison';
import { travelDateOf } from './priceHistory';
import { changedTracked, readTracked } from './readTracked';
import { trackingRecord } from './trackingRecord';
import { tripContext } from './tripContext';
import type { StoredTracking } from './tracked';
import { trackingsOf } from './trackings';
import { GUEST_TRACKINGS, hasRoomForTracking, usedTrackings, trackingLimit } from './trackingLimit';

/** Tracked prices. They cost what a search finds, and nothing that the app says they do. */
export const trackingRoutes = new Hono<ServerEnv>();

const trackings = (call: Call) => trackingsOf(call.get('backend'));

/**
 * Gives back the account, so that whoever calls it needs no null check of their own. A call
 * without an account is refused with the guest limit, a full account with its own.
 */
function refuseOverLimit(call: Call): Account {
  const account = call.get('account');
  const refuse = (count: number, isGuest: boolean) =>
    new Refusal(403, say(isGuest ? 'watch_limit_guest' : 'watch_limit', { count }), {
      upgrade_required: true,
      limit: count,
    });
  if (!account) throw refuse(GUEST_TRACKINGS, true);
  if (!hasRoomForTracking(call.get('backend'), account)) {
    // The `!` relies on this: an account can only be out of room if its limit is a number.
    throw refuse(trackingLimit(account.user)!, !!account.user.anonymous);
  }
  return account;
}

/**
 * Undefined, null and an empty string all mean "no trip". Anything else has to pass `ownTripOf`,
 * so an id is not stored just as it was sent.
 */
function ownTripId(call: Call, id: unknown): number | null {
  if (id === undefined || id === null || id === '') return null;
  return ownTripOf(call, wholeNumber(String(id))).id;
}

const startOf = (call: Call, tripId: number | null) =>
  tripId === null ? null : tripsOf(call.get('backend')).get(tripId)?.record.from_date;

/**
 * A foreign tracking gets the same answer as one that doesn't exist, so ids can't be probed.
 */
function ownTracking(call: Call): StoredTracking {
  const tracking = trackings(call).get(idParam(call, 'id'));
  if (!tracking || tracking.owner !== signedIn(call).id) throw notFound('Tracking');
  return tracking;
}

/** Those of one trip, or all. */
function askedFor(call: Call): { tripId: number | null; found: StoredTracking[] } {
  // Without an account the list is empty instead of refused.
  const account = call.get('account');
  const tripId = ownTripId(call, call.req.query('user_trip_preference_id'));
  const all = account ? trackings(call).ofOwner(account.id) : [];
  return { tripId, found: tripId === null ? all : all.filter((one) => one.tripId === tripId) };
}

trackingRoutes.post('/price_trackings', once, async (call) => {
  const body = await jsonBody(call);
  // Comes before the fields are read: a full account hears of its limit, not of a mistake in the
  // form.
  const account = refuseOverLimit(call);
  const tripId = ownTripId(call, body.user_trip_preference_id);
  const tracking = trackings(call).add({
    owner: account.id,
    tripId,
    tripStart: startOf(call, tripId),
    since: call.get('backend').now(),
    currency: currencyFor((body.currency as string) || account.user.preferred_currency),
    tracked: readTracked(body),
    client_key: textField(body, 'client_key'),
  });
  return call.json({ tracking: trackingRecord(call, tracking) }, 201);
});

trackingRoutes.get('/price_trackings', (call) => {
  const { tripId, found } = askedFor(call);
  const kind = call.req.query('kind');
  const trackings = found
    .filter(({ tracked }) => !kind || tracked.kind === kind)
    .map((tracking) => trackingRecord(call, tracking));
  // Lists of one trip have another shape: they carry the trip's context instead of usage and
  // limit, and leave out `price_series` unless `include_series=1` asks for it.
  if (tripId !== null) {
    const withSeries = call.req.query('include_series') === '1';
    return call.json({
      trackings: withSeries
        ? trackings
        : trackings.map(({ price_series: _series, ...tracking }) => tracking),
      trip_context: tripContext(call.get('backend'), tripId, wordsFor(call)),
    });
  }
  const account = call.get('account');
  return call.json({
    trackings,
    used: account ? usedTrackings(call.get('backend'), account) : 0,
    limit: account ? trackingLimit(account.user) : GUEST_TRACKINGS,
    tier: account?.user.tier ?? 'free',
  } satisfies TrackingListEnvelope);
});

// Has to be registered before `/:id`, which would otherwise take "comparison" for an id.
trackingRoutes.get('/price_trackings/comparison', (call) => {
  const records = askedFor(call).found.map((tracking) => trackingRecord(call, tracking));
  return call.json({ groups: comparisonGroups(records) });
});

trackingRoutes.get('/price_trackings/:id', (call) =>
  call.json({ tracking: trackingRecord(call, ownTracking(call)) }),
);

trackingRoutes.delete('/price_trackings/:id', (call) => {
  trackings(call).remove(ownTracking(call).id);
  return call.body(null, 204);
});

/** Another offer has another price: from then on it is compared with its own first one. */
trackingRoutes.patch('/price_trackings/:id', async (call) => {
  const body = await jsonBody(call);
  const old = ownTracking(call);
  const tracked = changedTracked(old.tracked, body);
  const currency = currencyFor((body.currency as string) || old.currency);
  // Compares as text, so the order of keys counts too: `changedTracked` has to keep it, or an
  // unchanged tracking starts anew.
  const isSame =
    currency === old.currency && JSON.stringify(tracked) === JSON.stringify(old.tracked);
  const since = call.get('backend').now();
  const isOtherDate = travelDateOf(tracked) !== travelDateOf(old.tracked);
  // Only a new travel date takes over the trip's present start. A change of cabin, say, keeps the
  // start that the tracking was made for.
  const tripStart = isOtherDate ? startOf(call, old.tripId) : old.tripStart;
  // An empty change writes nothing, so `since` and `noticed` survive it. A real one starts both
  // over but keeps id and token.
  const tracking = isSame
    ? old
    : trackings(call).put({ ...old, tracked, currency, since, tripStart, noticed: null });
  return call.json({ tracking: trackingRecord(call, tracking) });
});

/** Anybody with the address may see the price, but not whose trip it belongs to. */
trackingRoutes.get('/track/:token', (call) => {
  // Both `abc` and `abc.json` find the token `abc`.
  const stored = trackings(call).byToken(call.req.param('token').replace(/\.json$/, ''));
  if (!stored) throw notFound('Tracking');
  // Takes out what is private and passes on all the rest: a new private field in `trackingRecord`
  // must be added here too, or it becomes public.
  const {
    user_trip_preference_id: _trip,
    display_currency: _currency,
    conversion_rate: _rate,
    client_key: _key,
    ...tracking
  } = trackingRecord(call, stored);
  return call.json({ tracking });
});
