import type { PhotoBox } from './photoLines.types';

/** Four bytes a pixel: red, green, blue and one that doesn't matter. */
export interface Pixels {
  width: number;
  height: number;
  data: ArrayLike<number>;
}

/** So many pixels of a line tell its colour as well as all. */
const ENOUGH = 2000;

/** The colour behind a line of text: the most frequent one there, as letters cover less than half. */
export function backgroundOf({ width, height, data }: Pixels, box: PhotoBox): string {
  const within = (fraction: number, size: number) =>
    Math.min(size - 1, Math.max(0, Math.floor(fraction * size)));
  const [left, right] = [box.x, box.x + box.width].map((x) => within(x, width));
  const [top, bottom] = [box.y, box.y + box.height].map((y) => within(y, height));
  const step = Math.max(1, Math.floor(Math.sqrt(((right - left) * (bottom - top)) / ENOUGH)));
  // Colours that look the same are counted together.
  const groups = new Map<number, [count: number, red: number, green: number, blue: number]>();
  let most: [number, number, number, number] = [0, 0, 0, 0];
  for (let y = top; y <= bottom; y += step)
    for (let x = left; x <= right; x += step) {
      const at = 4 * (y * width + x);
      const [red, green, blue] = [data[at], data[at + 1], data[at + 2]];
      const key = ((red >> 4) << 8) | ((green >> 4) << 4) | (blue >> 4);
      const group = groups.get(key) ?? [0, 0, 0, 0];
      groups.set(key, group);
      group[0]++;
      group[1] += red;
      group[2] += green;
      group[3] += blue;
      if (group[0] > most[0]) most = group;
    }
  const [count, ...sums] = most;
  return `#${sums
    .map((sum) =>
      Math.round(sum / count)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
}
