import { clock } from '@/platform/clock';

import { sendInTime } from './sendInTime';
import { clientTexts } from './clientTexts';

export class NetworkError extends Error {
  override name = 'NetworkError';
  constructor(
    message: string,
    readonly originalError?: unknown,
  ) {
    super(message);
  }
}

export class NetworkTimeoutError extends Error {
  override name = 'NetworkTimeoutError';
  constructor(
    message: string,
    readonly timeoutMs: number,
  ) {
    super(message);
  }
}

const nameOf = (error: unknown): string => (error as Error | null)?.name ?? '';
const messageOf = (error: unknown): string => String((error as Error | null)?.message ?? '');

/** A plain request, without any of the app's headers: for services that are not the backend. */
export async function fetchWithTimeout(
  address: string,
  { timeoutMs = 30_000, ...options }: Omit<RequestInit, 'signal'> & { timeoutMs?: number } = {},
): Promise<Response> {
  const place = address.split('?')[0];
  try {
    return await sendInTime(
      timeoutMs,
      (signal) => fetch(address, { ...options, signal }),
      () =>
        new NetworkTimeoutError(`Request to ${place} timed out after ${timeoutMs}ms`, timeoutMs),
    );
  } catch (error) {
    if (error instanceof NetworkTimeoutError) throw error;
    throw new NetworkError(`Network request failed: ${messageOf(error)}`, error);
  }
}

/** Stops waiting after a while. The operation itself goes on; its result is dropped. */
export async function withTimeout<T>(
  operation: Promise<T>,
  ms: number,
  label = 'Operation',
): Promise<T> {
  let stop = () => {};
  const late = new Promise<never>((_, fail) => {
    const timeUp = () => fail(new NetworkTimeoutError(`${label} timed out after ${ms}ms`, ms));
    stop = clock.after(ms, timeUp);
  });
  try {
    return await Promise.race([operation, late]);
  } finally {
    stop();
  }
}

const BODY_TIMEOUT_MS = 60_000;

/** A phone's request answers before its body has come, and a connection may die in between. */
export const readJSON = <T>(answer: Response): Promise<T> =>
  withTimeout(answer.json() as Promise<T>, BODY_TIMEOUT_MS, 'Reading the answer');

const isRetryable = (error: unknown): boolean =>
  ['NetworkTimeoutError', 'NetworkError', 'TypeError', 'AbortError'].includes(nameOf(error));

/** Tries again after failures of the network itself. An answer, whatever its status, is final. */
export async function withRetry<T>(
  operation: () => Promise<T>,
  {
    maxRetries = 3,
    retryDelayMs = 1000,
    onRetry,
  }: {
    maxRetries?: number;
    retryDelayMs?: number;
    onRetry?: (attempt: number, error: unknown) => void;
  } = {},
): Promise<T> {
  for (let attempt = 0; ; attempt++) {
    try {
      return await operation();
    } catch (error) {
      if (attempt >= maxRetries || !isRetryable(error)) throw error;
      onRetry?.(attempt + 1, error);
      await clock.wait(retryDelayMs * 2 ** attempt);
    }
  }
}

export const isTimeoutError = (error: unknown): boolean =>
  ['NetworkTimeoutError', 'AbortError', 'TimeoutError'].includes(nameOf(error)) ||
  /timeout|timed out/i.test(messageOf(error));

export const isNetworkError = (error: unknown): boolean =>
  ['NetworkError', 'TypeError'].includes(nameOf(error)) ||
  isTimeoutError(error) ||
  /network|connection/i.test(messageOf(error));

/** What to tell the traveller about a failed call. */
export function getNetworkErrorMessage(error: unknown): string {
  const { t } = clientTexts;
  if (nameOf(error) === 'NetworkError') return t('common.network_failed');
  if (isTimeoutError(error)) return t('common.request_timed_out');
  if (isNetworkError(error)) return t('common.network_failed');
  return messageOf(error) || t('common.something_went_wrong');
}
