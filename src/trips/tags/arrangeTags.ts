import type { LocaleCode } from '@/core/texts/locales';

import { type MeasuredTag, packMeasuredRows, rowWidth } from './packMeasuredRows';

const ROWS = 4;
/** The room that the picture of a tag takes up in the "More" button. */
export const ICON_WIDTH = 26;

/** Languages with long labels, which need every point. */
const TIGHT_LOCALES: readonly LocaleCode[] = ['ar', 'es', 'fr'];

export function calculateLocaleGap(locale: LocaleCode, containerWidth: number): number {
  if (TIGHT_LOCALES.includes(locale) || containerWidth < 375) return 0;
  if (containerWidth < 480) return 2;
  return containerWidth < 768 ? 4 : 6;
}

type Room = {
  width: number;
  gap: number;
  /** How wide the "More" button is without pictures. */
  moreWidth: number;
};

/**
 * Which tags stand in which row. "More" ends the last row, which is its own where it fits beside no
 * tag. It shows the pictures of chosen tags that stand in no row, as many as fit beside one tag.
 */
export function arrangeTags(
  tags: readonly MeasuredTag[],
  chosen: readonly string[],
  { width, gap, moreWidth }: Room,
) {
  const hiddenBy = (rows: MeasuredTag[][]) =>
    chosen.filter((value) => !rows.some((row) => row.some((tag) => tag.value === value)));
  const iconsBeside = (row: MeasuredTag[]) => {
    const taken = row.length ? rowWidth(row, gap) + gap : 0;
    return Math.max(0, Math.floor((width - taken - moreWidth) / ICON_WIDTH));
  };

  let rows = packMeasuredRows(tags, width, gap, ROWS, moreWidth);
  if (rows.length) {
    const [first] = rows[rows.length - 1];
    const icons = Math.min(hiddenBy(rows).length, iconsBeside([first]));
    rows = packMeasuredRows(tags, width, gap, ROWS, moreWidth + icons * ICON_WIDTH);
  } else {
    rows = [...packMeasuredRows(tags, width, gap, ROWS - 1), []];
  }
  const hidden = hiddenBy(rows);
  return {
    rows: rows.map((row) => row.map((tag) => tag.value)),
    hidden,
    icons: hidden.slice(0, iconsBeside(rows[rows.length - 1])),
  };
}
