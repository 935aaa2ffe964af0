import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { dictationTexts } from './dictationTexts';
import { languageLabel } from '@/core/languages/languageCatalog';
import { voiceToGet } from '@/hearing/turns/voiceToGet';
import { checkTurnLanguage } from '@/hearing/turns/checkTurnLanguage';
import { hearWords } from '@/hearing/turns/hearWords';
import { MicrophoneRefusedError } from '@/hearing/turns/speechErrors';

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
    const missing = unheard && (await voiceToGet(unheard));
    if (dropped) return;
    onEnd(
      corrected
        ? { text: corrected.text, heard: languageLabel(corrected.code) }
        : {
            text,
            ...(missing
              ? { voiceToGet: missing }
              : {
                  error:
                    unheard &&
                    getNetworkErrorMessage(unheard, dictationTexts.t('audio.start_error')),
                  isRefused: unheard instanceof MicrophoneRefusedError,
                }),
          },
    );
  }

  return {
    stop: () => capture.stop(),
    cancel() {
      dropped = true;
      capture.cancel();
    },
  };
}
