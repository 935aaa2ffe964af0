import { failureOf } from '@/core/client/failure';
import { useLoaded } from '@/core/client/useLoaded';

import { fetchSharedPlace } from './sharedPlace';

function problemOf(error: unknown): 'not_found' | 'failed' {
  const { kind, status } = failureOf(error);
  // A token that can't be asked for leads to no place either.
  return status === 404 || kind === 'own' ? 'not_found' : 'failed';
}

/** Other tokens need another `key`. */
export function useSharedPlace(shareToken: string) {
  const { data: place, error, retry } = useLoaded(fetchSharedPlace, shareToken);
  const isEmpty = place !== undefined && !place?.destination;
  return { place, problem: error ? problemOf(error) : isEmpty ? 'not_found' : null, retry };
}
