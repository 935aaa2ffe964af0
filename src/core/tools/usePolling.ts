import { useEffect, useRef, useState } from 'react';

import { poll, type PollOptions, type PollState } from './poll';

interface Polling<T> extends PollOptions<T> {
  /** Milliseconds between two questions. The first comes one interval after the start. */
  interval: number;
  enabled?: boolean;
}

/** Polls while `enabled`, or from `start` to `stop`, and never longer than the screen lives. */
export function usePolling<T>({ interval, enabled = false, ...options }: Polling<T>) {
  const [state, setState] = useState<PollState>({ isPolling: false, gaveUp: false });
  const newest = useRef(options);
  const running = useRef<(() => void) | null>(null);

  useEffect(() => {
    newest.current = options;
  });

  function stop(): void {
    running.current?.();
    running.current = null;
  }

  function start(): void {
    stop();
    running.current = poll(interval, () => newest.current, setState);
  }

  useEffect(() => {
    if (enabled) running.current = poll(interval, () => newest.current, setState);
    return () => {
      running.current?.();
      running.current = null;
    };
  }, [enabled, interval]);

  return { ...state, start, stop };
}
