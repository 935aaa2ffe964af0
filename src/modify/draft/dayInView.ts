/** Where a day's card stands in the list of days. */
export interface DayLayout {
  y: number;
  height: number;
}

const ANCHOR_MAX = 120;

interface View {
  /** By the days' positions. */
  layouts: ReadonlyMap<number, DayLayout>;
  /** Where the list of days begins in what is scrolled. */
  listOffset: number;
  scrollOffset: number;
  viewportHeight: number;
  expanded: ReadonlySet<number>;
}

/** The day that is being read: an open one near the top of the screen before all others. */
export function pickDayInView(view: View): number | null {
  const { layouts, listOffset, scrollOffset, viewportHeight, expanded } = view;
  if (!layouts.size) return null;
  const anchor = scrollOffset + Math.min(ANCHOR_MAX, Math.max(0, viewportHeight) / 4);

  const gaps = [...expanded].flatMap((position) => {
    const card = layouts.get(position);
    if (!card) return [];
    const top = listOffset + card.y;
    return { position, gap: Math.max(top - anchor, anchor - top - card.height, 0) };
  });
  if (gaps.length) return gaps.reduce((best, one) => (one.gap < best.gap ? one : best)).position;

  const tops = [...layouts].map(([position, { y }]) => ({ position, top: listOffset + y }));
  const above = tops.filter(({ top }) => top <= anchor);
  return above.length
    ? above.reduce((best, one) => (one.top > best.top ? one : best)).position
    : tops.reduce((best, one) => (one.top < best.top ? one : best)).position;
}
