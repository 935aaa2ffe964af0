type Step = (hurry: AbortController) => Promise<void>;

/**
 * The phone reads one message at a time: what is being said now, then what was said before, the newest
 * first. `hurry` is aborted when something new waits for the end of a step.
 */
export function createReadingOrder() {
  const now: Step[] = [];
  const earlier: Step[] = [];
  let step: AbortController | null = null;

  async function work(): Promise<void> {
    for (;;) {
      const next = now.shift() ?? earlier.pop();
      if (!next) break;
      step = new AbortController();
      if (now.length) step.abort();
      await next(step);
    }
    step = null;
  }

  function start(): void {
    if (!step) void work();
  }

  return {
    readNow(next: Step): void {
      now.push(next);
      step?.abort();
      start();
    },
    readLater(next: Step): void {
      earlier.push(next);
      start();
    },
    end(): void {
      now.length = earlier.length = 0;
      step?.abort();
    },
  };
}
