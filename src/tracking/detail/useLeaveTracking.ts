import { NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect } from 'react';

import { router } from '@/core/ui/router';
import { requestTripCardFocus } from '@/trips/open/tripCardFocus';

/** The way back. Who came from a trip finds it pointed out in My Trips, however they leave. */
export function useLeaveTracking(tripId: number): () => void {
  const screen = use(NavigationContext);
  useEffect(
    () =>
      tripId ? screen?.addListener('beforeRemove', () => requestTripCardFocus(tripId)) : undefined,
    [screen, tripId],
  );
  return () => {
    if (router.canGoBack()) router.back();
    else router.replace(tripId ? '/(tabs)/my-trips' : '/search/price-tracking');
  };
}
