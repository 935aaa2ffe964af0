/** Room that screens keep free for the bottom tab, above the part of the safe area it stands in. */
export const TAB_BAR_HEIGHT = 72;

/** The gap that a fold takes between two panes. */
export const FOLD_GUTTER = 48;

export const SPLIT_VIEW_BREAKPOINT = 640;
export const SPLIT_VIEW_MIN_SHORT_SIDE = 600;
export const TABLET_BREAKPOINT = 768;
export const TABLET_MAX_CONTENT_WIDTH = 1180;
export const TABLET_MAX_FORM_WIDTH = 700;

export function foldSplitPanes(width: number): { paneWidth: number; gutter: number } {
  const paneWidth = Math.max(0, Math.floor((width - FOLD_GUTTER) / 2));
  return { paneWidth, gutter: Math.max(0, width - 2 * paneWidth) };
}

/** Whether a window has room for a list and what it opens, side by side. */
export const splitsView = (width: number, height: number): boolean =>
  width > height && width >= SPLIT_VIEW_BREAKPOINT && height >= SPLIT_VIEW_MIN_SHORT_SIDE;

/** How far the bottom tab stands above the window's edge. */
export const tabInset = (bottomInset: number): number => Math.max(0, bottomInset - 20);

export const sheetBottomPadding = (bottomInset: number, base: number): number =>
  Math.max(base, bottomInset);
