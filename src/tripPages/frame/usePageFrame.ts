import { useRef } from 'react';
import { type ScrollView, useWindowDimensions } from 'react-native';

import { useWideDetailLayout } from '@/core/ui/useWideDetailLayout';

/**
 * What a page knows of its frame; the frame is given all of it. A page that begins with a picture
 * reaches under the title row, where the picture has the whole width.
 */
export function usePageFrame(embedded: boolean, hasPicture = false) {
  const window = useWindowDimensions();
  const { isWide, onLayout } = useWideDetailLayout(embedded ? 0 : window.width);
  const scroll = useRef<ScrollView>(null);
  const isUnderBar = hasPicture && !embedded && !isWide;
  return { embedded, isWide, isUnderBar, onLayout, scroll };
}

export type PageFrameState = ReturnType<typeof usePageFrame>;
