/*
 * Keeps time as an amount already banked plus, while running, what the clock has added since the
 * last start.
 */
import { clock } from '@/platform/clock/clock';

/** Milliseconds that run, stand still and are set. */
export function stopwatch() {
  let passed = 0;
  let since: number | null = null;
  const read = () => passed + (since === null ? 0 : clock.running() - since);

  function set(ms: number): void {
    passed = ms;
    if (since !== null) since = clock.running();
  }

  return {
    read,
    set,
    run(isRunning: boolean): void {
      // Banks the stretch before `since` changes, or it would be lost.
      passed = read();
      since = isRunning ? clock.running() : null;
    },
  };
}
