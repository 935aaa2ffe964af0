import { asRecord } from '@/core/client/apiError';
import { failureOf } from '@/core/client/failure';

/** Why the list doesn't come: the traveller can do something about the first two. */
export function loadFailureReason(
  error: unknown,
  { online = true }: { online?: boolean } = {},
): 'offline' | 'auth' | 'server' {
  const { kind, status } = failureOf(error);
  const { redirected, nonJson } = asRecord(error);
  if (!online) return 'offline';
  // Some backends send those who aren't signed in to a page where they can.
  if (status === 401 || status === 403 || (redirected && nonJson)) return 'auth';
  return !status && (kind === 'network' || kind === 'timeout') ? 'offline' : 'server';
}
