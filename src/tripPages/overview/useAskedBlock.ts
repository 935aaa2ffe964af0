import { type RefObject, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { TITLE_BAR_HEIGHT } from '../frame/TitleBar';

/** Opens the page at the block that was asked for, and stays with it while others still load. */
export function useAskedBlock(scroll: RefObject<ScrollView | null>, asked: string | undefined) {
  const { top: inset } = useSafeAreaInsets();
  const state = useRef({ at: 0, isLeft: !asked });

  return {
    onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
      const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
      const end = contentSize.height - layoutMeasurement.height;
      const { at } = state.current;
      // The traveller goes on reading elsewhere.
      if (at > 0 && Math.abs(contentOffset.y - Math.min(at, end)) > 1) state.current.isLeft = true;
    },
    onBlockLayout(block: string, top: number): void {
      if (block !== asked || state.current.isLeft) return;
      state.current.at = Math.max(0, top - TITLE_BAR_HEIGHT - inset);
      scroll.current?.scrollTo({ y: state.current.at, animated: false });
    },
  };
}
