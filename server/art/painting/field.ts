import { Canvas } from '../../invented/pictures/canvas';

/** One number for each pixel. */
export type Field = Float32Array;

interface Size {
  width: number;
  height: number;
}

/** How much of each pixel is covered by what is drawn in white, from 0 to 1. */
export function drawn({ width, height }: Size, draw: (canvas: Canvas) => void): Field {
  const canvas = new Canvas(width, { width, height });
  draw(canvas);
  const field = new Float32Array(width * height);
  for (let i = 0; i < field.length; i++) field[i] = canvas.pixels[i * 3] / 255;
  return field;
}

/** Pixels to the edge of what is covered: above 0 inside, below 0 outside. */
export function distanceInto(cover: Field, { width, height }: Size): Field {
  const far = 1e6;
  const away = (isInside: boolean): Field => {
    const field = new Float32Array(cover.length);
    for (let i = 0; i < field.length; i++) {
      const share = isInside ? cover[i] : 1 - cover[i];
      field[i] = share <= 0.5 ? 0 : share < 1 ? share - 0.5 : far;
    }
    spread(field, width, height);
    return field;
  };
  const [inside, outside] = [away(true), away(false)];
  // Ways over neighbours are a little rough; a breath of softness rounds them off.
  return blurred(
    inside.map((value, i) => value - outside[i]),
    { width, height },
    1,
  );
}

/** Each pixel takes the shortest way over its neighbours, first from above, then from below. */
function spread(field: Field, width: number, height: number): void {
  const steps = [
    [-1, 0, 1],
    [0, -1, 1],
    [-1, -1, 1.414],
    [1, -1, 1.414],
    [-2, -1, 2.236],
    [2, -1, 2.236],
    [-1, -2, 2.236],
    [1, -2, 2.236],
  ];
  for (const turn of [1, -1]) {
    const offsets = steps.map(([x, y, length]) => [turn * (y * width + x), length]);
    const rim = 2;
    for (let row = 0; row < height; row++) {
      const y = turn > 0 ? row : height - 1 - row;
      for (let column = 0; column < width; column++) {
        const x = turn > 0 ? column : width - 1 - column;
        const at = y * width + x;
        let least = field[at];
        if (least === 0) continue;
        const isInner = x >= rim && x < width - rim && row >= rim;
        for (let i = 0; i < 8; i++) {
          if (!isInner) {
            const [nextX, nextRow] = [x + turn * steps[i][0], row + steps[i][1]];
            if (nextX < 0 || nextX >= width || nextRow < 0) continue;
          }
          const way = field[at + offsets[i][0]] + offsets[i][1];
          if (way < least) least = way;
        }
        field[at] = least;
      }
    }
  }
}

/** Three passes along the rows and three along the columns: close to a soft lens. */
export function blurred(field: Field, { width, height }: Size, radius: number): Field {
  const reach = Math.max(1, Math.round(radius));
  let from = Float32Array.from(field);
  let to = new Float32Array(field.length);
  const pass = (lines: number, length: number, step: number, next: number) => {
    for (let line = 0; line < lines; line++) {
      const start = line * next;
      let sum = 0;
      const value = (i: number) => from[start + Math.max(0, Math.min(length - 1, i)) * step];
      for (let i = -reach; i <= reach; i++) sum += value(i);
      for (let i = 0; i < length; i++) {
        to[start + i * step] = sum / (2 * reach + 1);
        sum += value(i + reach + 1) - value(i - reach);
      }
    }
    [from, to] = [to, from];
  };
  for (let round = 0; round < 3; round++) {
    pass(height, width, 1, width);
    pass(width, height, width, 1);
  }
  return from;
}
