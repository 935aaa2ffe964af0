import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { idParam } from '../core/caller';
import { plannedTrip } from '../trips/tripAccess';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { creatorTripsOf } from './creatorTrips';

export const relatedTripRoutes = new Hono<ServerEnv>();

/** Who keeps a copy of somebody's trip, or reads a shared one, asks about the trip behind it. */
function askedTrip(call: Call): StoredTrip {
  const trips = tripsOf(call.get('backend'));
  const id = idParam(call, 'tripId');
  const caller = call.get('account')?.id;
  const isKnown = trips
    .copiesOf(id)
    .some(({ owner, shareToken }) => owner === caller || shareToken !== null);
  return (isKnown && trips.get(id)) || plannedTrip(call);
}

/** The search goes on for a while after the trip is planned. */
relatedTripRoutes.get('/trips/:tripId/relevant_trips_status', (call) => {
  const backend = call.get('backend');
  const trip = askedTrip(call);
  const complete = backend.now() >= (trip.making?.until ?? 0) + backend.planningTime;
  const locale = call.req.query('locale') ?? call.get('account')?.user.preferred_language ?? 'en';
  return call.json({
    trips: complete ? creatorTripsOf(backend).like(trip, locale) : [],
    complete,
  });
});
