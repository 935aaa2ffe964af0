import { postOnce } from '@/core/client/onePress';
import { storedValue } from '@/core/tools/stored';

const CLAIM = '/api/mobile/departure_claims/claim.json';
const PATIENCE_MS = 8000;

type Answer = { short_token?: string | null } | null;

const done = storedValue({ key: '@agency_departure_claim_done', read: () => true });

/**
 * The code of a departure whose link was followed before the app was on this phone. Asked until the
 * backend has answered once, then never again.
 */
export async function claimPendingDeparture(): Promise<string | null> {
  try {
    if (await done.get()) return null;
    // The backend gives the code away once.
    const answer = await postOnce<Answer>(CLAIM, {}, 'code', PATIENCE_MS);
    await done.set(true);
    return answer?.short_token || null;
  } catch {
    return null;
  }
}
