import { writtenIn } from '@/core/texts/texts';
import { network } from '@/platform/network/network';
import type { CommandMatch } from '@/records/voiceCommand';

import { argumentText } from './argumentText';
import type { CommandContext, CommandResult } from './command.types';
import { courtesyTexts } from './courtesyTexts';

/** Answers "thanks", refusals and remarks, which ask for nothing, and what travellers do by hand. Null for any other request. */
export function answerCourtesy(
  { command, args }: CommandMatch,
  { language }: CommandContext,
): CommandResult | null {
  const isSearchedOffline = args?.courtesy === 'nearby' && !network.state().online;
  const kind = isSearchedOffline ? 'nearby_offline' : args?.courtesy;
  const key = `courtesy.${kind}` as keyof typeof courtesyTexts.rows;
  return Object.hasOwn(courtesyTexts.rows, key)
    ? {
        success: true,
        command,
        responseText: writtenIn(language, () => courtesyTexts.t(key)),
        // "Is there a supermarket nearby?"
        ...(!!args?.place && { help: { place: argumentText(args.place) } }),
      }
    : null;
}
