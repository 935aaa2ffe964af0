/** Of the pixel whose red stands at this place. */
export const brightness = (pixels: ArrayLike<number>, at: number): number =>
  pixels[at] * 0.3 + pixels[at + 1] * 0.59 + pixels[at + 2] * 0.11;

/** From 0 below `from` to 1 above `to`, without a corner. */
export function ease(from: number, to: number, value: number): number {
  const share = Math.max(0, Math.min(1, (value - from) / (to - from)));
  return share * share * (3 - 2 * share);
}
