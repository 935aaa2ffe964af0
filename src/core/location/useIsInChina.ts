import { useEffect } from 'react';

import { chinaStore, freshChinaAnswer, isTimezoneInChina } from '../client/knownInChina';
import { useStore } from '../tools/useStore';
import { detectChina } from './china';

/**
 * Whether the traveller is in China. Looks for an answer when there is no fresh one; until then the
 * phone's time zone is the best guess.
 */
export function useIsInChina() {
  const { answer } = useStore(chinaStore);
  useEffect(() => {
    if (!freshChinaAnswer()) void detectChina();
  }, []);
  return {
    isInChina: answer?.isInChina ?? isTimezoneInChina(),
    isLoading: !answer,
    currentLocation: answer?.location ?? null,
    detectionMethod: answer?.detectionMethod ?? 'default',
    refresh: detectChina,
  };
}
