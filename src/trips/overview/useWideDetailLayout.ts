import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** From this width on, in points, a screen with a map gives it a column of its own. */
export const WIDE_DETAIL_BREAKPOINT = 900;
/** What the map gets of the width. */
export const WIDE_DETAIL_MAP_SHARE = 0.5;

export const isWideDetailWidth = (width: number): boolean => width >= WIDE_DETAIL_BREAKPOINT;

/** Measures the container and not the window: beside a list there is less room. */
export function useWideDetailLayout() {
  const [width, setWidth] = useState(0);
  return {
    width,
    isWide: isWideDetailWidth(width),
    onLayout: ({ nativeEvent }: LayoutChangeEvent) =>
      setWidth(Math.round(nativeEvent.layout.width)),
  };
}
