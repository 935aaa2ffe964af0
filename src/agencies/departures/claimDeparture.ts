import { apiFetchJSON } from '@/core/client/apiFetch';
import { storedValue } from '@/core/tools/stored';

const CLAIM = '/api/mobile/departure_claims/claim.json';
const PATIENCE_MS = 8000;

const done = storedValue({ key: '@agency_departure_claim_done', read: () => true });

/**
 * The code of a departure whose link was followed before the app was on this phone. Asked until the
 * backend has answered once, then never again.
 */
export async function claimPendingDeparture(): Promise<string | null> {
  try {
    if (await done.get()) return null;
    const answer = await apiFetchJSON<{ short_token?: string | null } | null>(CLAIM, {
      method: 'POST',
      body: '{}',
      timeoutMs: PATIENCE_MS,
    });
    await done.set(true);
    return answer?.short_token || null;
  } catch {
    return null;
  }
}
