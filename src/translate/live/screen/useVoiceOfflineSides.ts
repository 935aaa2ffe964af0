/*
 * Joins what the phone can hear in both languages with the last failure and the network, and
 * derives a state for each side.
 */
import { useEffect } from 'react';

import { useOfflineSpeechStatus } from '@/hearing/capability/speechCapability';

import type { LiveTranslationState } from '../liveState';
import { liveTranslationService } from '../liveTranslationService';
import { voiceOfflineSide } from './voiceOfflineSide';

/** Both sides of the conversation. One that couldn't be heard gets another try with the network. */
export function useVoiceOfflineSides(state: LiveTranslationState, online: boolean) {
  const { userLanguage, otherLanguage, speechUnavailable } = state;
  const user = useOfflineSpeechStatus(userLanguage);
  const other = useOfflineSpeechStatus(otherLanguage);
  // Runs at first and whenever online changes, not when a failure arrives, so a failure that
  // happens while online stays visible.
  useEffect(() => {
    if (online) liveTranslationService.clearSpeechUnavailable();
  }, [online]);
  return {
    user: voiceOfflineSide('user', userLanguage, user, speechUnavailable, online),
    other: voiceOfflineSide('other', otherLanguage, other, speechUnavailable, online),
  };
}

export type VoiceOfflineSides = ReturnType<typeof useVoiceOfflineSides>;
