import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import type { TextParameters } from '@/core/texts/texts';
import type { VoiceCommandType } from '@/records/voiceCommand';

import type { CommandResult } from './command.types';
import { commandTexts } from './commandTexts';
import { classifyVoiceFailure } from './voiceFailure';

type TextKey = keyof typeof commandTexts.rows;

export const refused = (
  command: VoiceCommandType,
  why: TextKey,
  parameters?: TextParameters,
): CommandResult => ({
  success: false,
  command,
  error: commandTexts.t(why, { command, ...parameters }),
});

/** `otherwise` is said where the failure has no words of its own. */
export const failed = (
  command: VoiceCommandType,
  error: unknown,
  otherwise: TextKey,
): CommandResult => ({
  success: false,
  command,
  error: getNetworkErrorMessage(error, commandTexts.t(otherwise)),
  errorKind: classifyVoiceFailure(error),
});
