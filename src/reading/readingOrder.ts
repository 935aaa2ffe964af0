import type { NormalizedBox } from './photoText.types';

interface Placed {
  boundingBox: NormalizedBox;
}

const middle = ({ boundingBox: { x, width } }: Placed) => x + width / 2;
const level = ({ boundingBox: { y, height } }: Placed) => y + height / 2;

/** At the same height on the photo, give or take half a line. */
export const isBeside = (a: Placed, b: Placed): boolean =>
  Math.abs(level(a) - level(b)) <= Math.min(a.boundingBox.height, b.boundingBox.height) / 2;

/** Rows slope on most photos: only what stands next to each other can be compared. */
function continues(row: readonly Placed[], block: Placed): boolean {
  const distance = (other: Placed) => Math.abs(middle(other) - middle(block));
  return isBeside(
    row.reduce((nearest, other) => (distance(other) < distance(nearest) ? other : nearest)),
    block,
  );
}

/** As people read them: row by row, and each row from where it begins. */
export function sortReadingOrder<T extends Placed>(blocks: readonly T[], rtl = false): T[] {
  const rows: T[][] = [];
  for (const block of [...blocks].sort((a, b) => level(a) - level(b))) {
    const row = rows.find((begun) => continues(begun, block));
    if (row) row.push(block);
    else rows.push([block]);
  }
  const start = ({ boundingBox: { x, width } }: T) => (rtl ? -(x + width) : x);
  return rows.flatMap((row) => row.sort((a, b) => start(a) - start(b)));
}
