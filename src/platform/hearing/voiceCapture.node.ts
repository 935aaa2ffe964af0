import { writeClip } from './pcmRecorder';
import type { CaptureOptions, VoiceCapture } from './voiceCapture.types';
import { pcm16ToWav } from '../sound/wav';

/** For tests: what the microphone hears next, clip by clip, and how it is used. */
export const microphone = {
  sounds: [] as Int16Array[],
  fails: null as Error | null,
  isOn: false,
  starts: [] as CaptureOptions[],
};

/** A second of silence and then of a voice. */
export const spokenSound = Int16Array.from({ length: 32_000 }, (_, i) =>
  i < 16_000 ? 0 : 8000 * Math.sin(i / 9),
);

async function heard(rate: number): Promise<string | null> {
  const sound = microphone.sounds.shift();
  return sound ? writeClip(pcm16ToWav(sound, rate)) : null;
}

export const voiceCapture: VoiceCapture = {
  isAvailable: () => true,
  async start(options) {
    if (microphone.fails) throw microphone.fails;
    microphone.starts.push(options);
    microphone.isOn = true;
    const off = () => (microphone.isOn = false);
    return {
      async cut() {
        if (microphone.fails) throw microphone.fails;
        return heard(options.rate);
      },
      stop: () => heard(options.rate).finally(off),
      cancel: async () => void off(),
    };
  },
};
