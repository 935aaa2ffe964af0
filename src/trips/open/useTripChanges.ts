import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';

import { appState } from '@/platform/app/appState';
import { network } from '@/platform/network/network';
import { onTripChanged } from './changedTrips';

import { subscribeToOfflineModeChanges } from '../copies/offlineMode';
import type { TripAddress } from '@/records/tripAddress';

interface Reactions {
  /**
   * The network came or went, the traveller chose between the saved copy and the backend, or changed
   * the trip in the list beside it.
   */
  onSourceChange: () => void;
  /** The traveller is back from another screen, or in the app. */
  onReturn: () => void;
}

/** When a screen that shows a trip, or a part of it, has to look again. */
export function useTripChanges({ id, type }: TripAddress, reactions: Reactions): void {
  const onSourceChange = useEffectEvent(reactions.onSourceChange);
  useEffect(() => {
    const stopNetwork = network.onChange(({ online }, before) => {
      if (online !== before.online) onSourceChange();
    });
    const stopMode = subscribeToOfflineModeChanges((trip) => {
      if (trip.id === id && trip.type === type) onSourceChange();
    });
    const stopChanges = onTripChanged((tripId) => {
      if (tripId === id && type === 'user_trip') onSourceChange();
    });
    return () => {
      stopNetwork();
      stopMode();
      stopChanges();
    };
  }, [id, type]);

  const focused = useIsFocused();
  const left = useRef(false);
  const onReturn = useEffectEvent(reactions.onReturn);
  useEffect(() => {
    if (focused && left.current) onReturn();
    left.current = !focused;
    return focused ? appState.onChange((active) => void (active && onReturn())) : undefined;
  }, [focused]);
}
