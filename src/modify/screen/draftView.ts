import { resolveDraftDays } from '../draft/draftDays';
import {
  dayFinishStates,
  finishingChanges,
  finishingTaskDays,
  hasNuviReport,
} from '../draft/finishing';
import { resolveModifyMode } from '../draft/modifyMode';
import type { NuviPhase } from '../draft/nuviReport';
import type { DraftEditorState } from '../editor/editorState';

interface Around {
  /** Wishes in the tray. */
  queuedCount: number;
  /** The assistant checks the trip after planning it. */
  isPolished: boolean;
}

/** What the screen makes of the draft and of what is being done with it. */
export function draftView(state: DraftEditorState, { queuedCount, isPolished }: Around) {
  const { draft, preference, doing, following, behind, lockHeld, lastRun } = state;
  const isSending = doing === 'send' || following;
  const mode = resolveModifyMode({ draft, preference, queuedCount, sending: isSending });
  const isBusy = doing === 'save' || doing === 'reset';
  const isResult = mode.mode === 'ai_result';
  const isFinishing = mode.mode === 'finishing';
  const isLocked = isPolished || lockHeld;

  let phase: NuviPhase | null = null;
  if (mode.mode === 'running' && !isBusy) phase = 'running';
  else if (isFinishing) phase = 'finishing';
  else if (isResult && (lastRun === 'done' || hasNuviReport(draft))) phase = 'done';

  const { days } = resolveDraftDays(draft, preference);
  const updated = draft?.updated_days?.length ? draft.updated_days : finishingTaskDays(draft);
  return {
    mode,
    phase,
    days,
    isBusy,
    /** Out of reach while the backend works. */
    isDimmed: mode.mode === 'running' || isBusy,
    /** The assistant is polishing the trip. */
    isLocked,
    isLockedForEdits: isLocked || isFinishing,
    /** Stops may be edited by hand, once the last edit is shown. */
    isManualEnabled: mode.manualEnabled && !isLocked && !behind,
    marks: {
      updated: isResult || isFinishing ? updated : [],
      finishing: dayFinishStates(draft, days),
      changes: finishingChanges(isResult || isFinishing ? draft : null),
    },
  };
}
