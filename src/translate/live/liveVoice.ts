/*
 * Builds the live voice, which asks the shared state whether it is muted and takes its other
 * functions from the hooks.
 */
import { createTranslationVoice } from '../lines/translationVoice';
import { hooks } from './hooks';
import { liveState } from './liveState';

export const liveVoice = createTranslationVoice({
  isMuted: () => liveState.state.ttsMuted,
  ...hooks,
});
