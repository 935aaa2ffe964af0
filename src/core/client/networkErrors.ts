import { clock } from '@/platform/clock/clock';

import { failureOf, requested } from './failure';
import type { Sent } from './repeatable';
import { sendInTime } from './sendInTime';
import { soundTexts } from './soundTexts';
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

/** A plain request, without any of the app's headers: for services that are not the backend. */
export async function fetchWithTimeout(
  address: string,
  { timeoutMs = 30_000, ...options }: Sent & { timeoutMs?: number } = {},
): Promise<Response> {
  const place = address.split('?')[0];
  try {
    return await sendInTime(
      timeoutMs,
      async () => [address, options],
      () =>
        new NetworkTimeoutError(`Request to ${place} timed out after ${timeoutMs}ms`, timeoutMs),
    );
  } catch (error) {
    if (error instanceof NetworkTimeoutError) throw error;
    throw new NetworkError(`Network request failed: ${(error as Error).message}`, error);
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
  withTimeout(
    requested((answer.json() as Promise<T>).then(soundTexts)),
    BODY_TIMEOUT_MS,
    'Reading the answer',
  );

/** A request that was given its whole time is not sent again. */
const isRetryable = (error: unknown): boolean => {
  const { kind, status } = failureOf(error);
  return (
    kind === 'network' ||
    (kind === 'timeout' && !status && (error as Error).name !== 'TimeoutError')
  );
};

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

export const isTimeoutError = (error: unknown): boolean => failureOf(error).kind === 'timeout';

/** No answer came, or none in time. */
export const isNetworkError = (error: unknown): boolean =>
  ['network', 'timeout'].includes(failureOf(error).kind);

/** What to tell the traveller about a failed call. */
export function getNetworkErrorMessage(
  error: unknown,
  otherwise: string = clientTexts.t('common.something_went_wrong'),
): string {
  const { t } = clientTexts;
  const { kind, message } = failureOf(error);
  if (kind === 'network') return t('common.network_failed');
  if (kind === 'timeout') return t('common.request_timed_out');
  if (kind === 'full') return t('common.storage_full');
  if (kind === 'broken') return t('common.backend_failed');
  return message || otherwise;
}

/** For a text that puts a failure down to the connection: a full phone fails at the same places. */
export const orStorageFull = (error: unknown, otherwise: string): string =>
  failureOf(error).kind === 'full' ? clientTexts.t('common.storage_full') : otherwise;
