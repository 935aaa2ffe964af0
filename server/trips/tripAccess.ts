import type { Backend, Call } from '../core/backend';
import { idParam, namedUser, signedIn } from '../core/caller';
import { notFound } from '../core/refusal';
import { tripsOf, type StoredTrip } from './trips';

/** The planned trip of an address, when the caller may see it: others' trips don't exist for them. */
export function plannedTrip(call: Call, id = idParam(call, 'tripId')): StoredTrip {
  const trip = tripsOf(call.get('backend')).get(id);
  const mayRead = trip?.owner === null || trip?.owner === call.get('account')?.id;
  if (trip?.kind !== 'trip' || !mayRead) throw notFound('Trip');
  return trip;
}

/** A user trip of the caller. */
export function ownTripOf(call: Call, id: number): StoredTrip {
  const trip = tripsOf(call.get('backend')).get(id);
  if (trip?.kind !== 'user_trip' || trip.owner !== signedIn(call).id) throw notFound('Trip');
  return trip;
}

/** That of an address under /users/{userId}/user_trip_preferences. */
export function ownTrip(call: Call): StoredTrip {
  namedUser(call);
  return ownTripOf(call, idParam(call, 'preferenceId'));
}

type MayCopy = (backend: Backend, tripId: number, accountId: number) => boolean;
const others: MayCopy[] = [];

/** For topics that let more people copy a trip than its owner. */
export const letCopy = (may: MayCopy) => void others.push(may);

/** The trip of such an address, for whoever may copy it. */
export function tripToCopy(call: Call): StoredTrip {
  const { id } = namedUser(call);
  const backend = call.get('backend');
  const trip = tripsOf(backend).get(idParam(call, 'preferenceId'));
  return trip && others.some((may) => may(backend, trip.id, id)) ? trip : ownTrip(call);
}

/** The address of a shared trip may name one of its days. */
const DAY_LINK = /\.day(\d+)$/;

export const dayLink = (address: string, token: string, dayId: number): string =>
  address.replace(token, `${token}.day${dayId}`);

const tokenIn = (call: Call) => (call.req.param('shareToken') ?? '').replace(/\.json$/, '');

export const sharedDayId = (call: Call): number | null =>
  Number(DAY_LINK.exec(tokenIn(call))?.[1]) || null;

export function sharedTrip(call: Call): StoredTrip {
  const token = tokenIn(call).replace(DAY_LINK, '');
  const trip = tripsOf(call.get('backend')).byShareToken(token);
  if (!trip) throw notFound('Trip');
  return trip;
}
