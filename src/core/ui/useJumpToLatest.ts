import { type RefObject, useEffect, useState } from 'react';
import type {
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollView,
  View,
} from 'react-native';

import { watchHandScroll } from '@/platform/screen/handScroll';

import { createLatestWatch, type LatestOptions } from './jumpToLatest';
import { measureInScrollContent } from './revealInScroll';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;
type Views = { scroll: RefObject<ScrollView | null>; anchor?: RefObject<View | null> };

function begin({ scroll, anchor }: Views, show: (state: typeof HIDDEN) => void) {
  const watch = createLatestWatch({
    measureAnchor: (done) => measureInScrollContent(anchor?.current, scroll.current, done),
    scrollTo: (y) => scroll.current?.scrollTo({ y, animated: true }),
    scrollToEnd: (animated) => scroll.current?.scrollToEnd({ animated }),
    show,
  });
  const ended = ({ nativeEvent }: ScrollEvent) => watch.gestureEnded(nativeEvent.contentOffset.y);
  return {
    watch,
    /** For the scroll view. Its `scrollEventThrottle` is 100. */
    scrollEvents: {
      onScroll: ({ nativeEvent: { contentOffset, layoutMeasurement, contentSize } }: ScrollEvent) =>
        watch.scrolled(contentOffset.y, layoutMeasurement.height, contentSize.height),
      onScrollBeginDrag: watch.dragBegan,
      onScrollEndDrag: ended,
      onMomentumScrollBegin: watch.momentumBegan,
      onMomentumScrollEnd: ended,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => watch.resized(nativeEvent.layout.height),
      onContentSizeChange: (_width: number, height: number) => watch.contentResized(height),
    },
  };
}

const HIDDEN = { visible: false, hasUnseen: false };

/**
 * A way back to the newest part of a conversation. The latest part is the `anchor` in the content of
 * the scroll view, or all of it. Scrolling draws nothing anew until the button comes or goes.
 */
export function useJumpToLatest({
  scroll,
  anchor,
  enabled,
  obscuredBottom = 0,
  followContent = false,
}: Views & Omit<LatestOptions, 'anchored'>) {
  const [button, show] = useState(HIDDEN);
  const [{ watch, scrollEvents }] = useState(() => begin({ scroll, anchor }, show));
  const anchored = !!anchor;
  useEffect(
    () => watch.set({ enabled, obscuredBottom, anchored, followContent }),
    [watch, enabled, obscuredBottom, anchored, followContent],
  );
  useEffect(
    () =>
      scroll.current
        ? watchHandScroll(scroll.current, {
            begin: watch.dragBegan,
            end: () => watch.gestureEnded(),
          })
        : undefined,
    [scroll, watch],
  );
  return {
    ...button,
    scrollEvents,
    /** For the layout event of the anchored view. */
    onAnchorLayout: watch.anchorMoved,
    jump: () => watch.jump(),
    /** Before the screen itself scrolls to the latest. */
    dismiss: watch.dismiss,
    /** Before the latest comes that the traveller has asked for. */
    awaitLatest: watch.awaitLatest,
    isAtLatest: watch.isAtLatest,
    markUnseen: watch.markUnseen,
  };
}
