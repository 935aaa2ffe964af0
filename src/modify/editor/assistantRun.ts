import { hasNuviReport, isFinishingAbandoned } from '../draft/finishing';
import type { UserTripDraftsApi } from '../draft/userTripDraftsApi';
import type { DayCards } from './dayCards';
import type { EditorStore } from './editorState';
import { followRun } from './followRun';
import type { DraftRequest } from './request';

interface Parts {
  store: EditorStore;
  api: UserTripDraftsApi;
  cards: DayCards;
  request: DraftRequest;
  /** The draft has to be read, and the run concluded. */
  onOver: () => void;
}

/** The assistant's work on the draft: how far it is, and what has come of it. */
export function assistantRun({ store, api, cards, request, onOver }: Parts) {
  let stopLooking: (() => void) | null = null;

  function leave(): void {
    stopLooking?.();
    stopLooking = null;
  }

  return {
    isFollowed: () => !!stopLooking,

    follow(): void {
      stopLooking ??= followRun({
        ask: () => api.getDraftStatus(store.state.draft!.id),
        draft: () => store.state.draft!,
        onProgress(draft) {
          store.setState({ draft });
          cards.foldWritten(store.state);
        },
        onOver() {
          stopLooking = null;
          onOver();
        },
        onGiveUp() {
          stopLooking = null;
          const problem = { of: 'refresh', error: null } as const;
          store.setState({ following: false, behind: true, problem });
        },
      });
    },

    /** The run is over. Wishes that didn't come true go back into the tray. */
    async conclude(): Promise<void> {
      leave();
      const { draft, behind, following } = store.state;
      const isDone = draft?.status === 'updated' || isFinishingAbandoned(draft);
      const isRejected = draft?.status === 'rejected';
      const isSo = draft?.rejection_help?.kind === 'is_so';
      const query = await request.end({ isDone: isDone || isSo, isRejected: isRejected && !isSo });
      // The assistant has given up without a word.
      const isBrokenOff = following && !behind && !!query && !isDone && !isRejected;
      store.setState({
        following: false,
        ...(isBrokenOff && { problem: { of: 'send', error: null } }),
        lastRun: isDone ? 'done' : isRejected ? 'rejected' : null,
        rejection: isRejected
          ? { reason: draft.rejection_reason ?? null, help: draft.rejection_help, query }
          : null,
      });
      cards.endRun(store.state, { hasNews: isDone && !behind && !hasNuviReport(draft) });
    },

    leave,
  };
}
