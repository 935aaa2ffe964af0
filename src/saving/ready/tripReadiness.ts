/*
 * Publishes the next trips of one traveller, each with the state of its copy on the phone. A
 * refresh enters the traveller if needed, which takes up the stored list, then fetches the list
 * when it is due, and ends with `publish`. `publish` picks the next trips from `listed`, looks at
 * their copies and sets the store; a change of the copies or a deleted trip leads there too.
 * `listed` holds the whole first page, so another choice can be made later without asking the
 * backend.
 */
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { localToday } from '@/trips/facts/tripDates';
import type { CopyPart } from '@/trips/copies/tripBundle';
import { fetchTripList } from '@/trips/open/fetchTripPage';
import { tripNews } from '@/trips/open/tripNews';

import { copyStates, type CopyState } from './copyStates';
import { dropDeletedTrips } from './deletedTrips';
import { asListed, upcomingTrips, type ListedTrip, type UpcomingTrip } from './upcomingTrips';

export interface ReadinessTrip extends UpcomingTrip {
  offline: CopyState;
  /** What its copy has come without, if anything. */
  lacks?: readonly CopyPart[];
}

export interface TripReadiness {
  userId: number | null;
  /** The next one first. */
  trips: ReadinessTrip[];
  /** When the backend last answered. */
  fetchedAt: number | null;
  /** False until the first trips of this traveller are known. */
  loaded: boolean;
}

const REFETCH_INTERVAL_MS = 600_000;
const MOST_TRIPS = 6;

const cache = storedValue<{ userId: number; trips: ListedTrip[] }>({
  key: 'trip_readiness_cache_v1',
  read(value) {
    // `Object` turns null into an empty object, so taking it apart doesn't throw and the check
    // below gives null.
    const { userId, trips } = Object(value);
    return typeof userId === 'number' && Array.isArray(trips) ? { userId, trips } : null;
  },
});

const store = createStateStore<TripReadiness>(
  { userId: null, trips: [], fetchedAt: null, loaded: false },
  { name: 'TripReadiness' },
);

/** The backend's first page, of which only the next trips are published. */
let listed: { trips: ListedTrip[]; fetchedAt: number | null } = { trips: [], fetchedAt: null };

const looks = latest(() => [store.state.userId]);
/**
 * The look begun last, for which overtaken ones wait.
 */
let newest: Promise<void> = Promise.resolve();

/** The look that began last counts: an older one may have seen a copy that is gone. */
function publish(): Promise<void> {
  if (store.state.userId === null) return Promise.resolve();
  const isCurrent = looks.begin();
  const { trips, fetchedAt } = listed;
  async function look(): Promise<void> {
    // Deleted trips are taken out before the cut, so they don't use up one of the six places.
    const next = upcomingTrips(trips.filter(isLeft), localToday()).slice(0, MOST_TRIPS);
    const seen = await Promise.all(
      next.map(async (trip) => {
        // One after the other on purpose: `of` has the copy read and remembered, and `lacks` then
        // uses the same answer.
        const [offline, lacks] = [await copyStates.of(trip), await copyStates.lacks(trip.id)];
        // With nothing lacking this spreads the number 0, which adds no field.
        return { ...trip, offline, ...(lacks.length && { lacks }) };
      }),
    );
    // An overtaken look publishes nothing but waits for the newest, so its caller finds current
    // trips afterwards. It must not wait for itself, as that would never end.
    if (isCurrent()) store.setState({ trips: seen, fetchedAt, loaded: true });
    else if (newest !== mine) await newest;
  }
  // `look` reads `mine` only after its first await, when this assignment has been made.
  const mine = look();
  return (newest = mine);
}

/** Deleted here; an answer that was on its way may still name them. */
const gone = new Set<number>();
const isLeft = ({ id }: ListedTrip) => !gone.has(id);

session.onLeaving('account', {
  forget() {
    // Without this a later `publish` could still draw on the list of the account that left.
    listed = { trips: [], fetchedAt: null };
    store.replaceState({ userId: null, ...listed, trips: [], loaded: false });
  },
});

const keep = (userId: number): Promise<void> =>
  cache.set({ userId, trips: listed.trips.filter(isLeft) }).catch(() => undefined);

async function fetchList(userId: number): Promise<void> {
  // Taken before the request: a download begun while the answer was on its way is missing from it
  // for good reason and must not be judged by it.
  const askedAt = clock.now();
  const { trips, isWhole } = await fetchTripList(userId, 1);
  trips.forEach((trip) => tripNews.hear({ id: trip.id, type: 'user_trip' }, trip));
  listed = { ...listed, trips: trips.map(asListed) };
  await dropDeletedTrips({ userId, tripIds: trips.map(({ id }) => id), isWhole, askedAt });
  // Set after the list was checked for deleted trips, so when a step before this throws, the
  // former time stands.
  listed = { ...listed, fetchedAt: clock.now() };
  await keep(userId);
}

async function enter(userId: number | null): Promise<void> {
  listed = { trips: [], fetchedAt: null };
  // The former traveller's trips go before the storage is read, so they aren't shown under the new
  // id. For nobody there is nothing to wait for, hence `loaded` at once.
  store.replaceState({ userId, ...listed, trips: [], loaded: userId === null });
  const before = userId === null ? null : await cache.get().catch(() => null);
  // Stored trips count for their own traveller only. `fetchedAt` stays null, so the refresh that
  // follows asks the backend.
  if (before?.userId === userId) listed = { ...listed, trips: before.trips };
  await publish();
}

let isFollowing = false;

async function refresh(userId: number | null, force: boolean): Promise<void> {
  // Listening starts with the first refresh, and the flag keeps later ones from adding another
  // listener.
  if (!isFollowing) copyStates.onChange(() => void publish());
  isFollowing = true;
  if (store.state.userId !== userId || !store.state.loaded) await enter(userId);
  if (userId === null) return;
  // Read after `enter`, which may have set it back to null.
  const { fetchedAt } = listed;
  if (force || fetchedAt === null || !clock.isWithin(REFETCH_INTERVAL_MS, fetchedAt))
    await fetchList(userId).catch((error) =>
      console.warn('[TripReadiness] Using cached trips:', (error as Error | null)?.message),
    );
  // Also after a failed fetch: the trips known before are published with a fresh look at their
  // copies.
  await publish();
}

let running: { userId: number | null; done: Promise<void> } | null = null;

/** Reads a traveller's trips anew, from the backend if that was not asked lately. Never fails. */
export async function refreshReadiness({
  userId = null,
  force = false,
}: { userId?: number | null; force?: boolean } = {}): Promise<void> {
  // A loop, because when one refresh ends, another waiting caller may already have started one for
  // a different traveller.
  while (running && running.userId !== userId) await running.done;
  // A call for the same traveller joins the running refresh, and its `force` then has no effect.
  running ??= { userId, done: refresh(userId, force).finally(() => (running = null)) };
  return running.done;
}

/** It was deleted: there is nothing to save any more. */
export async function dropListedTrip(id: number): Promise<void> {
  // Marked before anything is awaited, so a look or a fetch that ends meanwhile leaves the trip
  // out already.
  gone.add(id);
  const before = await cache.get().catch(() => null);
  if (before) await cache.set({ ...before, trips: before.trips.filter(isLeft) }).catch(() => {});
  await publish();
}

export const getReadiness = store.getState;
export const subscribeToReadiness = store.subscribeVoid;
export const getNextTrip = (): ReadinessTrip | undefined => store.state.trips[0];
