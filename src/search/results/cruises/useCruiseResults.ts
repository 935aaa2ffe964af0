import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { cruiseSearchPath } from '@/offers/cruises/cruiseSearch';
import { cruiseSearchState } from '@/offers/cruises/scrapes';
import type { CruiseSearchForm } from '@/records/cruiseSailing';

import { liveSailings } from './liveSailings';

export function useCruiseResults(params: CruiseSearchForm) {
  const [form] = useState(params);
  const [results] = useState(() => liveSailings(form));
  const { answer, followed, isLoading, error, waited } = useStore(results);
  const { online } = useNetworkState();
  useEffect(() => {
    if (online) void results.reload();
    return results.stop;
  }, [results, online]);

  const found = cruiseSearchState(answer, followed);
  return {
    form,
    answer,
    state: error && !answer ? 'failed' : found,
    canSearch: !!cruiseSearchPath(form),
    isLoading,
    error,
    online,
    waited,
    reload: results.reload,
  };
}

export type CruiseResultsState = ReturnType<typeof useCruiseResults>;
