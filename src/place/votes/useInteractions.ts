import { useEffect } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';

import { interactions, requestDestinationInteractions } from './destinationInteractions';

/** The numbers of a place; undefined until they are known. */
export function useInteractions(id: number) {
  const { user } = useAuth();
  useEffect(() => void requestDestinationInteractions(id), [id, user?.id]);
  return useStore(interactions, (state) => state[id]);
}
