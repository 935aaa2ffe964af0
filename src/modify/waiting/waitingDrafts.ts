import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedFamily } from '@/core/tools/stored';
import type { DraftEditData, TripDraft } from '@/records/draft';

import { resolveModifyMode } from '../draft/modifyMode';
import { type DraftedTrip, userTripDraftsApi } from '../draft/userTripDraftsApi';

/** The assistant works on it, or has refused what was asked for, or it can be saved. */
type DraftState = 'running' | 'refused' | 'changed';

export interface WaitingDraft {
  id: TripDraft['id'];
  state: DraftState;
  /** Why it was refused. */
  reason?: string | null;
}

/** The backend keeps the draft of each trip. The phone notes whose was left before it was saved. */
const stored = storedFamily<true>({
  key: 'waiting_modifications_',
  read: (value) => value === true || null,
});
/** By trip: how the editor has last seen its draft since the app was started. */
const seen = createStateStore<Record<number, DraftState | null>>({}, { name: 'waitingDrafts' });
session.onLeaving('trips', { forget: () => seen.replaceState({}) });

function stateOf({ draft, preference }: DraftEditData): DraftState | null {
  const { mode, unsaved } = resolveModifyMode({ draft, preference });
  if (mode === 'running' || mode === 'finishing') return 'running';
  if (unsaved) return 'changed';
  return mode === 'rejected' ? 'refused' : null;
}

function note(tripId: number, state: DraftState | null): void {
  if (seen.state[tripId] === state) return;
  seen.setState({ [tripId]: state });
  const name = String(tripId);
  // A refusal that was seen in the editor waits no longer.
  const isWaiting = state === 'running' || state === 'changed';
  // Without room on the phone, the trip tells of it as long as the app runs.
  void (isWaiting ? stored.set(name, true) : stored.remove(name)).catch(() => undefined);
}

export const waitingDrafts = {
  seen,
  /** For the editor: how the draft is now. */
  note: (tripId: number, found: DraftEditData): void => note(tripId, stateOf(found)),
  saved: (tripId: number): void => note(tripId, null),

  /** What there is to come back to. Another phone may have saved it since. */
  async find(trip: DraftedTrip): Promise<WaitingDraft | null> {
    const last = seen.state[trip.id];
    const isLeft =
      last === undefined ? await stored.get(String(trip.id)) : last && last !== 'refused';
    if (!isLeft) return null;
    const found = await userTripDraftsApi.getEditData(trip);
    const state = stateOf(found);
    if (!state) note(trip.id, null);
    return state && { id: found.draft.id, state, reason: found.draft.rejection_reason };
  },
};
