import { clock } from '@/platform/clock/clock';

/** Half a frame: the other half is the screen's. */
const SLICE_MS = 8;

/**
 * Long work that may rest wherever it yields. The screen moves and answers meanwhile. This is for all that takes
 * more than 100 ms in `npm run bench phone`.
 */
export async function inSlices<T>(work: Generator<void, T>): Promise<T> {
  for (;;) {
    const end = clock.running() + SLICE_MS;
    do {
      const step = work.next();
      if (step.done) return step.value;
    } while (clock.running() < end);
    await clock.wait(0);
  }
}
