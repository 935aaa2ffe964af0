import type { ScrollView, View } from 'react-native';

import { clock } from '@/platform/clock/clock';

/** The keyboard needs this long before the window has its new size. */
export const FIELD_FOCUS_DELAY_MS = 180;
const MARGIN = 12;

type Maybe<T> = T | null | undefined;
/** React Native's types leave this one out. */
type ContentOwner = { getInnerViewRef: () => Parameters<View['measureLayout']>[0] | null };
type Cancel = () => void;

export function measureInScrollContent(
  anchor: Maybe<View>,
  scroll: Maybe<ScrollView>,
  done: (top: number, height: number) => void,
): void {
  const content = (scroll as Maybe<ContentOwner>)?.getInnerViewRef();
  if (!anchor || !content) return;
  anchor.measureLayout(
    content,
    (_x, top, _width, height) => done(top, height),
    () => undefined,
  );
}

export const focusScrollY = (top: number, greatest = Infinity, margin = MARGIN): number =>
  Math.max(0, Math.min(greatest, top - margin));

export function scrollAnchorIntoView(
  anchor: Maybe<View>,
  scroll: Maybe<ScrollView>,
  margin = MARGIN,
  greatest?: number,
): void {
  measureInScrollContent(anchor, scroll, (top) =>
    scroll?.scrollTo({ y: focusScrollY(top, greatest, margin), animated: true }),
  );
}

/** The views are asked for when the time has come: they may have been replaced meanwhile. */
export const revealFocusedFieldSoon = (
  field: Maybe<View>,
  scroll: () => Maybe<ScrollView>,
  greatest: () => number | undefined = () => undefined,
  margin = MARGIN,
): Cancel =>
  clock.after(FIELD_FOCUS_DELAY_MS, () =>
    scrollAnchorIntoView(field, scroll(), margin, greatest()),
  );

export const revealAnchorSoon = (
  anchor: () => Maybe<View>,
  scroll: () => Maybe<ScrollView>,
  margin = MARGIN,
  delay = 80,
): Cancel => clock.after(delay, () => scrollAnchorIntoView(anchor(), scroll(), margin));
