import { asRecord } from './apiError';

const LOST =
  /network request failed|failed to fetch|networkerror|timed out|timeout|network connection was lost|the internet connection appears to be offline/i;

/** Whether a load failed for want of a network, as opposed to a refusal by the backend. */
export function isLoadNetworkError(error: unknown): boolean {
  if (!error) return false;
  const { name, message } = asRecord(error);
  if (name === 'TimeoutError' || name === 'AbortError') return true;
  return LOST.test(typeof message === 'string' ? message : String(error));
}

/** What to tell the traveller about a failed load. */
export function loadErrorMessage(
  error: unknown,
  t: (key: 'trip.network_error') => string,
  fallback: string,
): string {
  if (isLoadNetworkError(error)) return t('trip.network_error');
  const { message } = asRecord(error);
  return typeof message === 'string' && message ? message : fallback;
}
