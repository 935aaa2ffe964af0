import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import type { Trip } from '@/records/trip';

import { userTripDraftsApi } from '../draft/userTripDraftsApi';
import { tripBasicsSaved } from './saveTripBasics';

type Loaded = { trip: Trip | null; failure: unknown };

/** One of the traveller's own trips, as the backend has it now. Another one needs another screen. */
export function useTripToEdit(id: number, userId: number | undefined) {
  const [loaded, setLoaded] = useState<Loaded | null>(null);
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    if (!userId) return;
    return whileCurrent((isCurrent) => {
      const put = (next: Loaded) => void (isCurrent() && setLoaded(next));
      tripBasicsSaved(id)
        .then(() => userTripDraftsApi.getEditData({ id, userId }))
        .then(
          (data) => put({ trip: data?.preference ?? null, failure: null }),
          (failure: unknown) => put({ trip: null, failure }),
        );
    });
  }, [id, userId, attempt]);
  return {
    ...loaded,
    isLoading: !loaded,
    update: (trip: Trip) => setLoaded({ trip, failure: null }),
    retry() {
      setLoaded(null);
      setAttempt(attempt + 1);
    },
  };
}
