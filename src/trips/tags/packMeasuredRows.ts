export type MeasuredTag = { value: string; width: number };

export const rowWidth = (row: readonly MeasuredTag[], gap: number): number =>
  row.reduce((sum, { width }) => sum + width, gap * Math.max(0, row.length - 1));

/** Takes into the row whatever still fits, narrow tags before wide ones that came first. */
function fillRow(row: MeasuredTag[], rest: MeasuredTag[], room: number, gap: number): void {
  for (let at = 0; at < rest.length;) {
    if (rowWidth(row, gap) + gap + rest[at].width <= room) row.push(...rest.splice(at, 1));
    else at += 1;
  }
}

/**
 * Packs tags into rows. `trailingWidth` is kept free at the end of the last one; a row whose tags all
 * had to give way to it is left out, and the row before becomes the last.
 */
export function packMeasuredRows(
  tags: readonly MeasuredTag[],
  containerWidth: number,
  gap = 0,
  numRows = 4,
  trailingWidth = 0,
): MeasuredTag[][] {
  const rest = containerWidth > 0 ? [...tags] : [];
  const rows: MeasuredTag[][] = [];
  while (rest.length && rows.length < numRows) {
    const row = rest.splice(0, 1);
    fillRow(row, rest, containerWidth, gap);
    rows.push(row);
  }
  const room = containerWidth - gap - trailingWidth;
  while (trailingWidth > 0 && rows.length) {
    const last = rows[rows.length - 1];
    while (last.length && rowWidth(last, gap) > room) rest.unshift(...last.splice(-1));
    if (last.length) {
      fillRow(last, rest, room, gap);
      break;
    }
    rows.pop();
  }
  return rows;
}
