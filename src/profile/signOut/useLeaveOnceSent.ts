import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';

import { session } from '@/core/session/session';
import type { Unsent } from '@/core/session/sessionSteps';
import { whileCurrent } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';

const PACE_MS = 3000;

/** Waits until everything is sent that was entered, and leaves then. */
export function useLeaveOnceSent(leave: () => Promise<void>) {
  const [awaited, setAwaited] = useState<readonly Unsent[]>([]);
  const isWaiting = awaited.length > 0;
  const stop = useCallback(() => setAwaited([]), []);
  // Nobody is signed out in the middle of a trip.
  useFocusEffect(useCallback(() => stop, [stop]));

  const look = useEffectEvent(async (isCurrent: () => boolean) => {
    const left = await session.unsent();
    if (!isCurrent()) return;
    if (left.length) setAwaited(left);
    else await leave();
  });
  useEffect(() => {
    if (!isWaiting) return;
    return whileCurrent((isCurrent) => clock.every(PACE_MS, () => void look(isCurrent)));
  }, [isWaiting]);

  return { awaited, isWaiting, wait: setAwaited, stop };
}
