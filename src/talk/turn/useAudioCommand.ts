/*
 * Joins a screen to one set of command turns. Settings go into the turns after each render, while
 * the service's state and the turns' store come back out together with the turns' actions.
 */
import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useOnReturn } from '@/core/ui/useOnReturn';
import { useSilentMode } from '@/speaking/useSilentMode';
import type { AudioCommand, TurnSettings } from './audioCommand.types';
import { audioCommandService } from './audioCommandService';
import type { CommandTurns } from './commandTurns';

/**
 * Kept outside the hook so that useStore is handed the same object on every render.
 */
const service = {
  subscribe: audioCommandService.onStateChange,
  getState: audioCommandService.getState,
};

/** What a screen needs to be spoken to and to answer. */
export function useAudioCommand(
  turns: CommandTurns,
  settings: Omit<TurnSettings, 'isSilent'>,
): AudioCommand {
  const { isSilent } = useSilentMode();
  // There is no dependency list on purpose of freshness: the turns hold what the latest render was
  // given.
  useEffect(() => turns.use({ ...settings, isSilent }));
  useEffect(() => void turns.readPermission(), [turns]);
  // The phone's settings may have been changed meanwhile.
  useOnReturn(() => void turns.readPermission());
  const state = useStore(service);
  const isActive = state !== 'idle' && state !== 'error';
  return { ...useStore(turns.store), ...turns.actions, state, isActive };
}
