import { clock } from '@/core/tools/clock';

const AFTER_MS = 3000;

/**
 * After the first screen: what the next presses open. In a browser a screen that must load first is
 * held back for another 300 ms by React.
 */
export const loadAhead = (load: () => Promise<unknown>[]) =>
  clock.after(AFTER_MS, () => void Promise.allSettled(load()));
