/*
 * Shows shared trips to others, keeps their views and likes, and copies trips into an account. A
 * request's token or id is turned into a stored trip by one of the functions from tripAccess.
 * Reading then goes through shared, which builds the public answer, and changes to views and likes
 * go through note. The three clone routes share one handler and differ in how they find the trip
 * to copy.
 */
import { Hono } from 'hono';
import type { Trip } from '../../src/records/trip';
import { accountsOf } from '../accounts/accounts';
import type { Call, ServerEnv } from '../core/backend';
import { fullAccount, jsonBody, signedIn, textField } from '../core/caller';
import { once } from '../core/once';
import { notFound } from '../core/refusal';
import { cloneTrip } from '../trips/copyTrip';
import { publicTrip } from '../trips/publicTrip';
import { sharingOf } from '../trips/sharing';
import { safetyOf, tripFor } from '../trips/reports/tripReports';
import { plannedTrip, sharedDayId, sharedTrip, tripToCopy } from '../trips/tripAccess';
import { refuseOverLimit } from '../trips/tripLimit';
import { type SharedTrip, type StoredTrip, tripsOf } from '../trips/trips';

export const publicTripRoutes = new Hono<ServerEnv>();

/** The trip as strangers see it, with the name of the person who made it. */
function shared(call: Call, trip: StoredTrip, kind: StoredTrip['kind']) {
  // A token opens a trip under the path for its kind alone; under the other path it is not found.
  if (trip.kind !== kind) throw notFound('Trip');
  const backend = call.get('backend');
  const accounts = accountsOf(backend);
  const owner = trip.owner === null ? null : accounts.get(trip.owner);
  const answer = publicTrip({ ...tripFor(call, trip), safety_alert: safetyOf(call, trip) });
  return { ...answer, created_by: answer.created_by ?? owner?.user.full_name ?? null };
}

/** Changes what is known of a shared trip's readers. */
function note(call: Call, trip: StoredTrip, change: (shared: SharedTrip) => Partial<SharedTrip>) {
  // A trip without sharing data is handed back as it is. Otherwise change gets the present data
  // and returns the fields that differ, and the caller goes on with the stored result.
  if (!trip.shared) return trip;
  const shared = { ...trip.shared, ...change(trip.shared) };
  return tripsOf(call.get('backend')).putShared(trip, shared);
}

/** A trip of which one day alone is shared. */
function onlyDay<T extends Trip>(trip: T, dayId: number | null): T {
  const days = trip.day_itineraries?.filter(({ id }) => id === dayId);
  // An id of null matches no day, so a trip that is shared as a whole stays whole.
  if (!days?.length) return trip;
  const route = trip.route?.filter((point) => point.day_itinerary_id === dayId);
  return { ...trip, no_of_days: 1, day_itineraries: days, trip_sections: null, route };
}

publicTripRoutes.get('/public_trips/:shareToken', (call) => {
  const trip = sharedTrip(call);
  const reader = call.get('account')?.id;
  const answer = shared(call, trip, 'user_trip');
  // Owners don't count as viewers of their own trip. A reader without an account does, as
  // undefined equals no owner.
  const seen =
    reader === trip.owner ? trip : note(call, trip, ({ views }) => ({ views: views + 1 }));
  return call.json({ trip: onlyDay(answer, sharedDayId(call)), sharing: sharingOf(seen, reader) });
});

for (const [method, action] of [
  ['POST', 'like'],
  ['DELETE', 'unlike'],
] as const)
  publicTripRoutes.on(method, `/public_trips/:shareToken/${action}`, (call) => {
    const { id } = signedIn(call);
    const trip = note(call, sharedTrip(call), ({ likedBy }) => {
      // Taking the traveller out first keeps each id in the list once. If 7 likes a trip with [7,
      // 9], the list becomes [9, 7] and the count stays 2; unlike leaves [9].
      const others = likedBy.filter((one) => one !== id);
      return { likedBy: action === 'like' ? [...others, id] : others };
    });
    return call.json({ success: true, likes_count: sharingOf(trip).likes_count });
  });

publicTripRoutes.get('/trips/:shareToken/public', (call) =>
  call.json(shared(call, sharedTrip(call), 'trip')),
);

/**
 * Takes the way to find the trip and returns the handler. Account, source and limit are checked in
 * this order before cloneTrip is called, so a refused request copies nothing.
 */
const clone = (tripOf: (call: Call) => StoredTrip) => async (call: Call) => {
  // Guests too may have the prices of a trip watched, and it is saved for that.
  const { start_tracking: isForPrices, ...body } = await jsonBody(call);
  const account = isForPrices ? signedIn(call) : fullAccount(call);
  const source = tripOf(call);
  refuseOverLimit(call);
  const clientKey = textField(body, 'client_key');
  const { id } = cloneTrip(call.get('backend'), source, account.id, clientKey);
  return call.json({ success: true, id, user_trip_preference: { id } }, 201);
};

publicTripRoutes.post('/public_trips/:shareToken/clone', once, clone(sharedTrip));
publicTripRoutes.post('/trips/:tripId/clone', once, clone(plannedTrip));
publicTripRoutes.post(
  '/users/:userId/user_trip_preferences/:preferenceId/clone',
  once,
  clone(tripToCopy),
);
