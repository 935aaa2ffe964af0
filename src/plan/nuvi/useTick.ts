import { useEffect, useState } from 'react';

import { clock } from '@/platform/clock/clock';

/** Counts up every `ms` while it moves. */
export function useTick(ms: number, moving: boolean): number {
  const [tick, setTick] = useState(0);
  useEffect(() => {
    if (moving) return clock.every(ms, () => setTick((count) => count + 1));
  }, [ms, moving]);
  return tick;
}
