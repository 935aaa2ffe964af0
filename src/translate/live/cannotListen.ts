/*
 * Sorts a listening failure into one of two state fields: without a message it becomes
 * speechUnavailable and carries the language, with one it becomes listeningError.
 */
import type { Speaker } from '../kept/liveSession.types';
import { hearingProblem } from '../lines/hearingProblem';
import type { LiveTranslationState } from './liveState';

/** What a conversation shows when nobody could be heard. */
export function cannotListen(
  speaker: Speaker,
  language: string,
  error: Error,
): Partial<LiveTranslationState> {
  const problem = hearingProblem(error);
  return problem.message === undefined
    ? { speechUnavailable: { speaker, language, ...problem } }
    : { listeningError: { speaker, ...problem } };
}
