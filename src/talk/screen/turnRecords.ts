/*
 * Writes each outcome of a request into the command history and starts what goes on after it, such
 * as a trip being planned or a download. The writers share one path: build a reply from the
 * result, add the turn, and give back its id, which the conversation keeps as `lastId`. Importing
 * the module also derives the speech and conversation context from the history, and derives it
 * again whenever the history store changes.
 */
import { commandHistory } from '../history/commandHistory';
import type { CommandResult } from '../commands/command.types';
import { buildCommandReply } from '../replies/commandReply';
import { replyTexts } from '../replies/replyTexts';
import { createPlanRequests, type RequireConsent } from './planRequests';
import { rememberContext } from './rememberContext';

/**
 * Only for these commands is the response text kept as `answer`, the field that `playAgain` in the
 * conversation reads aloud. A turn of any other command has nothing to play.
 */
const SPOKEN_ANSWERS: readonly string[] = ['AnswerQuestion', 'DestinationAudioGuide'];

async function followDownload(id: string, { download }: Partial<CommandResult>): Promise<void> {
  if (!download) return;
  const { trackVoiceDownload } = await import('../downloads/voiceDownloads');
  trackVoiceDownload(id, download);
}

/**
 * What becomes of a result: a turn of the history, and what goes on below it. `text` is what the
 * traveller has said; each answers the id of the turn.
 */
export function createTurnRecords(history = commandHistory, plans = createPlanRequests()) {
  const { add } = history;

  return {
    plans,

    executed(text: string, result: CommandResult, requireConsent: RequireConsent): string {
      const { command, success, matchResult, responseText, errorKind, planQuery } = result;
      const { whomToCall } = result;
      const isPlan = command === 'PlanTrip' && success;
      // Asked before the turn is added: while another trip is planned, the request is recorded as
      // failed with that trip's name and returns early, so `plans.ask` is never reached for it.
      const busy = isPlan && plans.running();
      if (busy) {
        const name = busy.name || busy.label;
        const error = replyTexts.t('audio_reply.plan_trip_busy', { name });
        const reply = buildCommandReply({ command, success: false, error, whomToCall });
        return add({ text, command, success: false, matchResult, reply });
      }
      const answer = (SPOKEN_ANSWERS.includes(command) && responseText) || undefined;
      const reply = buildCommandReply(result);
      const id = add({ text, command, success, answer, matchResult, reply, errorKind });
      // Comes after `add` because the plan is begun under the turn's id, and `refuse` later finds
      // it by the same id. Without a `planQuery` the turn is recorded but no plan starts.
      if (isPlan && planQuery) plans.ask(id, planQuery, matchResult?.args ?? {}, requireConsent);
      // Not awaited, so the id is returned at once and the turn doesn't depend on the download
      // module being loaded.
      void followDownload(id, result);
      return id;
    },

    failed(text: string, error: string, result: Partial<CommandResult> = {}): string {
      const { command = 'Error', matchResult, errorKind, needsAssistant, whomToCall } = result;
      const reply = buildCommandReply({ command, success: false, error, whomToCall });
      const turn = { text, command, success: false, matchResult, reply, errorKind };
      const id = add({ ...turn, needsAssistant });
      void followDownload(id, result);
      return id;
    },

    loginNeeded(text: string, result: CommandResult): string {
      const { command, matchResult } = result;
      const reply = buildCommandReply({ ...result, needsLogin: true });
      return add({ text, command, success: false, matchResult, reply, needsLogin: true });
    },
  };
}

export type TurnRecords = ReturnType<typeof createTurnRecords>;

export const turnRecords = createTurnRecords();

const remember = () => rememberContext(commandHistory.store.state.entries);
commandHistory.store.subscribe(remember);
// Entries that were loaded before this module was first imported would otherwise stay out of the
// context until the history next changes.
remember();
