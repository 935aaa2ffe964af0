import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { clock } from '@/platform/clock/clock';

import { VOICE_CATALOG, VOICE_VERSIONS } from '../voiceCatalog';
import { preloadVoices } from '../voiceEngineInMemory';
import { voiceModelManager } from '../voiceModelManager';

/** The screen is drawn before the voices take the processor. */
const DRAWING = 100;

const followed = {
  subscribe: voiceModelManager.onStateChange,
  getState: voiceModelManager.getState,
};

/** Whether every voice can speak. Those that stand first are in memory before they are asked to. */
export function useVoicePack() {
  const pack = useStore(followed);
  const [isKnown, setIsKnown] = useState(false);
  useEffect(() => void voiceModelManager.initialize().then(() => setIsKnown(true)), []);

  const isReady =
    pack.engineState === 'ready' &&
    VOICE_VERSIONS.every((version) => pack.downloadedModelVersions[version]);
  useEffect(() => {
    if (isReady)
      return clock.after(DRAWING, () => void preloadVoices(VOICE_CATALOG[0].modelVersion));
  }, [isReady]);

  return { pack, isKnown, isReady };
}
