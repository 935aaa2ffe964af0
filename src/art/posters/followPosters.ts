import { clock } from '@/platform/clock/clock';

import { POLL_INTERVAL_SEQUENCE_MS } from './posterRules';

/** Looks at posters that are being made, ever less often, until all are done or nobody watches. */
export function followPosters(look: () => Promise<boolean | null>) {
  let watchers = 0;
  let stopWaiting = () => {};

  function follow(step = 0): void {
    stopWaiting();
    if (!watchers) return;
    const last = POLL_INTERVAL_SEQUENCE_MS.length - 1;
    const wait = POLL_INTERVAL_SEQUENCE_MS[Math.min(step, last)];
    stopWaiting = clock.after(wait, () => {
      void look()
        .catch(() => null)
        .then((isDone) => isDone || !watchers || follow(step + 1));
    });
  }

  return {
    follow: () => follow(),
    /** Answers what ends it. */
    watch(): () => void {
      watchers++;
      return () => {
        watchers--;
        if (!watchers) stopWaiting();
      };
    },
  };
}
