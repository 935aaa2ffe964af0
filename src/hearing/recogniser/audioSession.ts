import { audioMode } from '@/platform/sound/audioMode';
import { ensureAudibleVolume } from './audibleVolume';

let configured = false;
let changes = 0;

/** Makes spoken output heard: cheap enough to be asked before everything that is said. */
export async function configureAudioSession(): Promise<void> {
  if (configured) return;
  const begun = changes;
  try {
    await audioMode.playback();
    // The microphone may have been switched on meanwhile.
    configured = begun === changes;
    void ensureAudibleVolume();
  } catch (error) {
    const reason = error instanceof Error ? error.message : 'Unknown error';
    console.error('[AudioSession] Failed to configure audio session:', reason);
  }
}

/** For whatever has changed the phone's audio mode. */
export function resetAudioSession(): void {
  configured = false;
  changes++;
}
