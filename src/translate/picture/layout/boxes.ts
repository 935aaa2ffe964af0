import type { NormalizedBox } from '@/reading/photoText.types';

export const right = (box: NormalizedBox): number => box.x + box.width;
export const bottom = (box: NormalizedBox): number => box.y + box.height;
export const middleX = (box: NormalizedBox): number => box.x + box.width / 2;
export const middleY = (box: NormalizedBox): number => box.y + box.height / 2;

export const smallerHeight = (a: NormalizedBox, b: NormalizedBox): number =>
  Math.min(a.height, b.height);

const SIMILAR_HEIGHTS = 1.6;

export const haveSimilarHeights = (a: NormalizedBox, b: NormalizedBox): boolean =>
  Math.max(a.height, b.height) <= SIMILAR_HEIGHTS * smallerHeight(a, b);

export function unionBox(boxes: NormalizedBox[]): NormalizedBox {
  const x = Math.min(...boxes.map((box) => box.x));
  const y = Math.min(...boxes.map((box) => box.y));
  return {
    x,
    y,
    width: Math.max(...boxes.map(right)) - x,
    height: Math.max(...boxes.map(bottom)) - y,
  };
}

export const overlapAcross = (a: NormalizedBox, b: NormalizedBox): boolean =>
  Math.min(right(a), right(b)) > Math.max(a.x, b.x);

/** Whether `b` stands right under `a`. */
export function isSpatiallyAdjacent(a: NormalizedBox, b: NormalizedBox): boolean {
  const height = smallerHeight(a, b);
  const gap = b.y - bottom(a);
  return gap >= -height / 2 && gap <= 1.2 * height && overlapAcross(a, b);
}

export const isRuleBetween = (
  a: NormalizedBox,
  b: NormalizedBox,
  rules: NormalizedBox[],
): boolean =>
  rules.some(
    (rule) =>
      middleY(rule) > middleY(a) &&
      middleY(rule) < middleY(b) &&
      overlapAcross(rule, unionBox([a, b])),
  );

/** The middle one of some numbers, or the mean of the two in the middle. */
export function median(numbers: number[]): number {
  const sorted = [...numbers].sort((a, b) => a - b);
  const half = sorted.length / 2;
  return (sorted[Math.ceil(half) - 1] + sorted[Math.floor(half)]) / 2;
}
