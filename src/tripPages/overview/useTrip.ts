import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';

import type { Trip } from '@/records/trip';
import { tripApi } from '@/core/client/tripApi';
import { useLocale } from '@/core/texts/useTexts';
import { usePolling } from '@/core/tools/usePolling';
import { usePostPlan } from '@/plan/postPlan/usePostPlan';
import { isLongTrip, shouldPollTrip } from '@/trips/facts/tripStructure';

import { keepAtHand } from '@/trips/open/tripAtHand';
import { tripLoader } from '@/trips/open/tripLoader';
import type { TripAddress } from '@/records/tripAddress';
import { useTripChanges } from '@/trips/open/useTripChanges';

const WRITING_MS = 5000;
const REGENERATING_MS = 3000;

/** The trip of a screen for as long as the screen lives. Another address needs another screen. */
export function useTrip(address: TripAddress, onTripLoaded?: (trip: Trip) => void) {
  const [loader] = useState(() => tripLoader(address));
  const state = useSyncExternalStore(loader.store.subscribe, loader.store.getState);
  const { trip, offline } = state;

  const locale = useLocale();
  useEffect(() => {
    void loader.load();
    return loader.stop;
  }, [loader, locale]);
  useTripChanges(address, {
    onSourceChange: () => void loader.load(),
    onReturn() {
      if (address.type === 'user_trip' && !offline) void loader.load();
    },
  });

  const report = useEffectEvent((loaded: Trip) => onTripLoaded?.(loaded));
  useEffect(() => {
    if (trip?.state === 'planned') report(trip);
  }, [trip]);

  usePolling({
    interval: WRITING_MS,
    enabled: shouldPollTrip(trip, isLongTrip(trip), trip?.trip_sections ?? []),
    pollFn: () => tripApi.getTripStatus(trip!.id),
    shouldStop(status) {
      const ended = status.state === 'planned' || status.state === 'plan_failed';
      // The screen of the traveller's own copy is about to take over.
      if (status.user_trip_preference) keepAtHand(status.user_trip_preference);
      if (ended) void loader.load();
      else loader.showProgress(status);
      return ended;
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

  return { ...state, postPlan, reload: loader.load };
}
