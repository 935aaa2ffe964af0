import type { Call } from '../backend';
import { idParam, namedUser } from '../caller';
import { notFound } from '../refusal';
import type { StoredTrip } from '../store/trips';

/** The planned trip of an address, when the caller may see it: others' trips don't exist for them. */
export function plannedTrip(call: Call, id = idParam(call, 'tripId')): StoredTrip {
  const trip = call.get('backend').trips.get(id);
  const mayRead = trip?.owner === null || trip?.owner === call.get('account')?.id;
  if (trip?.kind !== 'trip' || !mayRead) throw notFound('Trip');
  return trip;
}

/** The caller's own user trip of an address under /users/{userId}/user_trip_preferences. */
export function ownTrip(call: Call): StoredTrip {
  const account = namedUser(call);
  const trip = call.get('backend').trips.get(idParam(call, 'preferenceId'));
  if (trip?.kind !== 'user_trip' || trip.owner !== account.id) throw notFound('Trip');
  return trip;
}

export function sharedTrip(call: Call): StoredTrip {
  const token = (call.req.param('shareToken') ?? '').replace(/\.json$/, '');
  const trip = call.get('backend').trips.byShareToken(token);
  if (!trip) throw notFound('Trip');
  return trip;
}
