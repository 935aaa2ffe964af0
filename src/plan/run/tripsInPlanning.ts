import { isRefusal } from '@/core/outbox/sendingRules';
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import type { TripPlanStatus } from '@/records/trip';
import { tellNewTrip } from '@/trips/open/newTrips';
import { askTripStatus, followTripStatus, isBreakdown } from '@/trips/open/tripStatus';

export interface TripInPlanning {
  id: number;
  /** Its own, or what the traveller has asked for. */
  name: string | null;
}

/** Who asked for it; null when nobody was signed in. */
type Kept = TripInPlanning & { userId: number | null };

const PACE_MS = 5000;
/** In a row: a minute of them. */
const MOST_BREAKDOWNS = 12;
const store = createStateStore<{ trips: readonly TripInPlanning[] }>(
  { trips: [] },
  { name: 'tripsInPlanning' },
);
const stops = new Map<number, () => void>();
const hosts = new Set<() => Promise<unknown>>();

const kept = storedValue<Kept[]>({
  key: 'trips_in_planning_v1',
  read: (stored) =>
    Array.isArray(stored) ? stored.filter((trip) => Number.isFinite(trip?.id)) : null,
});
const changes = series();
const currentUser = () => session.store.getState().user?.id ?? null;

/** Takes the trip out of what the next start of the app knows, or puts it there. */
const keep = (id: number, ...trip: Kept[]): void =>
  void changes(async () =>
    kept.set([...trip, ...((await kept.get()) ?? []).filter((other) => other.id !== id)]),
  ).catch((error) => console.warn('[Plan] A trip in planning could not be noted:', error));

function remove(tripId: number): void {
  stops.delete(tripId);
  store.setState({ trips: store.state.trips.filter(({ id }) => id !== tripId) });
  keep(tripId);
}

function rename(tripId: number, name: string): void {
  const { trips } = store.state;
  if (trips.some((trip) => trip.id === tripId && trip.name !== name))
    store.setState({ trips: trips.map((trip) => (trip.id === tripId ? { ...trip, name } : trip)) });
}

/** Answers whether the planning is over. */
function takeLeave(tripId: number, { state }: Pick<TripPlanStatus, 'state'>): boolean {
  if (state === 'planned') {
    tellNewTrip();
    void Promise.all([...hosts].map((take) => take())).then(() => remove(tripId));
  } else if (state === 'plan_failed') remove(tripId);
  else return false;
  return true;
}

function watch({ id, name }: TripInPlanning): void {
  if (stops.has(id)) return;
  store.setState({ trips: [{ id, name }, ...store.state.trips] });
  let breakdowns = 0;
  const stop = followTripStatus(
    { tripId: id },
    {
      pace: PACE_MS,
      onStatus(status) {
        breakdowns = 0;
        if (status.name) rename(id, status.name);
        return takeLeave(id, status);
      },
      onError(error) {
        breakdowns = isBreakdown(error) ? breakdowns + 1 : 0;
        const isGone = isRefusal(error) || breakdowns >= MOST_BREAKDOWNS;
        if (isGone) remove(id);
        return isGone;
      },
    },
  );
  stops.set(id, stop);
}

/** What this phone has asked for and the backend is still writing, whoever waits for it. */
export const tripsInPlanning = {
  store,

  follow(trip: TripInPlanning): void {
    if (stops.has(trip.id)) return;
    watch(trip);
    keep(trip.id, { ...trip, userId: currentUser() });
  },

  /** Goes on with what was being written when the app was closed. */
  async resume(): Promise<void> {
    const userId = currentUser();
    const trips = (await changes(kept.get).catch(() => null)) ?? [];
    const own = trips.filter((trip) => trip.userId === null || trip.userId === userId);
    await Promise.all(
      own.reverse().map(async (trip) => {
        if (stops.has(trip.id)) return;
        const status = await askTripStatus({ tripId: trip.id }).catch(
          (error) => ({ state: isRefusal(error) ? 'plan_failed' : 'planning' }) as const,
        );
        if (currentUser() === userId && !takeLeave(trip.id, status)) watch(trip);
      }),
    );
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
