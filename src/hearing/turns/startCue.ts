import { clock } from '@/platform/clock/clock';
import { mediaVolume } from '@/platform/sound/mediaVolume';
import { shortSound } from '@/platform/sound/shortSound';
import type { ShortSound } from '@/platform/sound/shortSound.types';

const CUE_MAX_WAIT_MS = 500;

let cue: ShortSound | null = null;

/** A short tone that says: speak now. A silent phone stays silent. */
export async function playRecordingStartCue(): Promise<void> {
  if (!(await mediaVolume.ringsNormally().catch(() => true))) return;
  try {
    cue ??= shortSound(require('../../../assets/sounds/recording-start.wav'));
    await Promise.race([cue.play(), clock.wait(CUE_MAX_WAIT_MS)]);
    void cue.stop().catch(() => undefined);
  } catch (error) {
    console.warn('[RecordingStartCue] Could not play the start chime:', error);
  }
}
