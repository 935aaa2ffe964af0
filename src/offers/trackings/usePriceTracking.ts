import { useEffect, useMemo } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useLocale } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import type { PriceTracking } from '@/records/priceTracking';

import { priceTrackings } from './priceTrackings';

const { load: refresh, track, change, remove, loadOne } = priceTrackings;

/** The traveller's trackings, or those of one kind. */
export function usePriceTracking(kind?: PriceTracking['kind']) {
  const { user } = useAuth();
  const locale = useLocale();
  const { trackings: all, ...state } = useStore(priceTrackings.store);
  const trackings = useMemo(
    () => (kind ? all.filter((tracking) => tracking.kind === kind) : all),
    [all, kind],
  );

  // The backend writes amounts and advice for this person.
  useEffect(() => void refresh(), [user?.id, user?.preferred_currency, locale]);

  return { ...state, trackings, refresh, track, change, remove, loadOne };
}
