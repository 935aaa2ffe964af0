import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { usePolling } from '@/core/tools/usePolling';
import type { CostEstimate } from '@/records/tripReports';
import type { TripCardPage } from '@/trips/cardPage.types';

import { costStatusPath } from './costStatusPath';

const PACE_MS = 10_000;

/** The estimate of the shown trip. One that is being made is asked for until it is there. */
export function useCostEstimate({ trip, offline, patch }: TripCardPage): CostEstimate | null {
  const estimate = trip.cost_estimate ?? null;
  const path = costStatusPath(trip);
  usePolling<CostEstimate | null>({
    interval: PACE_MS,
    enabled: !offline && !!path && estimate?.status === 'pending',
    pollFn: () =>
      apiFetchJSON<CostEstimate | null>(path!).catch((error: unknown) => {
        const { status } = failureOf(error);
        // Whoever may not see it would be refused for ever.
        if (status === 403 || status === 404) return { status: 'failed' };
        throw error;
      }),
    shouldStop(answer) {
      if (!answer?.status || ['pending', 'not_available'].includes(answer.status)) return false;
      patch({ cost_estimate: answer });
      return true;
    },
    onError: (error) => console.warn('Error polling cost estimation:', error),
  });
  return estimate;
}
