import type { Href } from 'expo-router';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { hasScreen } from '@/core/ui/hasScreen';
import { pushOnce } from '@/core/ui/pushOnce';
import type { VoiceCommandType } from '@/records/voiceCommand';

import type { CommandResult } from '../commands/command.types';
import { commandTexts } from '../commands/commandTexts';
import { classifyVoiceFailure } from '../commands/voiceFailure';

type TextKey = keyof typeof commandTexts.rows;

export const refused = (command: VoiceCommandType, why: TextKey): CommandResult => ({
  success: false,
  command,
  error: commandTexts.t(why, { command }),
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

/** Opens a screen. One that this version of the app doesn't have yet is announced instead. */
export function openScreen(
  command: VoiceCommandType,
  path: string,
  params?: Record<string, string> | null,
): CommandResult {
  if (!hasScreen(path)) return refused(command, 'common.voice_cmd_coming_soon');
  pushOnce((params ? { pathname: path, params } : path) as Href);
  return { success: true, command, navigatedTo: path };
}
