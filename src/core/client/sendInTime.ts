import { clock } from '@/platform/clock';

/**
 * Runs a request that ends with `timeUp()` when its answer has not begun in time, also while its
 * headers are still being made. The request is then aborted, or never sent.
 */
export async function sendInTime(
  timeoutMs: number,
  send: (signal: AbortSignal) => Promise<Response>,
  timeUp: () => Error,
): Promise<Response> {
  const abort = new AbortController();
  let stop = () => {};
  const late = new Promise<never>((_, fail) => {
    stop = clock.after(timeoutMs, () => {
      fail(timeUp());
      abort.abort();
    });
  });
  try {
    return await Promise.race([send(abort.signal), late]);
  } finally {
    stop();
  }
}

export const timeoutError = (timeoutMs: number): Error =>
  Object.assign(new Error(`Request timed out after ${timeoutMs}ms`), { name: 'TimeoutError' });
