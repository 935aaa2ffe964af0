import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';

import { keptAlerts } from './keptAlerts';

const NONE: string[] = [];

/** The alerts of an own trip that its traveller has had enough of. */
export function useKeptAlerts(tripId: number | null | undefined): string[] {
  useEffect(() => {
    if (tripId) void keptAlerts.load(tripId);
  }, [tripId]);
  return useStore(keptAlerts.store, () => (tripId ? keptAlerts.of(tripId) : NONE));
}
