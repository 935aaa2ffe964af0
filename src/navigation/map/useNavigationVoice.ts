import { useEffect, useEffectEvent, useState } from 'react';

import { getLanguageCode } from '@/speaking/audioGuide';
import { tellPhoneIsSilent } from '@/speaking/tellPhoneIsSilent';
import { ttsProvider } from '@/speaking/ttsProvider';
import { useSilentMode } from '@/speaking/useSilentMode';

import type { NavigationEngine, NavigationState } from '../engine/navigationEngine';
import { createPrompts } from '../engine/prompts';

/** They keep order between scripts on a screen, and mean nothing to a voice. */
const MARKS = /[\u200e\u200f\u2066-\u2069]/g;

/** With the phone's own voice, which begins at once. */
function say(text: string): void {
  ttsProvider
    .speak(text.replace(MARKS, ''), { backend: 'system', language: getLanguageCode(), rate: 1 })
    .catch((error) => console.warn('[useNavigationVoice] Nothing was said:', error));
}

/** Says what a passenger would. A phone that is silent stays so, and tells why once. */
export function useNavigationVoice(
  engine: NavigationEngine,
  isOn: boolean,
  /** Where no road leads on. */
  lastMileText: (state: NavigationState) => string | null,
): void {
  const { isSilent } = useSilentMode();
  const isHeard = isOn && !isSilent;
  const [prompt] = useState(() => createPrompts(say));
  const follow = useEffectEvent(() => prompt(engine.getState(), lastMileText(engine.getState())));
  useEffect(() => {
    if (!isHeard) return;
    follow();
    const forget = engine.subscribe(() => follow());
    return () => {
      forget();
      void ttsProvider.stop();
    };
  }, [engine, isHeard]);
  useEffect(() => {
    if (isOn && isSilent) tellPhoneIsSilent();
  }, [isOn, isSilent]);
}
