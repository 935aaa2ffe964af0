import { useEffect, useSyncExternalStore } from 'react';

import { chinaStore, freshChinaAnswer } from '../client/knownInChina';
import { detectChina } from './china';

/** Whether the traveller is in China. Looks for an answer when there is no fresh one. */
export function useIsInChina() {
  const { answer } = useSyncExternalStore(chinaStore.subscribe, chinaStore.getState);
  useEffect(() => {
    if (!freshChinaAnswer()) void detectChina();
  }, []);
  return {
    isInChina: answer?.isInChina ?? false,
    isLoading: !answer,
    currentLocation: answer?.location ?? null,
    detectionMethod: answer?.detectionMethod ?? 'default',
    refresh: detectChina,
  };
}
