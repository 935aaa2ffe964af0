import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';

import { isBackend } from './env';
import { requested } from './failure';
import { listenFor } from './whoAnswers';

/** Enough for somebody to answer after all. */
const WITHOUT_ANSWERS_MS = 5000;

const timeoutError = (timeoutMs: number): Error =>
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
    const patience = network.state().online ? timeoutMs : Math.min(timeoutMs, WITHOUT_ANSWERS_MS);
    stop = clock.after(patience, () => {
      fail(timeUp());
      abort.abort();
    });
  });
  async function send(): Promise<Response> {
    const [address, options] = await prepare();
    if (abort.signal.aborted) throw timeUp();
    const sent = requested(fetch(address, { ...options, signal: abort.signal }));
    return isBackend(address) ? listenFor(sent, address) : sent;
  }
  try {
    return await Promise.race([send(), late]);
  } finally {
    stop();
  }
}
