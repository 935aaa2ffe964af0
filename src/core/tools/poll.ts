import { clock } from '@/platform/clock/clock';

export interface PollOptions<T> {
  pollFn: () => Promise<T>;
  shouldStop?: (result: T) => boolean;
  onError?: (error: unknown) => void;
  /** None or 0: no limit. */
  maxAttempts?: number;
  onMaxAttempts?: () => void;
}

export interface PollState {
  isPolling: boolean;
  gaveUp: boolean;
}

/**
 * Asks again and again until an answer says stop. The options are read anew at every tick. A slow
 * answer doesn't hold up the next question.
 */
export function poll<T>(
  interval: number,
  options: () => PollOptions<T>,
  onState: (state: PollState) => void,
): () => void {
  let attempts = 0;
  let running = true;

  function stop(gaveUp = false): void {
    if (!running) return;
    running = false;
    cancel();
    onState({ isPolling: false, gaveUp });
  }

  async function tick(): Promise<void> {
    const { maxAttempts: limit = 0 } = options();
    if (limit > 0 && attempts >= limit) return;
    const attempt = ++attempts;
    try {
      const result = await options().pollFn();
      if (!running) return;
      if (options().shouldStop?.(result)) return stop();
    } catch (error) {
      if (!running) return;
      const { onError } = options();
      if (onError) onError(error);
      else console.error('Polling error:', error);
    }
    const { maxAttempts = 0, onMaxAttempts } = options();
    if (running && maxAttempts > 0 && attempt >= maxAttempts) {
      stop(true);
      onMaxAttempts?.();
    }
  }

  const cancel = clock.every(interval, () => void tick());
  onState({ isPolling: true, gaveUp: false });
  return () => stop();
}
