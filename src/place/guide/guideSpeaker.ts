import { createSpeechQueue, type SpeechQueueContext } from '@/speaking/speechQueue';
import { stripMarkdownForTTS } from '@/speaking/spokenText';
import { ttsProvider } from '@/speaking/ttsProvider';
import { type VoicedPart, voicedParts } from '@/speaking/voicedParts';

/** A little slower than a voice speaks by itself: the listener looks around meanwhile. */
const GUIDE_SPEECH_RATE = 0.95;

interface Options {
  /** Such as "zh-CN". */
  speechLanguage: string;
  isSilenced?: () => boolean;
  /** Told once. */
  onSilentBlocked?: () => void;
}

/** Speaks one guide, in order, until it is stopped for good. */
export function createGuideSpeaker({ speechLanguage, isSilenced, onSilentBlocked }: Options) {
  // A guide is written much faster than it is spoken.
  const queue = createSpeechQueue({ maxDeferredAgeMs: Infinity });
  const end = new AbortController();
  let hasTold = false;
  let last: VoicedPart | undefined;
  const context: SpeechQueueContext = {
    getEpoch: () => Number(end.signal.aborted),
    isMuted: () => end.signal.aborted,
    isSilenced: () => isSilenced?.() ?? false,
    onSilentBlocked() {
      if (!hasTold) onSilentBlocked?.();
      hasTold = true;
    },
    isMicCapturing: () => false,
    subscribe: () => () => {},
  };
  return {
    get stopped(): boolean {
      return end.signal.aborted;
    },
    /** Ends what is still being written for this speaker. */
    signal: end.signal,
    say(text: string): void {
      if (end.signal.aborted) return;
      for (const part of voicedParts(text, speechLanguage, last)) {
        const words = stripMarkdownForTTS(part.text);
        if (words) queue.enqueue(words, part.language, GUIDE_SPEECH_RATE, context);
        last = part;
      }
    },
    /** Runs once all that was said so far has been heard, unless the speaker was stopped. */
    whenIdle: (callback: () => void): void =>
      queue.afterQueued(() => void (end.signal.aborted || callback())),
    stop(): void {
      end.abort();
      queue.reset();
      void ttsProvider.stop().catch(() => undefined);
    },
  };
}

export type GuideSpeaker = ReturnType<typeof createGuideSpeaker>;
