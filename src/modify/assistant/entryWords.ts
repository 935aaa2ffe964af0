import type { TextParameters } from '@/core/texts/texts';

import type { finishingTexts } from '../draft/finishingTexts';
import { leftoverText } from '../draft/leftovers';
import type { assistantTexts } from './assistantTexts';
import type { ProgressEntry } from './progressLog';

type Key = keyof typeof assistantTexts.rows | keyof typeof finishingTexts.rows;
type Say = (key: Key, parameters?: TextParameters) => string;

/** What is read out of a line. A day that is still being written is part of the status line. */
export function entryWords(entry: ProgressEntry, t: Say): string | null {
  if (entry.kind === 'writing') return null;
  if (entry.kind !== 'day') return leftoverText(entry, t);
  const { day, title, added, removed } = entry;
  return t(title ? 'modify.nuvi_row_a11y' : 'modify.nuvi_row_untitled_a11y', {
    day,
    title,
    added,
    removed,
  });
}
