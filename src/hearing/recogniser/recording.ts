import { series } from '@/core/tools/series';
import { voiceCapture } from '@/platform/hearing/voiceCapture';
import type { Capture, CaptureSource } from '@/platform/hearing/voiceCapture.types';
import { resetAudioSession } from './audioSession';
import { emitMicLevel } from './micLevel';

/** What the speech models hear. */
const RATE = 16_000;

/** The microphone takes part in one recording at a time; its steps never overlap. */
const inOrder = series();
let current: Capture | null = null;

async function end<T>(capture: Capture, how: 'stop' | 'cancel'): Promise<T | null> {
  if (capture !== current) return null;
  current = null;
  try {
    return ((await capture[how]()) ?? null) as T | null;
  } catch (error) {
    console.error('[SherpaSTT] stop recording failed:', error);
    return null;
  } finally {
    emitMicLevel(0);
    resetAudioSession();
  }
}

/**
 * Switches the microphone on. A recording that still runs is dropped. Once it has ended, by its own
 * hand or the next one's, `stop` answers null and `cut` fails.
 */
export const startRecording = (source: CaptureSource = 'recognition'): Promise<Capture> =>
  inOrder(async () => {
    if (current) await end(current, 'cancel');
    const capture = await voiceCapture.start({ source, rate: RATE, onLevel: emitMicLevel });
    current = capture;
    return {
      cut: () =>
        inOrder(async () => {
          if (capture !== current) throw new Error('The recording has ended');
          return capture.cut();
        }),
      stop: () => inOrder(() => end<string>(capture, 'stop')),
      cancel: () => inOrder(async () => void (await end(capture, 'cancel'))),
    };
  });

export const isRecording = (): boolean => current !== null;
