import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** From this width on, in points, a screen with a map gives it a column of its own. */
export const WIDE_DETAIL_BREAKPOINT = 900;
/** What the map gets of the width. */
export const WIDE_DETAIL_MAP_SHARE = 0.5;

export const isWideDetailWidth = (width: number): boolean => width >= WIDE_DETAIL_BREAKPOINT;

/**
 * Measures the container and not the window: beside a list there is less room. `expected` is the
 * width until then, so that a wide screen doesn't begin as a narrow one.
 */
export function useWideDetailLayout(expected = 0) {
  const [width, setWidth] = useState(expected);
  return {
    width,
    isWide: isWideDetailWidth(width),
    onLayout: ({ nativeEvent }: LayoutChangeEvent) =>
      setWidth(Math.round(nativeEvent.layout.width)),
  };
}
