import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { createSentenceVoice } from '@/speaking/sentenceVoice';
import { ttsProvider } from '@/speaking/ttsProvider';
import { hooks } from './hooks';
import { liveState } from './liveState';

/** A little slower than usual: the listener can't know what comes. */
const RATE = 0.9;

let hasToldOfSilence = false;

const voice = createSentenceVoice({
  rate: RATE,
  isMuted: () => liveState.state.ttsMuted,
  isSilenced: () => hooks.isSilent.call() ?? false,
  onSilentBlocked() {
    if (!hasToldOfSilence) hooks.silentAlert.call();
    hasToldOfSilence = true;
  },
  // The phone goes on listening to a guide while it speaks.
  isMicCapturing: () => false,
  subscribe: () => () => {},
});

const silence = () => void ttsProvider.stop().catch(() => undefined);

/** Speaks translations, unless the conversation is muted or the phone silent. */
export const liveVoice = {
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
