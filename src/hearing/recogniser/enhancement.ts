import { speechEngine } from '@/platform/hearing/speechEngine';
import type { SoundEnhancer } from '@/platform/hearing/speechEngine.types';

const MODEL = { source: 'asset', path: 'models/gtcrn' } as const;

/** Made at first use, and asked for once in a run when there is none. */
let enhancer: Promise<SoundEnhancer | null> | null = null;

const find = () =>
  (enhancer ??= speechEngine.enhancer(MODEL, 1).catch((error) => {
    console.warn('[SpeechEnhancement] createEnhancement failed:', error);
    return null;
  }));

/** The recording without its noise, in a file beside it; or the recording itself. */
export async function enhanceWavFile(wav: string): Promise<string> {
  const found = await find();
  if (!found) return wav;
  const clear = wav.replace(/\.wav$/i, '.enh.wav');
  try {
    await found.enhance(wav, clear);
    return clear;
  } catch (error) {
    console.warn('[SpeechEnhancement] enhanceFile failed:', error);
    return wav;
  }
}
