import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { patience } from '../tools/lib/day.cjs';

/** What takes longer hangs. The error says where, since it is made as the work begins. */
export async function inTime<T>(wish: string, work: Promise<T>): Promise<T> {
  const late = new Error(`Waited in vain for ${wish}`);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = new Promise<never>((_, fail) => (timer = setTimeout(fail, patience(), late)));
  return Promise.race([work, end]).finally(() => clearTimeout(timer));
}

/** A page is never further ahead of the journey than this. */
const AHEAD = 200;

interface Paced {
  runOn?: (ms: number) => void;
}

/** Runs in the page: its time passes only as far as it may. */
function holdTime(): void {
  const real = performance.now.bind(performance);
  let looked = real();
  let time = 0;
  let left = 0;
  performance.now = () => {
    const before = looked;
    looked = real();
    const passed = Math.min(looked - before, left);
    left -= passed;
    return (time += passed);
  };
  const begun = Date.now() - time;
  Date.now = () => Math.floor(begun + performance.now());
  const draw = globalThis.requestAnimationFrame.bind(globalThis);
  globalThis.requestAnimationFrame = (run) => draw(() => run(performance.now()));
  (globalThis as Paced).runOn = (ms) => {
    performance.now();
    left = ms;
  };
}

/**
 * On a busy machine a page could run on for seconds before the journey looks at it: a notice would be
 * gone by then. So the page's time waits for the journey.
 */
export async function keepPace(page: Page): Promise<void> {
  await page.addInitScript(holdTime);
  const evaluate = page.evaluate.bind(page);
  const follow = async () => {
    while (!page.isClosed()) {
      // While another page opens, nobody is there to hear it.
      await evaluate((ms) => (globalThis as Paced).runOn?.(ms), AHEAD).catch(() => undefined);
      page.setDefaultTimeout(patience());
      await wait(AHEAD / 2);
    }
  };
  void follow();
}
