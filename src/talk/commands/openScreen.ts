import { pushOnce } from '@/core/ui/pushOnce';
import type { VoiceCommandType } from '@/records/voiceCommand';

import type { CommandResult } from './command.types';

export function openScreen(
  command: VoiceCommandType,
  path: string,
  params?: Record<string, string> | null,
): CommandResult {
  pushOnce(params ? { pathname: path, params } : path);
  return { success: true, command, navigatedTo: path };
}
