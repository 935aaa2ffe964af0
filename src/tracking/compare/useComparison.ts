import { useEffect, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useLocale } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { priceWatches } from '@/offers/watches/priceWatches';
import { askForComparisons } from '@/offers/watches/trackingCalls';
import type { TrackingComparisonGroup } from '@/records/priceTracking';

/** The watched flights of one route. Undefined until they are known, null where there are none. */
export function useComparison(key: string | undefined) {
  const { online } = useNetworkState();
  const { user } = useAuth();
  const locale = useLocale();
  /** One that is stopped on its own screen is gone from here as well. */
  const count = useStore(priceWatches.store).trackings.length;
  const [attempt, setAttempt] = useState(0);
  const [found, setFound] = useState<{ key?: string; group: TrackingComparisonGroup | null }>();
  const [error, setError] = useState<unknown>(null);

  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        if (!online) return;
        askForComparisons().then(
          (groups) => {
            if (!isCurrent()) return;
            setFound({ key, group: groups.find((group) => group.key === key) ?? null });
            setError(null);
          },
          (reason: unknown) => isCurrent() && setError(reason),
        );
      }),
    [key, online, locale, user?.id, user?.preferred_currency, count, attempt],
  );

  return {
    group: found?.key === key ? found?.group : undefined,
    online,
    error,
    retry() {
      setError(null);
      setAttempt(attempt + 1);
    },
  };
}
