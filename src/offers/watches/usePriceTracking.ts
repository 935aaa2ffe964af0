import { useEffect, useMemo } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useLocale } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import type { PriceTracking } from '@/records/priceTracking';

import { priceWatches } from './priceWatches';

const { load: refresh, track, change, remove, loadOne } = priceWatches;

/** The traveller's watches, or those of one kind. */
export function usePriceTracking(kind?: PriceTracking['kind']) {
  const { user } = useAuth();
  const locale = useLocale();
  const { trackings: all, ...state } = useStore(priceWatches.store);
  const trackings = useMemo(
    () => (kind ? all.filter((watch) => watch.kind === kind) : all),
    [all, kind],
  );

  // The backend writes amounts and advice for this person.
  useEffect(() => void refresh(), [user?.id, user?.preferred_currency, locale]);

  return { ...state, trackings, refresh, track, change, remove, loadOne };
}
