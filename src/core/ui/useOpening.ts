import { useState } from 'react';

/**
 * What a screen has opened last, a sheet for one. Each opening counts for itself: when something of
 * an earlier one ends late, its `close` does nothing, and with `count` as its key, nothing of it shows.
 */
export function useOpening<T>() {
  const [opening, setOpening] = useState({ shown: null as T | null, open: false, count: 0 });
  const { count } = opening;
  return {
    ...opening,
    show: (shown: T) => setOpening((last) => ({ shown, open: true, count: last.count + 1 })),
    close: () => setOpening((now) => (now.count === count ? { ...now, open: false } : now)),
  };
}
