import type { Backend } from '../core/backend';
import type { PlanRequest } from '../planner/reading/wish.types';
import { tripsOf, type StoredTrip } from './trips';

/** Whatever is longer was pasted, and is more than a wish. */
const LONGEST = 1000;

/** What its traveller has asked for a trip, if it was them: a shared one was asked for by somebody else. */
export function ownRequest(backend: Backend, trip: StoredTrip): PlanRequest | undefined {
  const { request, owner, plannedTrip, asWritten } = trip;
  const planned = tripsOf(backend).get(plannedTrip ?? trip.id);
  const isOwn = owner !== null && planned?.owner === owner && !asWritten;
  return isOwn && request.query.length <= LONGEST ? request : undefined;
}
