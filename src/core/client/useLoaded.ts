import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { latest } from '../tools/latest';
import { useOnReconnect } from '../ui/useOnReconnect';
import { getNetworkErrorMessage } from './networkErrors';

interface Loaded<T> {
  /** Undefined until the first answer. */
  data: T | undefined;
  /** Why the last load gave nothing new. What was there stays. */
  error: unknown;
}

/**
 * What `load` answers for a screen. It is asked again whenever `key` says something else: a value, or
 * a list of all that the answer depends on, and where it has found nothing, once there is a network
 * again. Without a `load` it waits.
 */
export function useLoaded<T, K>(load: ((key: K) => Promise<T>) | null, key: K) {
  const [{ data, error }, set] = useState<Loaded<T>>({ data: undefined, error: null });
  const [loads] = useState(() => latest());
  const underWay = useRef(0);

  async function refresh(): Promise<void> {
    if (!load) return;
    const isCurrent = loads.begin();
    underWay.current++;
    try {
      const found = await load(key);
      if (isCurrent()) set({ data: found, error: null });
    } catch (reason) {
      if (isCurrent()) set((now) => ({ ...now, error: reason }));
    } finally {
      underWay.current--;
    }
  }
  const begin = useEffectEvent(() => void refresh());
  const asked = JSON.stringify([!load, key]);
  useEffect(() => {
    begin();
    return loads.cancel;
  }, [asked, loads]);
  useOnReconnect(() => {
    // Some answer null for what they could not ask about.
    const hasNothing = error || data == null;
    // The answer that is on its way may be what tells of the network.
    if (hasNothing && !underWay.current) void refresh();
  });

  return {
    data,
    error,
    /** What to tell the traveller of it. */
    problem: error ? getNetworkErrorMessage(error) : null,
    refresh,
    retry(): void {
      set({ data, error: null });
      void refresh();
    },
    /** Shows what the traveller has changed. An answer on its way doesn't know of it yet. */
    change(part: (data: T) => Partial<T>): void {
      loads.cancel();
      set((now) => ({ ...now, data: now.data && { ...now.data, ...part(now.data) } }));
    },
  };
}
