import { useEffect, useState } from 'react';

import { useLocale } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { useOnReturn } from '@/core/ui/useOnReturn';
import { trackingsOfTrip } from '@/offers/trackings/mergeTrackings';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { readTracking, type TrackingAnswer } from '@/offers/trackings/readTracking';
import type { TripCardPage } from '@/trips/cardPage.types';

import { createTripTrackings, type Departure } from './createTripTrackings';
import { newestSetup, setupPhase, setupSummary } from './setupPhase';
import { wantedTrips } from './trackTrip';

/** The trackings of the trip on a page, and how far they are set up. */
export function useTripTrackings({ trip, offline, reload }: TripCardPage) {
  const locale = useLocale();
  const [ofTrip] = useState(() => createTripTrackings(trip.id, trip.user_id!, reload));
  const { run, isLimited, match, ...state } = useStore(ofTrip.store);
  const { trackings } = useStore(priceTrackings.store);
  const [isAsking, setIsAsking] = useState(false);

  // Without a network, and until they are loaded, the trip tells the most of them.
  const told = trip.price_trackings ?? [];
  const known = trackingsOfTrip(trackings, trip.id);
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
  // Not every trip tells of them, and those that it tells of no more may have ended elsewhere.
  const mayHaveSome = !trip.price_trackings || !!toldIds || known.length > 0;
  const load = () => void (!offline && mayHaveSome && ofTrip.load());
  // Amounts and advice come in the language and the money of whoever reads them.
  useEffect(load, [ofTrip, toldIds, mayHaveSome, offline, locale]);
  useOnReturn(load);
  const runId = phase === 'setting_up' && !offline ? setup?.run_id : null;
  useEffect(() => (runId ? ofTrip.follow(runId) : undefined), [ofTrip, runId]);
  useEffect(() => {
    if (canMatch) void ofTrip.resumeMatch();
  }, [ofTrip, canMatch]);
  useEffect(() => ofTrip.leave, [ofTrip]);

  return {
    ...state,
    list,
    phase,
    isNew,
    isLimited: isLimited || !!trip.tracking_limit_reached,
    isBehind: canMatch && (isMissing || !!trip.price_trackings_stale),
    origin: setup?.origin ?? '',
    summary: setupSummary(setup, list),
    /** The form is as long as a screen: it waits until somebody wants it. */
    isFormOpen: isAsking || wantedTrips.has(trip.id),
    ask: () => setIsAsking(true),
    start: async (from: Departure) => {
      if (await ofTrip.start(trip, from)) setIsAsking(false);
    },
    match: { state: match, run: ofTrip.match },
  };
}

export type TripTrackingsView = ReturnType<typeof useTripTrackings>;
