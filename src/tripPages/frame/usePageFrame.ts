import { useRef, useState } from 'react';
import { type ScrollView, useWindowDimensions } from 'react-native';

import { useWideDetailLayout } from '@/core/ui/useWideDetailLayout';

/** What a page knows of its frame; the frame is given all of it. */
export function usePageFrame(embedded: boolean) {
  const window = useWindowDimensions();
  const { isWide, onLayout } = useWideDetailLayout(embedded ? 0 : window.width);
  const scroll = useRef<ScrollView>(null);
  const [isHeld, holdScroll] = useState(false);
  return { embedded, isWide, onLayout, scroll, isHeld, holdScroll };
}

export type PageFrameState = ReturnType<typeof usePageFrame>;
