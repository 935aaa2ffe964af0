import { series } from '@/core/tools/series';
import { lateCode } from '@/core/ui/lateCode';
import { clock } from '@/platform/clock/clock';

type Load = () => Promise<unknown>;

const AFTER_MS = 3000;
/** Enough for a press to be answered. */
const PAUSE_MS = 50;
const inOrder = series();

/**
 * After the first screen: what the next presses open. In a browser a screen that must load first is
 * held back for another 300 ms by React. Each comes by itself, so that a slow phone goes on answering.
 */
export const loadAhead = (loads: readonly Load[]) =>
  clock.after(AFTER_MS, () => {
    for (const load of loads)
      void inOrder(async () => {
        await lateCode(load).catch(() => undefined);
        await clock.wait(PAUSE_MS);
      });
  });

let tabs: Record<string, Load> = {};

/** Only the route tree may import its screens, so it says how. */
export const provideTabs = (given: Record<string, Load>): void => void (tabs = given);

/** Ends when a tab can be drawn. One that can't be loaded says so when it is opened. */
export async function loadTab(route: string): Promise<void> {
  await tabs[route]?.().catch(() => undefined);
}
