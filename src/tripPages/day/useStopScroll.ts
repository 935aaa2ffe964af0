import { type RefObject, useState } from 'react';
import type { ScrollView, View } from 'react-native';

import { clock } from '@/platform/clock/clock';
import { scrollAnchorIntoView } from '@/core/ui/revealInScroll';

/** How long a stop that was asked for stays in sight while things above it find their size. */
const HOLD_MS = 3000;
const MARGIN = 20;

function stopScroll(scroll: RefObject<ScrollView | null>) {
  const stops = new Map<number, View>();
  let held: { index: number; until: number } | null = null;
  const show = (index: number) => scrollAnchorIntoView(stops.get(index), scroll.current, MARGIN);
  return {
    placeStop: (index: number) => (view: unknown) => {
      if (view) stops.set(index, view as View);
      else stops.delete(index);
    },
    hold(index: number): void {
      held = { index, until: clock.now() + HOLD_MS };
      show(index);
    },
    settle(): void {
      if (held && clock.now() < held.until) show(held.index);
    },
    release: () => void (held = null),
    toTop: () => scroll.current?.scrollTo({ y: 0, animated: true }),
  };
}

/** Lets a page scroll to its stops. */
export const useStopScroll = (scroll: RefObject<ScrollView | null>) =>
  useState(() => stopScroll(scroll))[0];
