import type { TripDraft } from '@/records/draft';
import type { UserTrip } from '@/records/trip';
import { clock } from '@/platform/clock/clock';

import { isDraftFinishing, isFinishingAbandoned } from './finishing';

type Maybe<T> = T | null | undefined;
type Draft = Maybe<Partial<TripDraft>>;
type Saved = Maybe<Pick<UserTrip, 'updated_at'>>;

export const MODIFY_MODES = {
  IDLE: 'idle',
  QUEUED: 'queued',
  RUNNING: 'running',
  FINISHING: 'finishing',
  AI_RESULT: 'ai_result',
  MANUAL_RESULT: 'manual_result',
  REJECTED: 'rejected',
} as const;
type ModifyMode = (typeof MODIFY_MODES)[keyof typeof MODIFY_MODES];

/** While the assistant works on a request. */
export const DRAFT_BUSY_STATUSES: readonly unknown[] = ['pending', 'translating'];

/**
 * Wishes and hand edits don't mix in one unsaved draft: each locks the other until it is saved or
 * reset.
 */
export interface ModifyModeState {
  mode: ModifyMode;
  /** Wishes may be written. */
  notesEnabled: boolean;
  /** Stops may be edited by hand. */
  manualEnabled: boolean;
  /** The main button: "update" sends the wishes, "save" keeps the draft, with reset beside it. */
  cta: 'save' | 'update' | null;
  hint: 'manual_locked' | 'notes_locked' | null;
  /** The draft holds changes that aren't part of the trip yet. */
  unsaved: boolean;
  /** Saving and resetting wait. */
  locked?: boolean;
}

const OFF = { notesEnabled: false, manualEnabled: false, cta: null, hint: null, unsaved: false };

const STATES: Record<ModifyMode, ModifyModeState> = {
  finishing: { ...OFF, mode: 'finishing', cta: 'save', unsaved: true, locked: true },
  running: { ...OFF, mode: 'running' },
  queued: { ...OFF, mode: 'queued', notesEnabled: true, cta: 'update', hint: 'manual_locked' },
  rejected: { ...OFF, mode: 'rejected', notesEnabled: true, manualEnabled: true },
  ai_result: {
    ...OFF,
    mode: 'ai_result',
    notesEnabled: true,
    cta: 'save',
    hint: 'manual_locked',
    unsaved: true,
  },
  manual_result: {
    ...OFF,
    mode: 'manual_result',
    manualEnabled: true,
    cta: 'save',
    hint: 'notes_locked',
    unsaved: true,
  },
  idle: { ...OFF, mode: 'idle', notesEnabled: true, manualEnabled: true },
};

export const hasUnsavedDraft = (draft: Draft, preference: Saved): boolean =>
  Date.parse(draft?.updated_at ?? '') > Date.parse(preference?.updated_at ?? '');

/** Who has made the unsaved changes. */
export function draftModificationSource(draft: Draft, preference: Saved): 'ai' | 'manual' | null {
  if (!draft || !hasUnsavedDraft(draft, preference)) return null;
  const { modification_source: source, updated_days: days } = draft;
  if (source === 'ai' || source === 'manual') return source;
  return Array.isArray(days) && days.length ? 'manual' : null;
}

export const isDraftBusy = (draft: Draft, now = clock.now()): boolean =>
  DRAFT_BUSY_STATUSES.includes(draft?.status) && !isFinishingAbandoned(draft, now);

interface Situation {
  draft: Draft;
  preference: Saved;
  /** Wishes that wait to be sent. */
  queuedCount?: number;
  /** A request is on its way, or its run is followed. */
  sending?: boolean;
}

export function resolveModifyMode(
  { draft, preference, queuedCount = 0, sending = false }: Situation,
  now = clock.now(),
): ModifyModeState {
  if (isDraftFinishing(draft, now)) return STATES.finishing;
  if (sending || isDraftBusy(draft, now)) return STATES.running;
  if (queuedCount > 0) return STATES.queued;
  const source = draftModificationSource(draft, preference);
  if (draft?.status === 'rejected') {
    // A request was declined, and an earlier result still waits to be saved or reset.
    return source ? { ...STATES.rejected, cta: 'save', unsaved: true } : STATES.rejected;
  }
  if (source) return STATES[`${source}_result`];
  return STATES.idle;
}
