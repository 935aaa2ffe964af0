import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf, isPassing } from '@/core/client/failure';
import { apiPath } from '@/core/client/path';
import { useFresh } from '@/core/client/useFresh';
import { useLocale } from '@/core/texts/useTexts';
import { readTracking, type TrackingAnswer } from '@/offers/trackings/readTracking';
import type { PriceTracking } from '@/records/priceTracking';

/** Null when there is none under this address any more. */
async function fetchShared(token: string): Promise<PriceTracking | null> {
  try {
    const path = apiPath`/track/${token}.json`;
    const answer = await apiFetchJSON<{ tracking?: TrackingAnswer | null } | null>(path);
    return answer?.tracking ? readTracking(answer.tracking) : null;
  } catch (error) {
    if (isPassing(failureOf(error))) throw error;
    return null;
  }
}

/** A tracking of somebody else. */
export function useSharedTracking(token: string) {
  const locale = useLocale();
  return useFresh(() => fetchShared(token), [token, locale]);
}
