import { poll } from '@/core/tools/poll';
import type { TripDraft, TripDraftStatus } from '@/records/draft';

import { isDraftBusy } from '../draft/modifyMode';

const POLL_MS = 2000;
const POLLS = 150;
const ignore = () => undefined;

interface Run {
  ask: () => Promise<TripDraftStatus>;
  /** The draft as the run has left it so far. */
  draft: () => TripDraft;
  /** Takes the draft with what the backend tells of it. */
  onProgress: (draft: TripDraft) => void;
  /** Called once, after the last progress. */
  onOver: () => void;
  /** It takes too long, or the network is gone. */
  onGiveUp: () => void;
}

/** A status holds the whole draft as soon as the new days can be shown. */
function withStatus(draft: TripDraft, answer: TripDraftStatus): TripDraft {
  const { new_messages: _messages, has_valid_json: _valid, ...told } = answer;
  if (told.finishing?.draft_ready === true) return { ...told, id: told.id ?? draft.id };
  // None yet: the assistant hasn't begun.
  if (!told.status || told.status === draft.status) return draft;
  const { status, rejection_reason, rejection_help } = told;
  return { ...draft, status, rejection_reason, rejection_help };
}

/** Asks how far the assistant is until it is done. Answers what ends that sooner. */
export function followRun({ ask, draft, onProgress, onOver, onGiveUp }: Run): () => void {
  let asked = 0;
  let newest = 0;
  return poll(
    POLL_MS,
    () => ({
      pollFn: async () => ({ turn: ++asked, answer: await ask() }),
      shouldStop({ turn, answer }) {
        // A later question was answered sooner.
        if (turn < newest) return false;
        newest = turn;
        const next = withStatus(draft(), answer);
        onProgress(next);
        const over = !isDraftBusy(next);
        if (over) onOver();
        return over;
      },
      onError: ignore,
      maxAttempts: POLLS,
      onMaxAttempts: onGiveUp,
    }),
    ignore,
  );
}
