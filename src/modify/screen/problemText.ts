/*
 * Picks one message for a failed action by precedence: a changed plan speaks for itself, then
 * comes a lock, then the network's explanation, with the words for the action itself as the
 * fallback.
 */
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import type { TextParameters } from '@/core/texts/texts';
import { lockMessage } from '@/plan/postPlan/postPlanLines';
import type { postPlanTexts } from '@/plan/postPlan/postPlanTexts';
import type { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import type { DraftEditorState } from '../editor/editorState';
import { PlanChanged } from '../editor/planChanged';
import type { modifyTripTexts } from './modifyTripTexts';

type Problem = NonNullable<DraftEditorState['problem']>;
type Key =
  | keyof typeof modifyTripTexts.rows
  | keyof typeof postPlanTexts.rows
  | keyof typeof tripTimingTexts.rows;
/** `useTexts(modifyTripTexts, postPlanTexts, tripTimingTexts)` */
type Say = (key: Key, parameters?: TextParameters) => string;

/**
 * `satisfies` turns a new kind of problem without words into a type error, and `as const` keeps
 * the values narrow enough to be keys for `t`.
 */
const WORDS = {
  load: 'user_trip_editor.failed_to_load_trip_data',
  refresh: 'user_trip_editor.failed_to_refresh_draft_data',
  send: 'modify.update_failed',
  save: 'modify.save_failed',
  reset: 'user_trip_editor.failed_to_discard',
  add: 'modify.add_failed',
  delete: 'modify.delete_failed',
  reorder: 'modify.reorder_failed',
  sea: 'at_sea.set_failed',
} as const satisfies Record<Problem['of'], unknown>;

/** Why something has failed, as far as anybody knows, or else what it was. */
export function problemText({ of, error }: Problem, t: Say): string {
  if (error instanceof PlanChanged) return error.message;
  // A failed 'sea' skips the network's wording: unless a lock is the cause, it gets its own text.
  return (
    lockMessage(error, t) ??
    (of === 'sea' ? t(WORDS.sea) : getNetworkErrorMessage(error, t(WORDS[of])))
  );
}
