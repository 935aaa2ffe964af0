import { getLanguageCode, stop as stopSpeech } from './audioGuide';
import { createSentenceVoice } from './sentenceVoice';
import type { SpeechQueueContext } from './speechQueue';
import { stripMarkdownForTTS } from './spokenText';
import { voicedParts } from './voicedParts';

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
  const voice = createSentenceVoice({
    ...present,
    onSilentBlocked: () => {},
    rate: RATE,
    // A long answer is written much faster than it is spoken.
    maxDeferredAgeMs: Infinity,
  });
  let isSpeaking = false;
  let last = { text: '', language: undefined as string | undefined };

  function change(next: boolean): void {
    if (isSpeaking === next) return;
    isSpeaking = next;
    onChange(next);
  }

  async function stop(): Promise<void> {
    voice.drop();
    if (!isSpeaking) return;
    change(false);
    await stopSpeech();
  }

  /** `isAsked`: the traveller wants to hear it, whatever is muted. */
  function begin(language: () => string | undefined, isAsked = false) {
    void stop();
    const answer = voice.begin({
      voiced: (sentence) =>
        voicedParts(sentence, getLanguageCode(language())).flatMap((part) => {
          const text = stripMarkdownForTTS(part.text);
          return text ? { ...part, text } : [];
        }),
      isAsked,
      onSentence: () => change(true),
    });
    return {
      /** Takes the whole answer so far, and speaks its finished sentences. */
      part: answer.part,
      /** Speaks what is left, which is everything when no part came before. */
      end(text: string): void {
        if (text) last = { text, language: language() };
        answer.end(text);
        voice.afterQueued(() => void (answer.isCurrent() && change(false)));
      },
      /** It has come to nothing. */
      drop: (): void => void (answer.isCurrent() && stop()),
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
