import { getLanguageCode, stop as stopSpeech } from './audioGuide';
import { createSpeechQueue, type SpeechQueueContext } from './speechQueue';
import { stripMarkdownForTTS } from './spokenText';
import { StreamingTtsChunker } from './streamingChunker';

const RATE = 1.1;

interface AnswerVoiceOptions extends Pick<
  SpeechQueueContext,
  'isMuted' | 'isSilenced' | 'isMicCapturing' | 'subscribe'
> {
  onChange: (isSpeaking: boolean) => void;
}

/**
 * Speaks one answer at a time, from its first sentence on. An answer that was stopped or replaced
 * is never heard again, also when more of it is still being written.
 */
export function createAnswerVoice({ onChange, ...present }: AnswerVoiceOptions) {
  // A long answer is written much faster than it is spoken.
  const queue = createSpeechQueue({ maxDeferredAgeMs: Infinity });
  let epoch = 0;
  let isSpeaking = false;
  let last = { text: '', language: undefined as string | undefined };

  function change(next: boolean): void {
    if (isSpeaking === next) return;
    isSpeaking = next;
    onChange(next);
  }

  async function stop(): Promise<void> {
    epoch++;
    queue.reset();
    if (!isSpeaking) return;
    change(false);
    await stopSpeech();
  }

  /** `isAsked`: the traveller wants to hear it, whatever is muted. */
  function begin(language: () => string | undefined, isAsked = false) {
    void stop();
    const mine = epoch;
    const isCurrent = () => epoch === mine;
    const context: SpeechQueueContext = {
      ...present,
      getEpoch: () => epoch,
      isMuted: () => !isAsked && present.isMuted(),
      isSilenced: () => !isAsked && present.isSilenced(),
      onSilentBlocked: () => {},
    };
    const maySpeak = () => isCurrent() && !context.isMuted() && !context.isSilenced();
    const chunker = new StreamingTtsChunker({
      onChunk(sentence) {
        const text = stripMarkdownForTTS(sentence);
        if (!text) return;
        change(true);
        queue.enqueue(text, getLanguageCode(language()), RATE, context);
      },
    });
    return {
      /** Takes the whole answer so far, and speaks its finished sentences. */
      part: (text: string): void => void (maySpeak() && chunker.handlePartial(text)),
      /** Speaks what is left, which is everything when no part came before. */
      end(text: string): void {
        if (text) last = { text, language: language() };
        if (maySpeak()) chunker.finish(text);
        queue.afterQueued(() => void (isCurrent() && change(false)));
      },
      /** It has come to nothing. */
      drop: (): void => void (isCurrent() && stop()),
    };
  }

  function say(text: string, language?: string): void {
    if (text.trim()) begin(() => language, true).end(text);
  }

  return {
    begin,
    stop,
    /** Aloud in any case. */
    say,
    /** The last answer, also when it was muted. */
    replay: () => say(last.text, last.language),
  };
}

export type AnswerVoice = ReturnType<typeof createAnswerVoice>;
