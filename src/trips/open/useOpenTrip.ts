import { useEffect, useState } from 'react';

import { session } from '@/core/session/session';
import { useLocale } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { useOnReturn } from '@/core/ui/useOnReturn';
import type { TripAddress } from '@/records/tripAddress';

import { useQueuedEdits } from '../edits/useQueuedEdits';
import type { OpenTripLoader } from './openTripLoader';
import { useTripChanges } from './useTripChanges';

interface Options {
  /** Whether the trip may have changed while the traveller was on another screen. */
  looksAgain: boolean;
}

/**
 * What a page shows of a trip, followed for as long as the page lives. Another trip or another day
 * needs another page.
 */
export function useOpenTrip<Problem, More>(
  address: TripAddress,
  createLoader: () => OpenTripLoader<Problem> & More,
  { looksAgain }: Options,
) {
  const [loader] = useState(createLoader);
  const loaded = useStore(loader.store);
  const state = useQueuedEdits(address, loaded);

  const locale = useLocale();
  // A link may open the trip before the phone knows whose it is, and answers are for one person.
  const userId = useStore(session.store, ({ user }) => user?.id);
  useEffect(() => {
    void loader.load();
    return loader.stop;
  }, [loader, locale, userId]);
  useTripChanges(address, () => void loader.load());
  useOnReturn(() => {
    if (looksAgain && !state.offline) void loader.load({ again: true });
  });
  return { loader, state };
}
