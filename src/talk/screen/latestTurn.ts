import { clock } from '@/platform/clock/clock';

/** Brings the newest turn into sight: at once, or when the traveller comes back to the screen. */
export function createLatestTurn(show: () => void) {
  let inSight = false;
  let owed = false;
  let cancel = () => {};

  function showSoon(delay: number): void {
    cancel();
    cancel = clock.after(delay, show);
  }

  return {
    inSight: () => inSight,
    showSoon,
    /** There is a new one. */
    arrived(delay = 250): void {
      if (inSight) showSoon(delay);
      else owed = true;
    },
    owe: () => void (owed = true),
    focus(): void {
      inSight = true;
      if (owed) showSoon(250);
      owed = false;
    },
    blur(): void {
      inSight = false;
      cancel();
    },
  };
}
