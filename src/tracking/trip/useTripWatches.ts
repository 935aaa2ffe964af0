import { useEffect, useState } from 'react';

import { useLocale } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { watchesOfTrip } from '@/offers/watches/heldWatches';
import { priceWatches } from '@/offers/watches/priceWatches';
import { readTracking, type TrackingAnswer } from '@/offers/watches/readTracking';
import type { TripCardPage } from '@/trips/cardPage.types';

import { createTripWatches, type Departure } from './createTripWatches';
import { newestSetup, setupPhase, setupSummary } from './setupPhase';
import { wantedTrips } from './trackTrip';

/** The watches of the trip on a page, and how far they are set up. */
export function useTripWatches({ trip, offline, reload }: TripCardPage) {
  const locale = useLocale();
  const [watches] = useState(() => createTripWatches(trip.id, trip.user_id!, reload));
  const { run, isLimited, match, ...state } = useStore(watches.store);
  const { trackings } = useStore(priceWatches.store);
  const [isAsking, setIsAsking] = useState(false);

  // Without a network, and until they are loaded, the trip tells the most of them.
  const told = trip.price_trackings ?? [];
  const known = watchesOfTrip(trackings, trip.id);
  const list =
    state.isLoaded || known.length
      ? known
      : told.map((chip) => readTracking(chip as unknown as TrackingAnswer));

  const setup = newestSetup(trip, run);
  const phase = isAsking ? 'needs_input' : setupPhase(trip, run);
  const isMissing = !!trip.price_trackings_missing;
  const canMatch = !offline && phase === 'ready' && (list.length > 0 || isMissing);

  const [isNew] = useState(phase !== 'ready' || !list.length);

  const toldIds = told.map(({ id }) => id).join();
  useEffect(() => {
    // Amounts and advice come in the language and the money of whoever reads them.
    if (!offline && toldIds) void watches.load();
  }, [watches, toldIds, offline, locale]);
  const runId = phase === 'setting_up' && !offline ? setup?.run_id : null;
  useEffect(() => (runId ? watches.follow(runId) : undefined), [watches, runId]);
  useEffect(() => {
    if (canMatch) void watches.resumeMatch();
  }, [watches, canMatch]);
  useEffect(() => watches.leave, [watches]);

  return {
    ...state,
    ...{ list, phase, isNew },
    isLimited: isLimited || !!trip.tracking_limit_reached,
    isBehind: canMatch && (isMissing || !!trip.price_trackings_stale),
    origin: setup?.origin ?? '',
    summary: setupSummary(setup, list),
    /** The form is as long as a screen: it waits until somebody wants it. */
    isFormOpen: isAsking || wantedTrips.has(trip.id),
    ask: () => setIsAsking(true),
    start: async (from: Departure) => {
      if (await watches.start(trip, from)) setIsAsking(false);
    },
    match: { state: match, run: watches.match },
  };
}

export type TripWatchesView = ReturnType<typeof useTripWatches>;
