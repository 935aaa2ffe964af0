import { clock } from '@/platform/clock/clock';

import { ttsProvider } from './ttsProvider';

/** What the one who speaks knows when a text's turn comes. */
export interface SpeechQueueContext {
  /** Raised to make everything that was queued before stale. */
  getEpoch(): number;
  /** What is muted is dropped, not kept for later. */
  isMuted(): boolean;
  /** The phone is silent. */
  isSilenced(): boolean;
  /** For each text that a silent phone has swallowed. */
  onSilentBlocked(): void;
  /** Speech waits while the microphone listens. */
  isMicCapturing(): boolean;
  /** Tells of changes to the epoch and the microphone. */
  subscribe(listener: () => void): () => void;
}

export interface SpeechQueue {
  enqueue(text: string, language: string, rate: number, context: SpeechQueueContext): void;
  /** What comes next needn't wait for what is queued. Raise the epoch first, and stop the speech. */
  reset(): void;
  /** Runs once everything queued so far has ended. */
  afterQueued(callback: () => void): void;
}

export const MAX_DEFERRED_SPEECH_AGE_MS = 60_000;

function untilMicIsFree(context: SpeechQueueContext, isStale: () => boolean): Promise<void> {
  const mayGoOn = () => isStale() || !context.isMicCapturing();
  if (mayGoOn()) return Promise.resolve();
  return new Promise((resolve) => {
    const end = context.subscribe(() => {
      if (!mayGoOn()) return;
      end();
      resolve();
    });
  });
}

/** Speaks texts strictly one after another. */
export function createSpeechQueue({
  maxDeferredAgeMs = MAX_DEFERRED_SPEECH_AGE_MS,
}: { maxDeferredAgeMs?: number } = {}): SpeechQueue {
  let tail: Promise<void> = Promise.resolve();
  const append = (run: () => void | Promise<void>, complaint: string) => {
    tail = tail.then(run).catch((error) => console.warn(`[SpeechQueue] ${complaint}:`, error));
  };

  return {
    enqueue(text, language, rate, context) {
      const epoch = context.getEpoch();
      const since = clock.now();
      const isStale = () => context.getEpoch() !== epoch;
      append(async () => {
        if (isStale() || context.isMuted()) return;
        await untilMicIsFree(context, isStale);
        if (isStale() || clock.now() - since > maxDeferredAgeMs || context.isMuted()) return;
        if (context.isSilenced()) return context.onSilentBlocked();
        await ttsProvider.speak(text, { language, rate });
      }, 'A text was not spoken');
    },
    reset() {
      tail = Promise.resolve();
    },
    afterQueued(callback) {
      append(callback, 'What followed the speech failed');
    },
  };
}
