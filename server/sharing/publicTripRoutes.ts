import { Hono } from 'hono';
import { accountsOf } from '../accounts/accounts';
import type { Call, ServerEnv } from '../core/backend';
import { fullAccount } from '../core/caller';
import { notFound } from '../core/refusal';
import { publicTrip } from '../trips/publicTrip';
import { safetyOf, tripFor } from '../trips/reports/tripReports';
import { ownTrip, plannedTrip, sharedTrip } from '../trips/tripAccess';
import { deskOf } from '../trips/tripDesk';
import { refuseOverLimit } from '../trips/tripLimit';
import type { StoredTrip } from '../trips/trips';

export const publicTripRoutes = new Hono<ServerEnv>();

/** The trip as strangers see it, with the name of the person who made it. */
function shared(call: Call, kind: StoredTrip['kind']) {
  const trip = sharedTrip(call);
  if (trip.kind !== kind) throw notFound('Trip');
  const backend = call.get('backend');
  const accounts = accountsOf(backend);
  const owner = trip.owner === null ? null : accounts.get(trip.owner);
  const answer = publicTrip({ ...tripFor(call, trip), safety_alert: safetyOf(call, trip) });
  return { ...answer, created_by: answer.created_by ?? owner?.user.full_name ?? null };
}

publicTripRoutes.get('/public_trips/:shareToken', (call) => {
  const answer = shared(call, 'user_trip');
  const { share_token, shareable_url, social_share_url, likes_count, views_count } = answer;
  return call.json({
    trip: answer,
    sharing: {
      share_token,
      shareable_url,
      social_share_url,
      likes_count: likes_count ?? 0,
      views_count: views_count ?? 0,
      liked_by_current_user: false,
    },
  });
});

publicTripRoutes.get('/trips/:shareToken/public', (call) => call.json(shared(call, 'trip')));

const clone = (tripOf: (call: Call) => StoredTrip) => (call: Call) => {
  const account = fullAccount(call);
  const source = tripOf(call);
  refuseOverLimit(call);
  const { id } = deskOf(call.get('backend')).clone(source, account.id);
  return call.json({ id, user_trip_preference: { id } }, 201);
};

publicTripRoutes.post('/public_trips/:shareToken/clone', clone(sharedTrip));
publicTripRoutes.post('/trips/:tripId/clone', clone(plannedTrip));
publicTripRoutes.post('/users/:userId/user_trip_preferences/:preferenceId/clone', clone(ownTrip));
