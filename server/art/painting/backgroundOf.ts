import { blurred, type Field } from './field';

/** Neighbours that differ less than this belong together. */
const ALIKE = 10;

const inOval = (x: number, y: number, middle: number, wide: number, high: number): boolean =>
  ((x - 0.5) / wide) ** 2 + ((y - middle) / high) ** 2 < 1;

/** Where a portrait nearly always has a head and shoulders. */
const isSomebody = (x: number, y: number): boolean =>
  inOval(x, y, 0.43, 0.17, 0.25) || inOval(x, y, 1.08, 0.32, 0.34);

/** Where it hardly ever has any. */
const isNobody = (x: number, y: number): boolean =>
  !inOval(x, y, 0.43, 0.33, 0.4) && !inOval(x, y, 1.12, 0.56, 0.5);

/** What is behind the traveller, from 0 to 1: everything that runs on from the edges of the photo. */
export function backgroundOf(pixels: Float32Array, side: number): Field {
  const found = new Float32Array(side * side);
  const open: number[] = [];
  const take = (at: number) => {
    if (found[at]) return;
    if (isSomebody((at % side) / side, Math.floor(at / side) / side)) return;
    found[at] = 1;
    open.push(at);
  };
  for (let i = 0; i < side; i++) {
    take(i);
    if (i < side * 0.7) [i * side, i * side + side - 1].forEach(take);
  }
  while (open.length) {
    const at = open.pop()!;
    const column = at % side;
    for (const next of [
      at - side,
      at + side,
      column ? at - 1 : -1,
      column < side - 1 ? at + 1 : -1,
    ]) {
      if (next < 0 || next >= found.length || found[next]) continue;
      let away = 0;
      for (let i = 0; i < 3; i++) away += Math.abs(pixels[at * 3 + i] - pixels[next * 3 + i]);
      if (away < ALIKE) take(next);
    }
  }
  const size = { width: side, height: side };
  return blurred(
    found.map((value, at) =>
      isNobody((at % side) / side, Math.floor(at / side) / side) ? 1 : value,
    ),
    size,
    side / 320,
  );
}
