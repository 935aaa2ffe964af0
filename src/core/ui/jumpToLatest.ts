/** What is seen of a scroll view, and where in it the latest part lies. */
export interface LatestMetrics {
  offsetY: number;
  viewportHeight: number;
  /** Covered at the foot, by a composer or the tabs. */
  obscuredBottom?: number;
  spanTop?: number;
  spanBottom: number;
}

/** So close to the end one reads the latest. */
export const AT_LATEST_SLOP = 48;
export const JUMP_BOTTOM_GAP = 8;

const visibleHeightOf = ({ viewportHeight, obscuredBottom = 0 }: LatestMetrics) =>
  Math.max(viewportHeight - obscuredBottom, 0);

export function measureLatest(metrics: LatestMetrics) {
  const { offsetY, spanTop = 0, spanBottom } = metrics;
  const visibleHeight = visibleHeightOf(metrics);
  const distance = spanBottom - (offsetY + visibleHeight);
  return {
    visibleHeight,
    distance,
    atLatest: distance <= AT_LATEST_SLOP,
    onScreen: spanTop < offsetY + visibleHeight && spanBottom > offsetY,
  };
}

/** Only who has scrolled away needs a way back: at once when there is news, else from a page on. */
export function shouldShowJumpToLatest(
  metrics: LatestMetrics & { userScrolled: boolean; hasUnseen?: boolean },
): boolean {
  if (!metrics.userScrolled || metrics.viewportHeight <= 0) return false;
  const { visibleHeight, distance, atLatest, onScreen } = measureLatest(metrics);
  return !atLatest && onScreen && (!!metrics.hasUnseen || distance > visibleHeight);
}

export const jumpToLatestOffset = (metrics: LatestMetrics): number =>
  Math.max(0, metrics.spanBottom - visibleHeightOf(metrics) + JUMP_BOTTOM_GAP);

export interface LatestOptions {
  /** While false, there is nothing to go back to. */
  enabled: boolean;
  obscuredBottom?: number;
  /** The latest part is one view in the content, not its whole length. */
  anchored?: boolean;
  /** Keeps whoever reads the end at the end while the content grows. */
  followContent?: boolean;
}

interface Hands {
  /** Where the anchored view lies; it answers when it knows. */
  measureAnchor: (done: (top: number, height: number) => void) => void;
  scrollTo: (y: number) => void;
  scrollToEnd: (animated: boolean) => void;
  show: (state: { visible: boolean; hasUnseen: boolean }) => void;
}

/** Follows one scroll view, and tells when a way back to its latest part is wanted. */
export function createLatestWatch(hands: Hands) {
  let options: LatestOptions = { enabled: false };
  let offsetY = 0;
  let viewportHeight = 0;
  let contentHeight = 0;
  let anchor: { top: number; height: number } | null = null;
  let userScrolled = false;
  let inGesture = false;
  let atLatest = true;
  /** Where the traveller was when they began to wait for the latest. */
  let waitsFrom = Infinity;
  let hasUnseen = false;
  let shown = { visible: false, hasUnseen: false };

  function metrics(): LatestMetrics | null {
    const seen = { offsetY, viewportHeight, obscuredBottom: options.obscuredBottom };
    if (!options.anchored) return { ...seen, spanBottom: contentHeight };
    return anchor && { ...seen, spanTop: anchor.top, spanBottom: anchor.top + anchor.height };
  }

  function review(): void {
    const now = metrics();
    const visible =
      options.enabled && !!now && shouldShowJumpToLatest({ ...now, userScrolled, hasUnseen });
    if (visible === shown.visible && hasUnseen === shown.hasUnseen) return;
    shown = { visible, hasUnseen };
    hands.show(shown);
  }

  function settle(): void {
    const now = metrics();
    if (!now) return;
    const isThere = measureLatest(now).atLatest;
    if (isThere) hasUnseen = false;
    // Only who goes back up has something else to look at: the latest may be the first of all.
    atLatest = isThere || offsetY >= waitsFrom - AT_LATEST_SLOP;
  }

  function measure(): void {
    if (!options.anchored) return;
    hands.measureAnchor((top, height) => {
      anchor = { top, height };
      // What lies in sight needs no mark.
      if (hasUnseen && measureLatest(metrics()!).atLatest) hasUnseen = false;
      review();
    });
  }

  function forget(): void {
    userScrolled = false;
    atLatest = true;
    waitsFrom = Infinity;
    hasUnseen = false;
  }

  const keepAtEnd = () => {
    if (options.followContent && !options.anchored && atLatest && options.enabled)
      hands.scrollToEnd(false);
  };

  return {
    set(next: LatestOptions): void {
      options = next;
      if (next.enabled) measure();
      else forget();
      review();
    },
    scrolled(y: number, viewport: number, content: number): void {
      offsetY = y;
      viewportHeight = viewport || viewportHeight;
      contentHeight = content || contentHeight;
      if (inGesture) settle();
      review();
    },
    dragBegan(): void {
      inGesture = true;
      userScrolled = true;
    },
    /** Momentum of a scroll that the app began is nobody's gesture. */
    momentumBegan(): void {
      inGesture ||= userScrolled;
    },
    gestureEnded(y = offsetY): void {
      if (!inGesture) return;
      offsetY = y;
      settle();
      inGesture = false;
      review();
    },
    resized(height: number): void {
      const changed = viewportHeight > 0 && height !== viewportHeight;
      viewportHeight = height;
      if (changed) keepAtEnd();
      review();
    },
    contentResized(height: number): void {
      const grew = height > contentHeight;
      contentHeight = height;
      if (options.anchored) return measure();
      if (grew) keepAtEnd();
      review();
    },
    anchorMoved: measure,
    dismiss(): void {
      inGesture = false;
      forget();
      review();
    },
    /** It is still to come, and wanted wherever the traveller is. */
    awaitLatest(): void {
      inGesture = false;
      forget();
      waitsFrom = offsetY;
      review();
    },
    jump(): void {
      const now = options.anchored ? metrics() : null;
      this.dismiss();
      if (now) hands.scrollTo(jumpToLatestOffset(now));
      else hands.scrollToEnd(true);
    },
    isAtLatest: () => atLatest,
    markUnseen(): void {
      hasUnseen = true;
      review();
    },
  };
}
