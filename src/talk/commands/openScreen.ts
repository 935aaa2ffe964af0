import type { Href } from 'expo-router';

import { hasScreen } from '@/core/ui/hasScreen';
import { pushOnce } from '@/core/ui/pushOnce';
import type { VoiceCommandType } from '@/records/voiceCommand';

import type { CommandResult } from './command.types';
import { refused } from './results';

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
