import { createStateStore } from '@/core/tools/createStateStore';
import type { TripDraft } from '@/records/draft';
import type { UserTrip } from '@/records/trip';

/** What the traveller has the backend do. */
export type Doing = 'send' | 'save' | 'reset' | 'add' | 'delete' | 'reorder' | 'sea';

export interface DraftEditorState {
  preference: UserTrip | null;
  draft: TripDraft | null;
  loading: boolean;
  doing: Doing | null;
  /** The assistant works on a request. */
  following: boolean;
  /** The backend may hold another draft than the one that is shown: it is read before anything is sent. */
  behind: boolean;
  problem: { of: Doing | 'load' | 'refresh'; error: unknown } | null;
  /** A change was refused because the trip is being polished. */
  lockHeld: boolean;
  lastRun: 'done' | 'rejected' | null;
  /** Why the last request was declined, what helps, and its wishes as those of a new trip. */
  rejection: {
    reason: string | null;
    help: TripDraft['rejection_help'];
    query: string;
  } | null;
}

export const createEditorStore = () =>
  createStateStore<DraftEditorState>(
    {
      preference: null,
      draft: null,
      loading: true,
      doing: null,
      following: false,
      behind: false,
      problem: null,
      lockHeld: false,
      lastRun: null,
      rejection: null,
    },
    { name: 'draftEditor' },
  );
export type EditorStore = ReturnType<typeof createEditorStore>;
