import { clock } from '@/platform/clock/clock';

/** An answer has this long to take its place on the page. */
const DRAWN_MS = 250;
/** So long an answer is being read. */
const READ_MS = 60_000;

/**
 * Anything else that comes in stands among the turns by its time, but above an answer that is being
 * read: below, it would come into sight in its place.
 */
export const placeAmongTurns = ({ createdAt }: { createdAt: number }): number =>
  createdAt - READ_MS;

/** Brings the newest turn into sight: when it comes, or when the traveller comes back to the screen. */
export function createLatestTurn(show: (isSeen: boolean) => void) {
  let inSight = false;
  let owed = false;
  let cancel = () => {};

  return {
    inSight: () => inSight,
    /** There is a new one. */
    arrived(delay = DRAWN_MS): void {
      cancel();
      if (inSight) cancel = clock.after(delay, () => show(true));
      else owed = true;
    },
    owe: () => void (owed = true),
    focus(): void {
      inSight = true;
      // Later, it would move under the traveller's hand.
      if (owed) show(false);
      owed = false;
    },
    blur(): void {
      inSight = false;
      cancel();
    },
  };
}
