import { useCallback, useEffect, useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { latest } from '@/core/tools/latest';

interface Loaded<T> {
  data: T | null;
  /** What to tell the traveller when the last load has failed. What was there stays. */
  problem: string | null;
}

/** What `load` answers for a screen. It stays the same function, and another `key` loads anew. */
export function useLoaded<T, K>(load: (key: K) => Promise<T>, key: K) {
  const [{ data, problem }, set] = useState<Loaded<T>>({ data: null, problem: null });
  const [loads] = useState(() => latest());

  const refresh = useCallback(async (): Promise<void> => {
    const isCurrent = loads.begin();
    try {
      const found = await load(key);
      if (isCurrent()) set({ data: found, problem: null });
    } catch (error) {
      if (isCurrent()) set((now) => ({ ...now, problem: getNetworkErrorMessage(error) }));
    }
  }, [load, key, loads]);
  useEffect(() => {
    void refresh();
    return loads.cancel;
  }, [refresh, loads]);

  return {
    data,
    problem,
    refresh,
    retry(): void {
      set({ data, problem: null });
      void refresh();
    },
    /** Shows what the traveller has changed. An answer on its way doesn't know of it yet. */
    change(part: (data: T) => Partial<T>): void {
      loads.cancel();
      set((now) => ({ ...now, data: now.data && { ...now.data, ...part(now.data) } }));
    },
  };
}
