import { useEffect, useEffectEvent } from 'react';

import { usePolling } from '@/core/tools/usePolling';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { usePostPlan } from '@/plan/postPlan/usePostPlan';
import type { DayItinerary } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { flushPlaceQueue } from '@/trips/edits/placeSync';
import { dayPlaceOf } from '@/trips/facts/dayPlace';
import { dayLoader } from '@/trips/open/dayLoader';
import { useOpenTrip } from '@/trips/open/useOpenTrip';

import { useDayStopEdit } from './useDayStopEdit';

const DAY_TEXT_POLL_MS = 5000;
const DAY_TEXT_POLLS = 24;

const isRewritten = (day: DayItinerary | null) => day?.description_status === 'regenerating';

/** The day of a screen for as long as the screen lives. Another day needs another screen. */
export function useDay(dayId: number | null, address: TripAddress) {
  const { loader, state } = useOpenTrip(address, () => dayLoader(dayId, address), {
    looksAgain: true,
  });
  const { day, trip, offline } = state;
  const reload = () => loader.load({ again: true });

  const place = day && dayPlaceOf(day, trip);
  const loadNext = useEffectEvent(() => {
    if (place?.next) void loader.loadAhead(place.next);
  });
  const nextId = state.loading ? null : place?.next?.id;
  useEffect(() => {
    if (nextId) loadNext();
  }, [nextId, offline]);

  const stopEdit = useDayStopEdit(loader);
  const { online } = useNetworkState();
  // Who looks at a day doesn't wait out the pauses of what they have changed in it.
  useEffect(() => {
    if (online)
      flushPlaceQueue({ force: true }).catch((error) =>
        console.warn('[useDay] Changes could not be sent:', error),
      );
  }, [online]);
  const { gaveUp } = usePolling({
    interval: DAY_TEXT_POLL_MS,
    maxAttempts: DAY_TEXT_POLLS,
    enabled: isRewritten(day) && online && !offline && !stopEdit.suppressOverlay,
    pollFn: loader.fetchDay,
    shouldStop(answer) {
      if (isRewritten(answer)) return false;
      loader.patchDay(answer);
      return true;
    },
    onError: (error) => console.warn('[useDay] The new text could not be asked for:', error),
  });
  const postPlan = usePostPlan({ trip, reload, offline });

  const isUpdating = isRewritten(day) && online && !offline && !gaveUp && !stopEdit.suppressOverlay;
  return { ...state, place, postPlan, reload, patch: loader.patch, isUpdating, stopEdit };
}
