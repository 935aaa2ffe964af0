import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { createSentenceVoice } from '@/speaking/sentenceVoice';
import type { SpeechQueueContext } from '@/speaking/speechQueue';

import { silence } from './speakText';

/** A little slower than usual: the listener can't know what comes. */
export const RATE = 0.9;

interface Surroundings {
  isMuted: () => boolean;
  isSilent: { call: () => boolean | undefined };
  silentAlert: { call: () => void };
  /** Of everything that silence holds back; else once. */
  tellsAgain?: boolean;
  /** What has waited longer is no longer said. */
  maxDeferredAgeMs?: number;
  /** What is said waits for it. Without it, whoever listens goes on while the phone speaks. */
  microphone?: Pick<SpeechQueueContext, 'isMicCapturing' | 'subscribe'>;
}

const neverInTheWay = { isMicCapturing: () => false, subscribe: () => () => {} };

/** Speaks translations, unless they are muted or the phone is silent. */
export function createTranslationVoice({
  isMuted,
  isSilent,
  silentAlert,
  tellsAgain = false,
  maxDeferredAgeMs,
  microphone = neverInTheWay,
}: Surroundings) {
  let hasToldOfSilence = false;
  const voice = createSentenceVoice({
    rate: RATE,
    maxDeferredAgeMs,
    isMuted,
    isSilenced: () => isSilent.call() ?? false,
    onSilentBlocked() {
      if (tellsAgain || !hasToldOfSilence) silentAlert.call();
      hasToldOfSilence = true;
    },
    ...microphone,
  });

  return {
    /** A translation that is still growing. */
    begin: (language: string, rate = RATE) =>
      voice.begin({ voiced: (text) => [{ text, language: speechLanguageFor(language) }], rate }),
    /** Ends when all that was begun has been heard or stopped. */
    afterSpeech: () => new Promise<void>((done) => voice.afterQueued(done)),
    /** Nothing that was begun so far is heard any more. */
    stop(): void {
      hasToldOfSilence = false;
      voice.drop();
      silence();
    },
    /** What sounds right now; what follows is heard again. */
    silence,
  };
}
