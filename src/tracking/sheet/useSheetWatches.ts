import { useEffect, useEffectEvent, useMemo, useState } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
import { useLocale } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { useStore } from '@/core/tools/useStore';
import { groupTrackingsForSheet, mayHaveComparableRoutes } from '@/offers/watches/groupTrackings';
import { watchesOfTrip } from '@/offers/watches/heldWatches';
import { priceWatches } from '@/offers/watches/priceWatches';
import { fetchTrackingComparisons } from '@/offers/watches/trackingCalls';
import { toChips, type TrackingChip } from '@/offers/watches/trackingChips';
import type { TrackingComparisonGroup } from '@/records/priceTracking';

/** The watches of one trip. `onChanged` hears of them whenever they are others. */
export function useSheetWatches(tripId: number, onChanged?: (chips: TrackingChip[]) => void) {
  const locale = useLocale();
  const all = useStore(priceWatches.store, ({ trackings }) => trackings);
  const watches = useMemo(() => watchesOfTrip(all, tripId), [all, tripId]);
  const { data: context, error, refresh } = useLoaded(() => priceWatches.loadTrip(tripId), tripId);
  const [groups, setGroups] = useState<TrackingComparisonGroup[]>([]);

  const isLoaded = context !== undefined;
  const tell = useEffectEvent(() => onChanged?.(toChips(locale, watches)));
  useEffect(() => {
    if (isLoaded) tell();
  }, [isLoaded, watches]);

  const canCompare = isLoaded && mayHaveComparableRoutes(watches);
  useEffect(() => {
    if (!canCompare) return;
    return whileCurrent((isCurrent) => {
      void fetchTrackingComparisons(tripId).then((found) => isCurrent() && setGroups(found));
    });
  }, [canCompare, watches, tripId]);

  return {
    watches,
    entries: groupTrackingsForSheet(watches, canCompare ? groups : []),
    /** What the backend knows of the trip. Null where it has told nothing. */
    context: context ?? null,
    isLoaded,
    error,
    reload: () => void refresh(),
  };
}
