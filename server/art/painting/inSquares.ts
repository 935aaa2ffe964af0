/*
 * Coarsens a canvas in place: the tone of the pixel in the middle of a square fills the whole
 * square.
 */
import type { Canvas } from '../../invented/pictures/canvas';

/** Paints the picture again in larger squares, each in one of few tones. */
export function inSquares({ width, height, pixels }: Canvas, side: number): void {
  for (let top = 0; top < height; top += side) {
    for (let left = 0; left < width; left += side) {
      const [right, bottom] = [Math.min(width, left + side), Math.min(height, top + side)];
      const middle = (((top + bottom) >> 1) * width + ((left + right) >> 1)) * 3;
      const isOdd = (top / side + left / side) % 2;
      const tones = [0, 1, 2].map((i) => {
        // Neighbouring squares lean apart like a chessboard: 110 becomes 117 and then 120 in an
        // odd square, 103 and then 96 in an even one.
        const value = pixels[middle + i] + (isOdd ? 7 : -7);
        return Math.round(value / 24) * 24;
      });
      for (let y = top; y < bottom; y++)
        for (let x = left; x < right; x++) pixels.set(tones, (y * width + x) * 3);
    }
  }
}
