/** Width to height, until a photo says its own. */
export const USUAL_SHAPE = 4 / 3;

/** Deals photos to two columns, each to the one that is shorter by then. */
export function photoColumns<T>(photos: readonly T[], shapeOf: (photo: T) => number): T[][] {
  if (photos.length < 2) return [[...photos]];
  const columns: T[][] = [[], []];
  const heights = [0, 0];
  for (const photo of photos) {
    const at = heights[0] <= heights[1] ? 0 : 1;
    columns[at].push(photo);
    heights[at] += 1 / shapeOf(photo);
  }
  return columns;
}
