import { useEffect, useState } from 'react';

import { useHeldValue } from '@/core/tools/useHeldValue';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { clock } from '@/platform/clock/clock';
import type { TripStop } from '@/records/trip';

import { diffStops, type StopDiff, stopDiffDuration } from './stopDiff';

/** Somebody else is changing a day that the traveller looks at. */
export interface DayChange {
  /** Rises with each change. */
  seq: number | null;
  /** The new content is on its way, and the old one stays until `seq` rises. */
  isReloading: boolean;
}

/** The rows are still for a moment before the list is its usual self again. */
const REST_MS = 80;

/** The stops to show, and for a moment after a change what has become of them. */
export function useStopChanges<S extends TripStop>(
  current: S[],
  change: DayChange | null | undefined,
): { stops: S[]; diff: StopDiff | null } {
  const still = useReduceMotion();
  const { seq = null, isReloading = false } = change ?? {};
  const { shown, previous, releasedKey } = useHeldValue(current, isReloading, seq);
  const [told, setTold] = useState<{ key: number | null; diff: StopDiff | null }>({
    key: releasedKey,
    diff: null,
  });
  if (told.key !== releasedKey) {
    const diff = diffStops(previous, shown);
    setTold({ key: releasedKey, diff: diff.hasChanges ? diff : null });
  }
  const { diff } = told;
  useEffect(() => {
    if (diff)
      return clock.after(stopDiffDuration(diff) + REST_MS, () =>
        setTold((now) => ({ ...now, diff: null })),
      );
  }, [diff]);
  return { stops: shown, diff: still ? null : diff };
}
