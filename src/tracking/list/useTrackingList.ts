import { useState } from 'react';

import { useFresh } from '@/core/client/useFresh';
import { buyNowIds } from '@/offers/trackings/buyNow';
import { groupTrackingsForSheet } from '@/offers/trackings/groupTrackings';
import { fetchTrackingComparisons } from '@/offers/trackings/trackingCalls';
import { usePriceTracking } from '@/offers/trackings/usePriceTracking';
import { network } from '@/platform/network/network';
import type { PriceTracking, TrackingComparisonGroup } from '@/records/priceTracking';

/** When the backend last looked for prices. Null where nobody knows. */
function lastCheck(trackings: PriceTracking[]): number | null {
  const checks = trackings.flatMap(({ last_polled_at: at }) => Date.parse(at ?? '') || []);
  return checks.length ? Math.max(...checks) : null;
}

/** All tracked prices, looked up each time the screen comes to the front. */
export function useTrackingList() {
  const { refresh: load, ...list } = usePriceTracking();
  const [groups, setGroups] = useState<TrackingComparisonGroup[]>([]);

  const { refresh } = useFresh(async () => {
    // Without a network, the flights of one route stay together.
    const compare = async () =>
      network.state().online && setGroups(await fetchTrackingComparisons());
    await Promise.all([load(), compare()]);
  }, null);

  return {
    ...list,
    refresh,
    entries: groupTrackingsForSheet(list.trackings, groups),
    best: buyNowIds(groups),
    checkedAt: lastCheck(list.trackings),
  };
}
