import { clock } from '@/platform/clock/clock';

import type { CommandHistoryEntry } from '../history/commandHistory.types';

/** What was said longer ago has nothing to do with a new request. */
const CONTEXT_MAX_AGE_MS = 30 * 60_000;

export interface Recency {
  now?: number;
  maxAgeMs?: number;
}

/** A phone's clock can be set back: an entry of the future is none to go by. */
export const isRecent = (
  at: unknown,
  { now = clock.now(), maxAgeMs = CONTEXT_MAX_AGE_MS }: Recency = {},
): boolean => typeof at === 'number' && at <= now && now - at <= maxAgeMs;

/** The newest first, as they stand in the history. */
export const recentEntries = (
  history: readonly CommandHistoryEntry[],
  recency?: Recency,
): CommandHistoryEntry[] => history.filter((entry) => isRecent(entry?.timestamp, recency));
