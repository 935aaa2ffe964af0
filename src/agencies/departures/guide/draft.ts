import { clock } from '@/platform/clock/clock';
import { randomUUID } from '@/platform/storage/uuid';

import type { GroupLetter } from '../departureCalls';

/** What a guide is writing, with the letter that was sent of it and had no answer. */
export interface Draft {
  text: string;
  unanswered?: GroupLetter & { at: number };
}

export const NOTHING_WRITTEN: Draft = { text: '' };

/** By then the group is at the next stop, where another bus comes. */
const SAME_LETTER_MS = 5 * 60_000;

/**
 * The letter that a press sends. Pressed again for want of an answer, the same words are the same
 * letter; those of a new draft, or of a while later, are another one.
 */
export function letterOf({ text, unanswered }: Draft): GroupLetter {
  const body = text.trim();
  const isSame = unanswered?.body === body && clock.isWithin(SAME_LETTER_MS, unanswered.at);
  return { body, client_key: isSame ? unanswered.client_key : randomUUID() };
}
