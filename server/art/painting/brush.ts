import { brightness } from './colours';

/** Paints with a round brush: each pixel takes the calmest of the four corners around it. */
export function brushed(pixels: Float32Array, side: number, reach: number): Float32Array {
  if (reach === 0) return pixels;
  const sums = tables(pixels, side);
  const result = new Float32Array(pixels.length);
  const edge = (n: number) => Math.max(0, Math.min(side - 1, n));
  for (let y = 0; y < side; y++) {
    for (let x = 0; x < side; x++) {
      let calmest = Infinity;
      for (const [dx, dy] of [
        [-reach, -reach],
        [0, -reach],
        [-reach, 0],
        [0, 0],
      ]) {
        const [left, right] = [edge(x + dx), edge(x + dx + reach)];
        const [top, bottom] = [edge(y + dy), edge(y + dy + reach)];
        const count = (right - left + 1) * (bottom - top + 1);
        const within = (table: Float64Array) => {
          const row = side + 1;
          return (
            (table[(bottom + 1) * row + right + 1] -
              table[top * row + right + 1] -
              table[(bottom + 1) * row + left] +
              table[top * row + left]) /
            count
          );
        };
        const bright = within(sums[3]);
        const unrest = within(sums[4]) - bright * bright;
        if (unrest >= calmest) continue;
        calmest = unrest;
        for (let i = 0; i < 3; i++) result[(y * side + x) * 3 + i] = within(sums[i]);
      }
    }
  }
  return result;
}

/** Sums of everything above and to the left: red, green, blue, brightness and its square. */
function tables(pixels: Float32Array, side: number): Float64Array[] {
  const row = side + 1;
  const sums = Array.from({ length: 5 }, () => new Float64Array(row * row));
  for (let y = 0; y < side; y++) {
    for (let x = 0; x < side; x++) {
      const from = (y * side + x) * 3;
      const bright = brightness(pixels, from);
      const values = [pixels[from], pixels[from + 1], pixels[from + 2], bright, bright * bright];
      const at = (y + 1) * row + x + 1;
      values.forEach((value, i) => {
        const sum = sums[i];
        sum[at] = value + sum[at - 1] + sum[at - row] - sum[at - row - 1];
      });
    }
  }
  return sums;
}
