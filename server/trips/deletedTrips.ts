import type { Backend } from '../core/backend';
import { notificationsOf } from '../notifications/notifications';
import { type StoredTrip, tripsOf } from './trips';

type Follow = (backend: Backend, trip: StoredTrip) => void;

const all: Follow[] = [];

/** For what goes with a trip and stands in no table of its own: in the same transaction, after the trip. */
export const whenTripIsDeleted = (follow: Follow) => void all.push(follow);

export const deleteTrip = (backend: Backend, trip: StoredTrip): void =>
  backend.database.together(() => {
    tripsOf(backend).remove(trip.id);
    all.forEach((follow) => follow(backend, trip));
    notificationsOf(backend).dropTrip(trip.id);
  });
