import { clock } from '../clock/clock';

/** A little less than a browser waits before it opens a menu of its own. */
const HELD_MS = 400;
/** A finger that travels further than this moves the map. */
const STILL = 10;

/** Tells a press that stays in its place from one that ends or moves on. */
export function createHold() {
  let start = [0, 0];
  let cancel = () => {};
  let wasHeld = false;
  return {
    /** Without `onHeld` for a press that means something else, however long it is. */
    begin(x: number, y: number, onHeld?: () => void): void {
      cancel();
      start = [x, y];
      wasHeld = false;
      if (!onHeld) return;
      cancel = clock.after(HELD_MS, () => {
        wasHeld = true;
        onHeld();
      });
    },
    move(x: number, y: number): void {
      if (Math.hypot(x - start[0], y - start[1]) > STILL) cancel();
    },
    /** Answers whether it was a long press, and so is no short one. */
    end(): boolean {
      cancel();
      return wasHeld;
    },
  };
}
