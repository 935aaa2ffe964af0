import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandResult } from './command.types';
import { courtesyTexts } from './courtesyTexts';

/** Answers "thanks", "never mind" and refusals, which ask for nothing. Null for any other request. */
export function answerCourtesy({ command, args }: CommandMatch): CommandResult | null {
  const key = `courtesy.${args?.courtesy}`;
  return Object.hasOwn(courtesyTexts.rows, key)
    ? {
        success: true,
        command,
        responseText: courtesyTexts.t(key as keyof typeof courtesyTexts.rows),
      }
    : null;
}
