import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';

import { stillWanted } from '../tools/leaving';
import { isBackend } from './env';
import { requested } from './failure';
import { listenFor } from './whoAnswers';

/** Where nobody answers, this is enough for somebody to do so after all. */
const WITHOUT_ANSWERS_MS = 5000;
/** Once somebody does, a slow network still brings what was asked before. After this it was lost. */
const LOST_MS = 8000;

const timeoutError = (timeoutMs: number): Error =>
  Object.assign(new Error(`Request timed out after ${timeoutMs}ms`), { name: 'TimeoutError' });

/**
 * Sends the request that `prepare` describes. It ends with `timeUp()` when its answer has not begun
 * in time, also while its headers are still being made. It is then aborted, or never sent. What was
 * asked in a tunnel is asked again behind it; what changes something is sent again by those who keep it.
 */
export async function sendInTime(
  timeoutMs: number,
  prepare: () => Promise<readonly [address: string, options: RequestInit]>,
  timeUp: () => Error = () => timeoutError(timeoutMs),
): Promise<Response> {
  const abort = new AbortController();
  const isWanted = stillWanted();
  const end = clock.running() + timeoutMs;
  let isQuestion = false;
  let isBack = false;
  let stop = () => {};
  let forget = () => {};
  const late = new Promise<never>((_, fail) => {
    function waitFor(ms: number): void {
      stop();
      stop = clock.after(Math.min(ms, end - clock.running()), () => {
        fail(timeUp());
        abort.abort();
      });
    }
    waitFor(network.state().online ? timeoutMs : WITHOUT_ANSWERS_MS);
    forget = network.onChange(({ online }, before) => {
      if (!online || before.online) return;
      isBack = true;
      waitFor(isQuestion ? LOST_MS : timeoutMs);
    });
  });
  async function send(): Promise<Response> {
    const [address, options] = await prepare();
    if (abort.signal.aborted) throw timeUp();
    isQuestion = !options.method;
    const sent = requested(fetch(address, { ...options, signal: abort.signal }));
    return isBackend(address) ? listenFor(sent, address) : sent;
  }
  try {
    return await Promise.race([send(), late]);
  } catch (error) {
    if (!isQuestion || !isBack || !isWanted()) throw error;
  } finally {
    stop();
    forget();
  }
  return sendInTime(timeoutMs, prepare, timeUp);
}
