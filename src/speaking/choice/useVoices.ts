import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';
import { clock } from '@/platform/clock/clock';

import { VOICE_CATALOG } from '../voiceCatalog';
import { preloadVoices } from '../voiceEngineInMemory';
import { voiceModelManager } from '../voiceModelManager';

/** The screen is drawn before the voices take the processor. */
const DRAWING = 100;

/** Whether every voice can speak. Those that stand first are in memory before they are asked to. */
export function useVoices() {
  const { loaded, models } = useStore(voiceModelManager.store);
  useEffect(() => void voiceModelManager.initialize(), []);
  const pack = voiceModelManager.together(models);
  const isReady = pack.status === 'ready';
  useEffect(() => {
    if (isReady)
      return clock.after(DRAWING, () => void preloadVoices(VOICE_CATALOG[0].modelVersion));
  }, [isReady]);
  return { pack, isKnown: loaded, isReady };
}
