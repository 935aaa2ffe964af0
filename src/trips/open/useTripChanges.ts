import { useEffect, useEffectEvent } from 'react';

import { network } from '@/platform/network/network';
import type { TripAddress } from '@/records/tripAddress';

import { subscribeToOfflineModeChanges } from '../copies/offlineMode';
import { onTripChanged } from './changedTrips';

/**
 * Tells a screen that shows a trip, or a part of it, that there is something else to show: the network
 * came or went, the traveller chose between the saved copy and the backend, or changed the trip in the
 * list beside it.
 */
export function useTripChanges({ id, type }: TripAddress, look: () => void): void {
  const onChange = useEffectEvent(look);
  useEffect(() => {
    const stopNetwork = network.onChange(({ online }, before) => {
      if (online !== before.online) onChange();
    });
    const stopMode = subscribeToOfflineModeChanges((trip) => {
      if (trip.id === id && trip.type === type) onChange();
    });
    const stopChanges = onTripChanged((tripId) => {
      if (tripId === id && type === 'user_trip') onChange();
    });
    return () => {
      stopNetwork();
      stopMode();
      stopChanges();
    };
  }, [id, type]);
}
