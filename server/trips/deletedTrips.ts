import type { Backend } from '../core/backend';
import type { StoredTrip } from './trips';

type Follow = (backend: Backend, trip: StoredTrip) => void;

const all: Follow[] = [];

/** For what goes with a trip and stands in no table of its own: in the same transaction, after the trip. */
export const whenTripIsDeleted = (follow: Follow) => void all.push(follow);

export const followDeletedTrip: Follow = (...deleted) =>
  all.forEach((follow) => follow(...deleted));
