import type { ScrollView } from 'react-native';

import { clock } from '../clock/clock';

const SCROLL_KEYS = ['ArrowUp', 'ArrowDown', 'PageUp', 'PageDown', 'Home', 'End', ' '];
const STILL_MS = 150;

/** A browser tells of no drags: wheel, touch and keys are the traveller's hand. */
export function watchHandScroll(
  view: ScrollView,
  { begin, end }: { begin: () => void; end: () => void },
): () => void {
  const node = view.getScrollableNode() as HTMLElement | null;
  if (!node) return () => undefined;
  let rest: (() => void) | null = null;
  const move = () => {
    if (!rest) begin();
    rest?.();
    rest = clock.after(STILL_MS, () => {
      rest = null;
      end();
    });
  };
  const key = (event: KeyboardEvent) => {
    if (SCROLL_KEYS.includes(event.key)) move();
  };
  const events = ['wheel', 'touchmove'] as const;
  events.forEach((name) => node.addEventListener(name, move, { passive: true }));
  node.addEventListener('keydown', key);
  return () => {
    rest?.();
    events.forEach((name) => node.removeEventListener(name, move));
    node.removeEventListener('keydown', key);
  };
}
