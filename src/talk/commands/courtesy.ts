import { writtenIn } from '@/core/texts/texts';
import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandContext, CommandResult } from './command.types';
import { courtesyTexts } from './courtesyTexts';

/** Answers "thanks", "never mind" and refusals, which ask for nothing. Null for any other request. */
export function answerCourtesy(
  { command, args }: CommandMatch,
  { language }: CommandContext,
): CommandResult | null {
  const key = `courtesy.${args?.courtesy}` as keyof typeof courtesyTexts.rows;
  return Object.hasOwn(courtesyTexts.rows, key)
    ? {
        success: true,
        command,
        responseText: writtenIn(language, () => courtesyTexts.t(key)),
      }
    : null;
}
