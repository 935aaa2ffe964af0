import { apiFetchJSON } from '@/core/client/apiFetch';

type Answer = { success?: boolean; error?: string } | null;

/** Fails with what the backend says, when it says anything. */
async function ask(path: string, method: string): Promise<void> {
  const answer = await apiFetchJSON<Answer>(path, { method });
  if (!answer?.success) throw new Error(answer?.error ?? '');
}

/** The backend keeps the account for a while, so that the traveller can still take it back. */
export const requestDeletion = () => ask('/api/mobile/auth/account', 'DELETE');
export const cancelDeletion = () => ask('/api/mobile/auth/cancel_deletion', 'POST');
