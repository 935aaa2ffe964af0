/*
 * Plans a trip from a bare query and opens it, keeping `busy` and `error` for the caller to show.
 */
import { router } from 'expo-router';
import { useState } from 'react';

import { tripApi } from '@/core/client/tripApi';
import { tripPath } from '@/trips/tripPath';

export function usePlanning() {
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const submit = async (query: string) => {
    setBusy(true);
    setError(null);
    try {
      const trip = await tripApi.createTrip({ query, focus_tags: [] });
      const status = await tripApi.pollTripStatus(trip.id, { interval: 1000 });
      // The user's own copy comes first, then the planned trip, and last the one that `createTrip`
      // returned.
      const planned = status.user_trip_preference ?? status.trip_data ?? trip;
      router.push(tripPath(planned));
    } catch (failure) {
      setError((failure as Error).message);
    }
    setBusy(false);
  };
  return { busy, error, submit };
}
