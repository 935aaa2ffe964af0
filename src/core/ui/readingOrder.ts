import { isRightToLeft } from '@/platform/direction';

/** Keeps what follows it in right-to-left order, whatever script it is written in. */
const MARK = '\u200f';

export const readingDx = (dx: number, rtl = isRightToLeft()): number => (rtl ? -dx : dx);

export const readingArrow = (rtl = isRightToLeft()): string => (rtl ? '←' : '→');

/** "Lisbon → Porto", or the same from right to left. */
export function joinInReadingOrder(
  parts: readonly (string | null | undefined)[],
  rtl = isRightToLeft(),
): string {
  const texts = parts.map((part) => part ?? '');
  return rtl ? MARK + texts.join(` ${MARK}←${MARK} `) : texts.join(' → ');
}
