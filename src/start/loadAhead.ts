import { clock } from '@/platform/clock/clock';

type Load = () => Promise<unknown>;

const AFTER_MS = 3000;

/**
 * After the first screen: what the next presses open. In a browser a screen that must load first is
 * held back for another 300 ms by React.
 */
export const loadAhead = (load: () => Promise<unknown>[]) =>
  clock.after(AFTER_MS, () => void Promise.allSettled(load()));

let tabs: Record<string, Load> = {};

/** Only the route tree may import its screens, so it says how. */
export function loadTabsAhead(given: Record<string, Load>): void {
  tabs = given;
  loadAhead(() => Object.values(tabs).map((load) => load()));
}

/** Ends when a tab can be drawn. One that can't be loaded says so when it is opened. */
export async function loadTab(route: string): Promise<void> {
  await tabs[route]?.().catch(() => undefined);
}
