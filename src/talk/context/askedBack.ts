/*
 * Holds the newest history entry and, if that request failed only for want of a place, merges the
 * next text into it. setAskedBackFromHistory has to run first, or completedByAnswer has nothing to
 * complete and returns null.
 */
import { matchAnswer } from '@/sentences/matchRequest';
import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandHistoryEntry } from '../history/commandHistory.types';
import { isRecent } from './recentEntries';
import { lacksPlace } from './recentEntities';

let newest: CommandHistoryEntry | undefined;

export function setAskedBackFromHistory([first]: readonly CommandHistoryEntry[]): void {
  newest = first;
}

/** Completes the last request when it was asked back "Which place?", and this names one. */
export function completedByAnswer(text: string): CommandMatch | null {
  const { matchResult, success, errorKind, needsLogin, timestamp } = newest ?? {};
  const wasAsked = matchResult && !success && !errorKind && !needsLogin && isRecent(timestamp);
  const place = wasAsked && lacksPlace(matchResult) && matchAnswer(text);
  if (!place) return null;
  const { command, args } = matchResult;
  // A planned trip takes its place as region and the whole answer as query.
  const said = command === 'PlanTrip' ? { query: text, region: place.destination } : place;
  // The answer is spread last, so it replaces a leftover "there".
  return { command, args: { ...args, ...said }, originalText: text };
}
