import { useEffect, useEffectEvent } from 'react';

import { useShown } from '@/core/client/useShown';
import type { Trip } from '@/records/trip';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { usePolling } from '@/core/tools/usePolling';
import { usePostPlan } from '@/plan/postPlan/usePostPlan';
import { isLongTrip, shouldPollTrip } from '@/trips/facts/tripStructure';

import { recentTrips } from '@/trips/open/recentTrips';
import { tripLoader } from '@/trips/open/tripLoader';
import type { TripAddress } from '@/records/tripAddress';
import { useOpenTrip } from '@/trips/open/useOpenTrip';
import { useTripStatus } from '@/trips/open/useTripStatus';

const WRITING_MS = 5000;
const REGENERATING_MS = 3000;

/** The trip of a screen for as long as the screen lives. Another address needs another screen. */
export function useTrip(address: TripAddress, onTripLoaded?: (trip: Trip) => void) {
  const { loader, state } = useOpenTrip(address, () => tripLoader(address), {
    looksAgain: address.type === 'user_trip',
  });
  const { trip, offline } = state;
  // Whoever has seen it and asks for the same again wants another one.
  useShown(address.type === 'user_trip' ? trip : null);

  const report = useEffectEvent((loaded: Trip) => onTripLoaded?.(loaded));
  useEffect(() => {
    if (trip?.state === 'planned') report(trip);
  }, [trip]);

  const end = useSingleFlight();
  const isWritten = shouldPollTrip(trip, isLongTrip(trip), trip?.trip_sections ?? []);
  useTripStatus(isWritten ? { tripId: trip!.id } : null, {
    pace: WRITING_MS,
    onStatus(status) {
      const ended = status.state === 'planned' || status.state === 'plan_failed';
      // The screen of the traveller's own copy is about to take over.
      if (status.user_trip_preference) recentTrips.keep(status.user_trip_preference);
      // It is told again until the whole trip is there: the one request for it may get lost.
      if (ended) void end.run(loader.load);
      else loader.showProgress(status);
    },
    onError: (error) => console.warn('[useTrip] The status could not be asked:', error),
  });
  usePolling({
    interval: REGENERATING_MS,
    enabled:
      !offline && !!trip?.day_itineraries?.some((day) => day.description_status === 'regenerating'),
    pollFn: loader.load,
  });
  const postPlan = usePostPlan({ trip, reload: loader.load, offline });

  return { ...state, postPlan, reload: loader.load, patch: loader.patch };
}
