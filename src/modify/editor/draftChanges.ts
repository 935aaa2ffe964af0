import { failureOf, isPassing } from '@/core/client/failure';
import { clock } from '@/platform/clock/clock';
import type { TripDraft } from '@/records/draft';

import { isDraftBusy } from '../draft/modifyMode';
import type { DraftReader } from './draftReader';
import type { Doing, EditorStore } from './editorState';

const LOCK_HOLD_MS = 15_000;
const LOCKED = 423;

/** Lets one change through at a time, and none while the trip is locked. */
export function draftChanges(store: EditorStore, { inOrder, read }: DraftReader) {
  let isPolishing = false;
  let stopHold = () => {};

  /** A lock outlives the polishing a little, so that the next change isn't refused as well. */
  function holdLock(): void {
    stopHold();
    if (store.state.lockHeld && !isPolishing)
      stopHold = clock.after(LOCK_HOLD_MS, () => store.setState({ lockHeld: false }));
  }

  const isFree = () => {
    const { draft, doing, following, behind, lockHeld } = store.state;
    return !doing && !following && !behind && !lockHeld && !isPolishing && !isDraftBusy(draft);
  };

  return {
    /**
     * Asks the backend for one change. When no answer comes it may have been made all the same:
     * `isMade` tells by the draft that is read then.
     */
    async change(
      doing: Doing,
      ask: (draft: TripDraft) => Promise<void>,
      isMade: () => boolean,
    ): Promise<void> {
      const { draft } = store.state;
      if (!draft || !isFree()) throw new Error();
      store.setState({ doing, problem: null });
      try {
        await inOrder(() => ask(draft));
      } catch (error) {
        const failure = failureOf(error);
        const isRead = await inOrder(read).then(
          () => true,
          () => false,
        );
        if (isRead && isPassing(failure) && isMade()) return;
        // Another phone's request locks the draft as well, and is followed like one from here.
        if (failure.status === LOCKED && !isDraftBusy(store.state.draft)) {
          store.setState({ lockHeld: true });
          holdLock();
        }
        store.setState({ behind: !isRead, problem: { of: doing, error } });
        throw error;
      } finally {
        store.setState({ doing: null });
      }
    },

    /** Whether the assistant is polishing the trip after planning, when nothing may be changed. */
    setPolishing(now: boolean): void {
      isPolishing = now;
      holdLock();
    },

    close: () => stopHold(),
  };
}
export type DraftChanges = ReturnType<typeof draftChanges>;
