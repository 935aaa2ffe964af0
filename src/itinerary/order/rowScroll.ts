import type { RefObject } from 'react';
import type { ScrollView, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { clock } from '@/platform/clock/clock';
import { everyFrame } from '@/platform/clock/frames';

/** So far from the upper and the lower end it begins, slowly. */
const EDGE = 110;
/** Points a second, at the end itself. */
const FASTEST = 500;

export interface ListPage {
  scroll: RefObject<ScrollView | null>;
  /** How much of its foot the tabs cover. */
  covered: number;
}

/** React Native's types leave these out. */
type Scrolling = Record<'getNativeScrollRef' | 'getInnerViewRef', () => View | null>;

/** What can be seen of a page, by the window's points. */
interface Sight {
  top: number;
  bottom: number;
  /** How far the page is scrolled, and how far it can be. */
  at: number;
  greatest: number;
}

function look({ scroll, covered }: ListPage, done: (sight: Sight) => void): void {
  const page = scroll.current as unknown as Scrolling | null;
  page?.getNativeScrollRef()?.measureInWindow((_x, top, _width, height) =>
    page.getInnerViewRef()?.measureInWindow((_left, start, _all, content) =>
      done({
        top,
        bottom: top + height - covered,
        at: top - start,
        greatest: content - height,
      }),
    ),
  );
}

function speedAt(y: number, { top, bottom }: Sight): number {
  const edge = Math.min(EDGE, (bottom - top) / 4);
  const beyond = Math.max(0, y - (bottom - edge)) - Math.max(0, top + edge - y);
  return FASTEST * Math.max(-1, Math.min(1, beyond / edge));
}

/**
 * Scrolls a page on while a finger drags something near its upper or lower end, and tells by how much.
 * `fingerY` is where the finger is in the window, or null while there is nothing to scroll for.
 */
export function scrollAtEnds(
  page: ListPage,
  fingerY: () => number | null,
  onScroll: (by: number) => void,
): () => void {
  let sight: Sight | null = null;
  look(page, (seen) => void (sight = seen));
  const begun = fingerY() ?? 0;
  let last = clock.running();
  return everyFrame(() => {
    const now = clock.running();
    const seconds = (now - last) / 1000;
    last = now;
    const y = fingerY();
    if (!sight || y === null) return;
    const speed = speedAt(y, sight);
    const to = Math.max(0, Math.min(sight.greatest, sight.at + speed * seconds));
    // Who takes hold near an end may well go away from it.
    if (to === sight.at || speed * (y - begun) <= 0) return;
    page.scroll.current?.scrollTo({ y: to, animated: false });
    onScroll(to - sight.at);
    sight.at = to;
  });
}

/** Scrolls no further than needed to see a view, or of a long one its beginning. */
export function keepInSight(view: View | null, page: ListPage): void {
  look(page, ({ top, bottom, at }) =>
    view?.measureInWindow((_x, y, _width, height) => {
      const above = y - top - space.s;
      const by = Math.min(above, Math.max(0, y + height + space.s - bottom));
      if (by) page.scroll.current?.scrollTo({ y: at + by, animated: true });
    }),
  );
}
