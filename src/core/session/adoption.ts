import { asRecord } from '../client/apiError';
import { apiPath } from '../client/path';
import { tripApi } from '../client/tripApi';
import { clock } from '@/platform/clock';
import { createStateStore } from '../tools/createStateStore';
import { storedValue } from '../tools/stored';

const KEPT_FOR = 7 * 24 * 60 * 60 * 1000;

/** A trip that was planned before anybody signed in. */
export interface PendingAnonymousTrip {
  tripId: number;
  name: string | null;
  savedAt: number;
}

interface AdoptionState {
  adopting: PendingAnonymousTrip | null;
  failed: PendingAnonymousTrip | null;
}

export type AdoptionResult =
  | { status: 'nothing_pending' }
  | { status: 'adopted' | 'already_adopted'; trip: PendingAnonymousTrip }
  | { status: 'failed'; trip: PendingAnonymousTrip; error: string };

const pending = storedValue<PendingAnonymousTrip>({
  key: 'pending_anonymous_trip_v1',
  owner: 'phone',
  read: (stored) =>
    Number.isFinite(asRecord(stored).tripId) ? (stored as PendingAnonymousTrip) : null,
});

const store = createStateStore<AdoptionState>(
  { adopting: null, failed: null },
  { name: 'anonymousTripAdoption' },
);
export const getAdoptionState = store.getState;
export const subscribeToAdoption = store.subscribeVoid;

export async function rememberAnonymousTrip(tripId: number, name?: string | null): Promise<void> {
  if (!Number.isFinite(tripId)) return;
  await pending
    .set({ tripId, name: name ?? null, savedAt: clock.now() })
    .catch((error) => console.warn('[anonymousTripAdoption] could not remember trip:', error));
}

export const clearPendingAnonymousTrip = (): Promise<void> =>
  pending
    .remove()
    .catch((error) => console.warn('[anonymousTripAdoption] could not clear pending trip:', error));

export async function getPendingAnonymousTrip(): Promise<PendingAnonymousTrip | null> {
  try {
    const trip = await pending.get();
    if (trip && clock.now() - (trip.savedAt ?? 0) <= KEPT_FOR) return trip;
  } catch (error) {
    console.warn('[anonymousTripAdoption] could not read pending trip:', error);
    return null;
  }
  await clearPendingAnonymousTrip();
  return null;
}

let running = false;

/**
 * Moves the remembered trip into the account that is signed in. Quietly, nobody is asked what to do
 * about a failure: the trip is still there for the next account.
 */
export async function adoptPendingAnonymousTrip({ quietly = false } = {}): Promise<AdoptionResult> {
  if (running) return { status: 'nothing_pending' };
  running = true;
  try {
    const trip = await getPendingAnonymousTrip();
    return trip ? await adopt(trip, quietly) : { status: 'nothing_pending' };
  } finally {
    running = false;
  }
}

async function adopt(trip: PendingAnonymousTrip, quietly: boolean): Promise<AdoptionResult> {
  store.replaceState({ adopting: trip, failed: null });
  try {
    const answer = await tripApi.request<{ already_adopted?: boolean } | null>(
      apiPath`/trips/${trip.tripId}/adopt`,
      { method: 'POST' },
    );
    // Another trip may have been remembered meanwhile.
    if ((await getPendingAnonymousTrip())?.tripId === trip.tripId)
      await clearPendingAnonymousTrip();
    store.replaceState({ adopting: null, failed: null });
    return { status: answer?.already_adopted ? 'already_adopted' : 'adopted', trip };
  } catch (error) {
    store.replaceState({ adopting: null, failed: quietly ? null : trip });
    const { data, message } = error as { data?: unknown; message: string };
    return { status: 'failed', trip, error: String(asRecord(data).error ?? message) };
  }
}
