import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { pcmRecorder } from '@/platform/hearing/pcmRecorder';
import { shortSound } from '@/platform/sound/shortSound';
import type { LoadedVoices, VoiceSettings } from '@/platform/speaking/voiceEngine.types';

import type { PlayingSpeech } from './playSpeech';

/** The file has to be opened, and some phones never tell that it has ended. */
const PATIENCE = 2000;

/**
 * Makes a whole text before its first word is heard, and plays it as a file. Where `playSpeech` breaks
 * off or stutters, this tells whether the voices are at fault or the way in which they are played.
 */
export function playSoundFile(
  voices: LoadedVoices,
  text: string,
  settings: VoiceSettings,
): PlayingSpeech {
  let isStopped = false;
  let stopWaiting = () => {};
  const stopped = new Promise<void>((done) => (stopWaiting = done));

  async function play(): Promise<void> {
    const recorder = pcmRecorder(voices.sampleRate);
    let samples = 0;
    await voices.generate(text, settings, (piece) => {
      samples += piece.length;
      recorder.add(Float32Array.from(piece));
    });
    const file = isStopped ? null : await recorder.clip();
    if (!file) return;
    try {
      const sound = shortSound(await files.viewAddress(file));
      const length = (samples / voices.sampleRate) * 1000;
      await Promise.race([sound.play(), stopped, clock.wait(length + PATIENCE)]);
      await sound.remove();
    } finally {
      await files.remove(file);
    }
  }

  const played = play();
  return {
    done: Promise.race([stopped, played]),
    async stop() {
      isStopped = true;
      stopWaiting();
      await voices.cancel().catch(() => undefined);
      await played.catch(() => undefined);
    },
  };
}
