import { apiFetchJSON, type ApiOptions } from '@/core/client/apiFetch';
import { Told } from '@/core/client/failure';
import { repeatable } from '@/core/client/repeatable';

type Answer = { success?: boolean; error?: string } | null;

/** Only the backend's own word counts. Fails with what it says, when it says anything. */
async function ask(path: string, options: ApiOptions): Promise<void> {
  const answer = await apiFetchJSON<Answer>(path, options);
  if (!answer?.success) throw new Told(answer?.error ?? '');
}

/** The backend keeps the account for a while, so that the traveller can still take it back. */
export const requestDeletion = () => ask('/api/mobile/auth/account', { method: 'DELETE' });
export const cancelDeletion = () => ask('/api/mobile/auth/cancel_deletion', repeatable('POST'));
