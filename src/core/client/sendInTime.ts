import { clock } from '@/platform/clock/clock';

import { requested } from './failure';

export const timeoutError = (timeoutMs: number): Error =>
  Object.assign(new Error(`Request timed out after ${timeoutMs}ms`), { name: 'TimeoutError' });

/**
 * Sends the request that `prepare` describes. It ends with `timeUp()` when its answer has not begun
 * in time, also while its headers are still being made. It is then aborted, or never sent.
 */
export async function sendInTime(
  timeoutMs: number,
  prepare: () => Promise<readonly [address: string, options: RequestInit]>,
  timeUp: () => Error = () => timeoutError(timeoutMs),
): Promise<Response> {
  const abort = new AbortController();
  let stop = () => {};
  const late = new Promise<never>((_, fail) => {
    stop = clock.after(timeoutMs, () => {
      fail(timeUp());
      abort.abort();
    });
  });
  async function send(): Promise<Response> {
    const [address, options] = await prepare();
    if (abort.signal.aborted) throw timeUp();
    return requested(fetch(address, { ...options, signal: abort.signal }));
  }
  try {
    return await Promise.race([send(), late]);
  } finally {
    stop();
  }
}
