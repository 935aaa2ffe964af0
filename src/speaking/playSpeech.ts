import { clock } from '@/platform/clock/clock';
import type { LoadedVoices, VoiceSettings } from '@/platform/speaking/voiceEngine.types';

/** What the phone's player needs beyond the length of the sound. */
const LAST_SOUND = 500;

export interface PlayingSpeech {
  /** Ends when the last sound was heard, and at once with a stop. */
  done: Promise<void>;
  /** Ends when the voices can say something else. */
  stop(): Promise<void>;
}

/** Plays a text while it is being made: it is heard from its first sentence on. */
export function playSpeech(
  voices: LoadedVoices,
  text: string,
  settings: VoiceSettings,
): PlayingSpeech {
  const writes: Promise<void>[] = [];
  let samples = 0;
  let begun = 0;
  let isStopped = false;
  let stopWaiting = () => {};
  const stopped = new Promise<void>((done) => (stopWaiting = done));
  const opened = voices.startPlayer();

  /** The player is never closed while it still takes samples. */
  const closePlayer = async () => {
    await Promise.allSettled([opened, ...writes]);
    await voices.stopPlayer().catch(() => undefined);
  };

  const make = async () => {
    await opened;
    if (isStopped) return;
    await voices.generate(text, settings, (piece) => {
      if (isStopped || !piece.length) return;
      begun ||= clock.running();
      samples += piece.length;
      const write = voices.write(piece);
      write.catch((error) => console.warn('[VoiceGroup] Write error:', error));
      writes.push(write);
    });
  };

  const made = make();
  const play = async () => {
    try {
      await made;
      const end = begun + (samples / voices.sampleRate) * 1000 + LAST_SOUND;
      if (!samples || isStopped) return;
      await new Promise<void>((goOn) => {
        const endWait = clock.after(end - clock.running(), goOn);
        void stopped.then(() => (endWait(), goOn()));
      });
    } finally {
      if (!isStopped) await closePlayer();
    }
  };
  return {
    done: Promise.race([stopped, play()]),
    async stop() {
      isStopped = true;
      stopWaiting();
      await Promise.all([voices.cancel().catch(() => undefined), closePlayer()]);
      await made.catch(() => undefined);
    },
  };
}
