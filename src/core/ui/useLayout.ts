import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import {
  foldSplitPanes,
  sheetBottomPadding,
  splitsView,
  TAB_BAR_HEIGHT,
  tabInset,
  TABLET_BREAKPOINT,
  TABLET_MAX_CONTENT_WIDTH,
} from './layout';

/** Two equal panes with the fold between them. */
export function useFoldSplit() {
  const { width, height } = useWindowDimensions();
  return { isSplit: splitsView(width, height), width, height, ...foldSplitPanes(width) };
}

/** A list beside what it opens. */
export function useSplitView() {
  const { width, height } = useWindowDimensions();
  return { isSplitView: splitsView(width, height), listWidth: Math.floor(width / 2) };
}

export function useTablet() {
  const { width, height } = useWindowDimensions();
  const isTablet = width >= TABLET_BREAKPOINT;
  return {
    isTablet,
    isLandscape: width > height,
    numColumns: isTablet ? 2 : 1,
    contentMaxWidth: isTablet ? TABLET_MAX_CONTENT_WIDTH : undefined,
    horizontalPadding: isTablet ? 24 : 16,
  };
}

export const useSheetBottomPadding = (base: number): number =>
  sheetBottomPadding(useSafeAreaInsets().bottom, base);

/** What a list leaves free at its end, so that the bottom tab covers nothing. */
export const useTabClearance = (margin = 16): number =>
  tabInset(useSafeAreaInsets().bottom) + TAB_BAR_HEIGHT + margin;
