import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

import type { Size } from './translatedPhoto';

/** The size that a view takes: null until it is laid out. */
export function useSize() {
  const [size, setSize] = useState<Size | null>(null);
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const [width, height] = [Math.round(layout.width), Math.round(layout.height)];
    setSize((was) => (was?.width === width && was.height === height ? was : { width, height }));
  };
  return { size, onLayout };
}
