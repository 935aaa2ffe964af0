import { checkTurnLanguage, type TurnLanguageCheck } from '@/hearing/turns/checkTurnLanguage';
import { hearWords } from '@/hearing/turns/hearWords';
import { deleteFiles } from '@/hearing/turns/turnAudio';

export interface SpokenTurnEvents {
  /** Everything heard so far, and the words at its end that may still change. */
  onPartialResult?: (text: string, liveTail: string) => void;
  onSpeechUnavailable?: (error: Error) => void;
  /** The phone has stopped listening by itself. */
  onBrokenOff: () => void;
}

export interface SpokenWords {
  text: string;
  /** Set when it was another language than the chosen one. */
  correction: TurnLanguageCheck | null;
}

export interface SpokenTurn {
  /** Ends when the phone listens, or never will. */
  started: Promise<void>;
  /** The last words still arrive. */
  end(): Promise<SpokenWords>;
  cancel(): void;
}

/** Hears one request. */
export function hearTurn(language: string, events: SpokenTurnEvents): SpokenTurn {
  const { onPartialResult, onSpeechUnavailable, onBrokenOff } = events;
  let isEnding = false;
  let finish = () => {};
  const finished = new Promise<void>((done) => (finish = done));

  const { capture, started, soFar } = hearWords(language, {
    onText: (text, liveTail) => onPartialResult?.(text, liveTail),
    onUnavailable: onSpeechUnavailable,
    onFinished() {
      finish();
      if (isEnding) return;
      void deleteFiles(capture.takeAudio());
      onBrokenOff();
    },
  });

  return {
    started,
    async end() {
      isEnding = true;
      capture.stop();
      await finished;
      const text = soFar();
      const correction = await checkTurnLanguage(capture.takeAudio(), language);
      return { text: correction?.text ?? text, correction };
    },
    cancel() {
      capture.cancel();
      finish();
    },
  };
}
