import { clock } from '@/platform/clock/clock';

/** Screens needn't draw every word that the model writes. */
const SHOWN_EVERY = 50;

export function throttleStreamUpdates(apply: (text: string) => void): (text: string) => void {
  let last = -Infinity;
  return (text) => {
    if (clock.running() - last < SHOWN_EVERY) return;
    last = clock.running();
    apply(text);
  };
}
