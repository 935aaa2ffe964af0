import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { appState } from '@/platform/app/appState';
import type { AffiliateConfig } from '@/records/affiliateConfig';

import { affiliateConfig } from './affiliateConfig';

const HALF_A_MINUTE = 30_000;
const FIVE_MINUTES = 300_000;

/** Undefined while it is asked for, and null where there are no partners: then nothing links to them. */
export function useAffiliateConfig(): AffiliateConfig | null | undefined {
  const { online } = useNetworkState();
  useEffect(() => {
    void affiliateConfig.refresh(HALF_A_MINUTE);
    return appState.onChange((active) => {
      if (active) void affiliateConfig.refresh(FIVE_MINUTES);
    });
  }, [online]);
  return useStore({ subscribe: affiliateConfig.subscribe, getState: affiliateConfig.get });
}
