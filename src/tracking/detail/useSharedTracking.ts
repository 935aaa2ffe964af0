import { useEffect, useEffectEvent, useState } from 'react';

import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf, isPassing } from '@/core/client/failure';
import { apiPath } from '@/core/client/path';
import { useLocale } from '@/core/texts/useTexts';
import { latest } from '@/core/tools/latest';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { readTracking, type TrackingAnswer } from '@/offers/watches/readTracking';
import type { PriceTracking } from '@/records/priceTracking';

async function fetchShared(token: string): Promise<PriceTracking | null> {
  const path = apiPath`/track/${token}.json`;
  const answer = await apiFetchJSON<{ tracking?: TrackingAnswer | null } | null>(path);
  return answer?.tracking ? readTracking(answer.tracking) : null;
}

/** A watch of somebody else. Null when there is none under this address any more. */
export function useSharedTracking(token: string) {
  const locale = useLocale();
  const { online } = useNetworkState();
  const [loads] = useState(() => latest());
  const [watch, setWatch] = useState<PriceTracking | null>();
  const [error, setError] = useState<unknown>(null);

  async function reload(): Promise<void> {
    const isCurrent = loads.begin();
    await fetchShared(token).then(
      (found) => {
        if (!isCurrent()) return;
        setWatch(found);
        setError(null);
      },
      (reason: unknown) => {
        if (!isCurrent()) return;
        if (isPassing(failureOf(reason))) setError(reason);
        else setWatch(null);
      },
    );
  }
  const load = useEffectEvent(() => void reload());
  useEffect(() => {
    load();
    return loads.cancel;
  }, [loads, token, online, locale]);

  return { watch, error, reload };
}
