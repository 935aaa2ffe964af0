import { useEffect, useEffectEvent, useMemo, useState } from 'react';

import { useLocale } from '@/core/texts/useTexts';
import { latest, whileCurrent } from '@/core/tools/latest';
import { useStore } from '@/core/tools/useStore';
import { groupTrackingsForSheet, mayHaveComparableRoutes } from '@/offers/watches/groupTrackings';
import { watchesOfTrip } from '@/offers/watches/heldWatches';
import { priceWatches } from '@/offers/watches/priceWatches';
import { fetchTrackingComparisons } from '@/offers/watches/trackingCalls';
import { toChips, type TrackingChip } from '@/offers/watches/trackingChips';
import type { TrackingComparisonGroup, TrackingTripContext } from '@/records/priceTracking';

/** The watches of one trip. `onChanged` hears of them whenever they are others. */
export function useSheetWatches(tripId: number, onChanged?: (chips: TrackingChip[]) => void) {
  const locale = useLocale();
  const all = useStore(priceWatches.store, ({ trackings }) => trackings);
  const watches = useMemo(() => watchesOfTrip(all, tripId), [all, tripId]);
  const [loads] = useState(() => latest());
  const [context, setContext] = useState<TrackingTripContext | null>();
  const [error, setError] = useState<unknown>(null);
  const [groups, setGroups] = useState<TrackingComparisonGroup[]>([]);

  async function load(): Promise<void> {
    const isCurrent = loads.begin();
    await priceWatches.loadTrip(tripId).then(
      (found) => {
        if (!isCurrent()) return;
        setContext(found);
        setError(null);
      },
      (reason: unknown) => isCurrent() && setError(reason),
    );
  }
  const begin = useEffectEvent(() => void load());
  useEffect(() => {
    begin();
    return loads.cancel;
  }, [loads, tripId]);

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
    reload: () => void load(),
  };
}
