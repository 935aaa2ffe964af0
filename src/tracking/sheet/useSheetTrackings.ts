import { useEffect, useEffectEvent, useMemo, useState } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
import { useLocale } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { useStore } from '@/core/tools/useStore';
import { buyNowIds } from '@/offers/trackings/buyNow';
import { groupTrackingsForSheet, mayHaveComparableRoutes } from '@/offers/trackings/groupTrackings';
import { trackingsOfTrip } from '@/offers/trackings/mergeTrackings';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { fetchTrackingComparisons } from '@/offers/trackings/trackingCalls';
import { toChips, type TrackingChip } from '@/offers/trackings/trackingChips';
import type { TrackingComparisonGroup } from '@/records/priceTracking';

/** The trackings of one trip. `onChanged` hears of them whenever they are others. */
export function useSheetTrackings(tripId: number, onChanged?: (chips: TrackingChip[]) => void) {
  const locale = useLocale();
  const all = useStore(priceTrackings.store, ({ trackings }) => trackings);
  const trackings = useMemo(() => trackingsOfTrip(all, tripId), [all, tripId]);
  const {
    data: context,
    error,
    refresh,
  } = useLoaded(() => priceTrackings.loadTrip(tripId), tripId);
  const [groups, setGroups] = useState<TrackingComparisonGroup[]>([]);

  const isLoaded = context !== undefined;
  const tell = useEffectEvent(() => onChanged?.(toChips(locale, trackings)));
  useEffect(() => {
    if (isLoaded) tell();
  }, [isLoaded, trackings]);

  const canCompare = isLoaded && mayHaveComparableRoutes(trackings);
  useEffect(() => {
    if (!canCompare) return;
    return whileCurrent((isCurrent) => {
      void fetchTrackingComparisons(tripId).then((found) => isCurrent() && setGroups(found));
    });
  }, [canCompare, trackings, tripId]);

  const compared = canCompare ? groups : [];
  return {
    trackings,
    entries: groupTrackingsForSheet(trackings, compared),
    best: buyNowIds(compared),
    /** What the backend knows of the trip. Null where it has told nothing. */
    context: context ?? null,
    isLoaded,
    error,
    reload: () => void refresh(),
  };
}
