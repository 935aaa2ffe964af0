import { createSpeechQueue, type SpeechQueueContext } from './speechQueue';
import { StreamingTtsChunker } from './streamingChunker';
import type { VoicedPart } from './voicedParts';

interface SentenceVoiceOptions extends Omit<SpeechQueueContext, 'getEpoch'> {
  rate: number;
  /** What has waited longer is no longer said. */
  maxDeferredAgeMs?: number;
}

interface TextToSpeak {
  /** What is said of a sentence, by which voices. */
  voiced: (sentence: string) => VoicedPart[];
  /** In place of the usual one. */
  rate?: number;
  /** The listener wants to hear it, whatever is muted. */
  isAsked?: boolean;
  onSentence?: () => void;
}

/** Speaks texts in order, each from its first sentence on while the rest is still being written. */
export function createSentenceVoice({
  rate: usualRate,
  maxDeferredAgeMs,
  ...present
}: SentenceVoiceOptions) {
  const queue = createSpeechQueue({ maxDeferredAgeMs });
  let epoch = 0;

  return {
    begin({ voiced, rate = usualRate, isAsked = false, onSentence }: TextToSpeak) {
      const mine = epoch;
      const isCurrent = () => epoch === mine;
      const context: SpeechQueueContext = {
        ...present,
        getEpoch: () => epoch,
        isMuted: () => !isAsked && present.isMuted(),
        isSilenced: () => !isAsked && present.isSilenced(),
      };
      const maySpeak = () => {
        if (!isCurrent() || context.isMuted()) return false;
        if (context.isSilenced()) context.onSilentBlocked();
        return !context.isSilenced();
      };
      const chunker = new StreamingTtsChunker({
        onChunk(sentence) {
          for (const { text, language } of voiced(sentence)) {
            onSentence?.();
            queue.enqueue(text, language, rate, context);
          }
        },
      });
      return {
        isCurrent,
        /** Takes the whole text so far, and speaks its finished sentences. */
        part: (text: string): void => void (maySpeak() && chunker.handlePartial(text)),
        /** Speaks what is left, which is everything when no part came before. */
        end: (text: string): void => void (maySpeak() && chunker.finish(text)),
      };
    },
    /** Runs once everything said so far has been heard, or was stopped. */
    afterQueued: queue.afterQueued,
    /** Nothing that was begun is said any more. What sounds right now has to be stopped as well. */
    drop(): void {
      epoch++;
      queue.reset();
    },
  };
}
