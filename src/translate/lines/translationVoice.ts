import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { createSentenceVoice } from '@/speaking/sentenceVoice';
import { ttsProvider } from '@/speaking/ttsProvider';

/** A little slower than usual: the listener can't know what comes. */
const RATE = 0.9;

interface Surroundings {
  isMuted: () => boolean;
  isSilent: { call: () => boolean | undefined };
  silentAlert: { call: () => void };
}

/** Speaks translations, unless they are muted or the phone is silent. */
export function createTranslationVoice({ isMuted, isSilent, silentAlert }: Surroundings) {
  let hasToldOfSilence = false;
  const voice = createSentenceVoice({
    rate: RATE,
    isMuted,
    isSilenced: () => isSilent.call() ?? false,
    onSilentBlocked() {
      if (!hasToldOfSilence) silentAlert.call();
      hasToldOfSilence = true;
    },
    // Whoever listens goes on while the phone speaks.
    isMicCapturing: () => false,
    subscribe: () => () => {},
  });
  const silence = () => void ttsProvider.stop().catch(() => undefined);

  return {
    /** A translation that is still growing. */
    begin: (language: string) => voice.begin({ language: () => speechLanguageFor(language) }),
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
