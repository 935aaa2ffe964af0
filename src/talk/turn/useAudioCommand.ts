import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useSilentMode } from '@/speaking/useSilentMode';
import type { AudioCommand, AudioCommandOptions } from './audioCommand.types';
import { audioCommandService } from './audioCommandService';
import { createCommandTurns } from './commandTurns';

const service = {
  subscribe: audioCommandService.onStateChange,
  getState: audioCommandService.getState,
};

/** What a screen needs to be spoken to and to answer. */
export function useAudioCommand(options: AudioCommandOptions = {}): AudioCommand {
  const [turns] = useState(createCommandTurns);
  const { isSilent } = useSilentMode();
  useEffect(() => turns.use({ ...options, isSilent }));
  useEffect(() => void turns.readPermission(), [turns]);
  const state = useStore(service);
  const isActive = state !== 'idle' && state !== 'error';
  return { ...useStore(turns.store), ...turns.actions, state, isActive };
}
