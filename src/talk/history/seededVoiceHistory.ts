/*
 * Makes up a history of numbered turns and puts it in place of the traveller's own, through the
 * store that keeps the real one.
 */
import { clock } from '@/platform/clock/clock';

import { commandHistory } from './commandHistory';
import type { CommandHistoryEntry } from './commandHistory.types';

const MINUTE = 60_000;

/** For developers: so many numbered turns, a minute apart. The newest comes first. */
export const seededVoiceHistory = (count: number, now = clock.now()): CommandHistoryEntry[] =>
  Array.from({ length: Math.max(0, count) || 0 }, (_, i) => ({
    id: `seed-${count - i}`,
    text: `Seeded question ${count - i}: What is there to see in Lisbon?`,
    command: 'AnswerQuestion',
    success: true,
    timestamp: now - i * MINUTE,
    answer: `Seeded answer ${count - i}: The castle in the morning, and the tower of Belém before sunset.`,
  }));

/**
 * The rule ignores the entries it is handed, so a count of 0 empties the history, and the result
 * is saved.
 */
export const seedVoiceHistory = (count: number): Promise<void> =>
  commandHistory.change(() => seededVoiceHistory(count));
