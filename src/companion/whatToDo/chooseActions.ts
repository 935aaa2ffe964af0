const MAX_ACTIONS = 5;

interface Choosable {
  /** Always offered, and first. */
  isFirst?: boolean;
}

function hash(text: string): number {
  let value = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) value = Math.imul(value ^ text.charCodeAt(i), 0x01000193);
  return value >>> 0;
}

/** Mulberry32: numbers from 0 to 1 that look random, and are the same for the same seed. */
function numbersFrom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** Other ones each day, and the same all day long. */
export function chooseActions<A extends Choosable>(available: readonly A[], date: string): A[] {
  const next = numbersFrom(hash(date));
  const others = available
    .filter(({ isFirst }) => !isFirst)
    .map((action) => ({ action, at: next() }))
    .sort((a, b) => b.at - a.at)
    .map(({ action }) => action);
  return [...available.filter(({ isFirst }) => isFirst), ...others].slice(0, MAX_ACTIONS);
}
