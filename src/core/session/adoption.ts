import { getAuthToken } from '../client/credentials';
import { apiPath } from '../client/path';
import { createMobileApi, tripApi } from '../client/tripApi';
import { repeatable } from '../client/repeatable';
import { clock } from '@/platform/clock/clock';
import { createStateStore } from '../tools/createStateStore';
import { series } from '../tools/series';
import { storedValue } from '../tools/stored';
import { listeners } from './sessionSteps';

const KEPT_FOR = 7 * 24 * 60 * 60 * 1000;

/** A trip that was planned before anybody signed in. */
export interface PendingAnonymousTrip {
  tripId: number;
  name: string | null;
  savedAt: number;
}

interface AdoptionState {
  adopting: PendingAnonymousTrip | null;
  /** What could not be taken over the last time. */
  failed: readonly PendingAnonymousTrip[];
}

const isPending = (value: unknown): value is PendingAnonymousTrip =>
  Number.isFinite((value as PendingAnonymousTrip | null)?.tripId);

// Older versions of the app remembered one trip, and no list.
const pending = storedValue<PendingAnonymousTrip[]>({
  key: 'pending_anonymous_trip_v1',
  read: (stored) => (Array.isArray(stored) ? stored : [stored]).filter(isPending),
});

const store = createStateStore<AdoptionState>(
  { adopting: null, failed: [] },
  { name: 'anonymousTripAdoption' },
);
export const getAdoptionState = store.getState;
export const subscribeToAdoption = store.subscribeVoid;

const readPending = async (): Promise<PendingAnonymousTrip[]> =>
  ((await pending.get()) ?? []).filter(({ savedAt = 0 }) => clock.now() - savedAt <= KEPT_FOR);

const adopted = listeners<[tripIds: readonly number[]]>();
/** The account has got these trips, each with another id. */
export const onAdopted = adopted.add;

const changes = series();
const change = (rule: (trips: PendingAnonymousTrip[]) => PendingAnonymousTrip[]): Promise<void> =>
  changes(async () => pending.set(rule(await readPending()))).catch((error) =>
    console.warn('[anonymousTripAdoption] could not change what is remembered:', error),
  );

/** Call as soon as the backend has taken the request, and again when the trip has got its name. */
export async function rememberAnonymousTrip(tripId: number, name?: string | null): Promise<void> {
  if (!Number.isFinite(tripId)) return;
  await change((trips) => {
    const before = trips.find((trip) => trip.tripId === tripId);
    const trip = { tripId, name: name || before?.name || null, savedAt: clock.now() };
    return [...trips.filter((other) => other !== before), trip];
  });
}

export const forgetAnonymousTrips = (tripIds: readonly number[]): Promise<void> =>
  change((trips) => trips.filter(({ tripId }) => !tripIds.includes(tripId)));

/** The one that was planned last comes last. */
export const getPendingAnonymousTrips = (): Promise<PendingAnonymousTrip[]> =>
  changes(readPending).catch((error) => {
    console.warn('[anonymousTripAdoption] could not read pending trips:', error);
    return [];
  });

/** Its refusals open no sign-in: a backend may keep no trips for guests. */
const quietApi = createMobileApi();
const runs = series();

/**
 * Moves the remembered trips into the account that is signed in, and ends when that is done. Quietly,
 * nobody is asked what to do about a failure: the trip is still there for the next account.
 */
export const adoptPendingAnonymousTrips = ({ quietly = false } = {}): Promise<void> =>
  runs(async () => {
    // Who signs in meanwhile has a run of their own.
    const authToken = await getAuthToken();
    const trips = authToken ? await getPendingAnonymousTrips() : [];
    const failed: PendingAnonymousTrip[] = [];
    for (const trip of trips) {
      store.replaceState({ adopting: trip, failed: [] });
      try {
        const path = apiPath`/trips/${trip.tripId}/adopt`;
        await (quietly ? quietApi : tripApi).send(path, { ...repeatable('POST'), authToken });
        await forgetAnonymousTrips([trip.tripId]);
      } catch (error) {
        console.warn('[anonymousTripAdoption] could not adopt:', error);
        failed.push(trip);
      }
    }
    const taken = trips.filter((trip) => !failed.includes(trip)).map(({ tripId }) => tripId);
    if (taken.length) adopted.all.forEach((listener) => void listener(taken));
    if (trips.length) store.replaceState({ adopting: null, failed: quietly ? [] : failed });
  });
