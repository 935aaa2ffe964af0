import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { languageLabel } from '@/core/languages/languageCatalog';
import { checkTurnLanguage } from '@/hearing/turns/checkTurnLanguage';
import { hearWords } from '@/hearing/turns/hearWords';
import { MicrophoneRefusedError } from '@/hearing/turns/speechErrors';
import { voiceToGet } from '@/hearing/turns/voiceToGet';

import { dictationTexts } from './dictationTexts';

export interface DictationNote {
  /** Names the language when it was not the chosen one. */
  heard?: string;
  error?: string;
  /** The microphone isn't allowed. */
  isRefused?: boolean;
  /** The language that this phone could hear without a network once its voice is downloaded. */
  voiceToGet?: string;
}

interface DictationEvents {
  /** Everything heard so far, and the words at its end that may still change. */
  onText(text: string, liveTail: string): void;
  /** It listens no more, and finds out what was said in which language. */
  onHeard(): void;
  /** Comes once, unless it was cancelled. `text` is empty when nobody has spoken. */
  onEnd(end: { text: string } & DictationNote): void;
}

export interface Dictation {
  stop(): void;
  cancel(): void;
}

async function whyUnheard(error: Error): Promise<DictationNote> {
  const missing = await voiceToGet(error);
  if (missing) return { voiceToGet: missing };
  return {
    error: getNetworkErrorMessage(error, dictationTexts.t('audio.start_error')),
    isRefused: error instanceof MicrophoneRefusedError,
  };
}

/** Writes down what is said until it is stopped, and finds out if it was another language. */
export function dictate(language: string, { onText, onHeard, onEnd }: DictationEvents): Dictation {
  let dropped = false;
  let unheard: Error | undefined;
  const { capture, soFar } = hearWords(language, {
    onText,
    onUnavailable: (error) => (unheard = error),
    onFinished: () => void finished(),
  });

  async function finished(): Promise<void> {
    const text = soFar();
    if (!dropped) onHeard();
    const corrected = await checkTurnLanguage(capture.takeAudio(), language);
    const note = corrected
      ? { heard: languageLabel(corrected.code) }
      : unheard && (await whyUnheard(unheard));
    if (!dropped) onEnd({ text: corrected?.text ?? text, ...note });
  }

  return {
    stop: () => capture.stop(),
    cancel() {
      dropped = true;
      capture.cancel();
    },
  };
}
