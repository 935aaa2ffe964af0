/** Each weight is one character: the higher, the more it speaks for what was learned. */
export const MIDDLE = 78;
export const STEPS_PER_UNIT = 4;

/**
 * How much a request sounds like the examples from which the weights were learned: above 0 more like
 * them, below 0 more like the others. There are 2ⁿ weights; sounds that fall on the same one share it.
 */
export function soundsLike(sounds: number[], weights: string): number {
  const last = weights.length - 1;
  const mine = new Set(sounds.map((sound) => sound & last));
  let sum = 0;
  for (const at of mine) sum += weights.charCodeAt(at) - MIDDLE;
  return sum / STEPS_PER_UNIT / Math.sqrt(mine.size || 1);
}
