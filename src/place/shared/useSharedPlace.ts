import { useEffect, useState } from 'react';

import { failureOf } from '@/core/client/failure';
import { whileCurrent } from '@/core/tools/latest';

import { fetchSharedPlace, type SharedPlace } from './sharedPlace';

interface Loaded {
  place: SharedPlace | null;
  problem: 'not_found' | 'failed' | null;
}
const NOTHING: Loaded = { place: null, problem: null };

const problemOf = (error: unknown): Loaded['problem'] => {
  const { kind, status } = failureOf(error);
  // A token that can't be asked for leads to no place either.
  return status === 404 || kind === 'own' ? 'not_found' : 'failed';
};

/** Other tokens need another `key`. */
export function useSharedPlace(shareToken: string) {
  const [loaded, setLoaded] = useState(NOTHING);
  const [attempt, setAttempt] = useState(0);
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        fetchSharedPlace(shareToken).then(
          (place) =>
            isCurrent() && setLoaded({ place, problem: place?.destination ? null : 'not_found' }),
          (error: unknown) => isCurrent() && setLoaded({ place: null, problem: problemOf(error) }),
        );
      }),
    [shareToken, attempt],
  );
  const retry = () => {
    setLoaded(NOTHING);
    setAttempt(attempt + 1);
  };
  return { ...loaded, retry };
}
