import { useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import { type DayLayout, pickDayInView } from './dayInView';

/** Smaller moves don't change the day that is read, and scrolling stays light. */
const SCROLL_QUANTUM_PT = 8;

/** Follows which day of a scrolled list is being read. Give each handler to the view it is named after. */
export function useDayInView(expanded: ReadonlySet<number>) {
  const [layouts, setLayouts] = useState<ReadonlyMap<number, DayLayout>>(new Map());
  const [listOffset, setListOffset] = useState(0);
  const [viewportHeight, setViewportHeight] = useState(0);
  const [scrollOffset, setScrollOffset] = useState(0);
  return {
    focusedPosition: pickDayInView({
      layouts,
      listOffset,
      scrollOffset,
      viewportHeight,
      expanded,
    }),
    onDayLayout: (position: number, y: number, height: number) =>
      setLayouts((before) => {
        const known = before.get(position);
        const isSame = known && Math.abs(known.y - y) < 1 && Math.abs(known.height - height) < 1;
        return isSame ? before : new Map(before).set(position, { y, height });
      }),
    onListLayout: ({ nativeEvent }: LayoutChangeEvent) =>
      setListOffset(Math.round(nativeEvent.layout.y)),
    onViewportLayout: ({ nativeEvent }: LayoutChangeEvent) =>
      setViewportHeight(Math.round(nativeEvent.layout.height)),
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      setScrollOffset(
        Math.round(nativeEvent.contentOffset.y / SCROLL_QUANTUM_PT) * SCROLL_QUANTUM_PT,
      ),
  };
}
