import { failureOf, isPassing } from '@/core/client/failure';
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { followTripStatus } from '@/trips/open/tripStatus';

export interface TripInPlanning {
  id: number;
  /** Its own, or what the traveller has asked for. */
  name: string | null;
}

const PACE_MS = 5000;
const store = createStateStore<{ trips: readonly TripInPlanning[] }>(
  { trips: [] },
  { name: 'tripsInPlanning' },
);
const stops = new Map<number, () => void>();
const hosts = new Set<() => Promise<unknown>>();

function remove(tripId: number): void {
  stops.delete(tripId);
  store.setState({ trips: store.state.trips.filter(({ id }) => id !== tripId) });
}

function rename(tripId: number, name: string): void {
  const { trips } = store.state;
  if (trips.some((trip) => trip.id === tripId && trip.name !== name))
    store.setState({ trips: trips.map((trip) => (trip.id === tripId ? { ...trip, name } : trip)) });
}

/** What this phone has asked for and the backend is still writing, whoever waits for it. */
export const tripsInPlanning = {
  store,

  follow({ id, name }: TripInPlanning): void {
    if (stops.has(id)) return;
    store.setState({ trips: [{ id, name }, ...store.state.trips] });
    const stop = followTripStatus(
      { tripId: id },
      {
        pace: PACE_MS,
        onStatus({ state, name: given }) {
          if (given) rename(id, given);
          if (state === 'planned')
            void Promise.all([...hosts].map((take) => take())).then(() => remove(id));
          else if (state === 'plan_failed') remove(id);
          else return false;
          return true;
        },
        onError(error) {
          const isGone = !isPassing(failureOf(error));
          if (isGone) remove(id);
          return isGone;
        },
      },
    );
    stops.set(id, stop);
  },

  /** A trip that is planned leaves only when `take` has shown it in its own place. */
  onPlanned(take: () => Promise<unknown>): () => void {
    hosts.add(take);
    return () => void hosts.delete(take);
  },
};

session.onEnding({
  clear() {
    stops.forEach((stop) => stop());
    stops.clear();
    store.setState({ trips: [] });
  },
});
