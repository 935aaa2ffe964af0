/*
 * Supplies repeating random fields of 1024 by 1024 values that painters can look up at any
 * position. They are built from fixed seeds on first use and then kept. Clouds are blended between
 * neighbouring values, specks are read as they are.
 */
import { randomFrom } from '../../invented/random';

const SIZE = 1024;
/**
 * Works as a remainder because SIZE is a power of two, and for negative positions too: -1 & 1023
 * is 1023.
 */
const MASK = SIZE - 1;

/** Clouds from 0 to 1 that repeat without a seam. */
function clouds(seed: string, octaves: number): Float32Array {
  const random = randomFrom(seed);
  const field = new Float32Array(SIZE * SIZE);
  let weight = 0.5;
  for (let octave = 0; octave < octaves; octave++) {
    // Cells double and weight halves with each octave: 8 cells of 128 values at 0.5, then 16 of 64
    // at 0.25.
    const cells = 8 << octave;
    const grid = Float32Array.from({ length: cells * cells }, random);
    const step = cells / SIZE;
    for (let y = 0; y < SIZE; y++) {
      const row = Math.floor(y * step);
      const down = soft(y * step - row);
      // The last row blends into row 0, which lets the field repeat without a seam.
      const [above, below] = [row * cells, ((row + 1) % cells) * cells];
      for (let x = 0; x < SIZE; x++) {
        const column = Math.floor(x * step);
        const next = (column + 1) % cells;
        const across = soft(x * step - column);
        const upper = grid[above + column] + (grid[above + next] - grid[above + column]) * across;
        const lower = grid[below + column] + (grid[below + next] - grid[below + column]) * across;
        field[y * SIZE + x] += (upper + (lower - upper) * down) * weight;
      }
    }
    weight /= 2;
  }
  // Stretches the sum so that its least value becomes 0 and its greatest 1.
  let [least, most] = [Infinity, -Infinity];
  for (const value of field) [least, most] = [Math.min(least, value), Math.max(most, value)];
  return field.map((value) => (value - least) / (most - least));
}

/**
 * Flat at 0 and 1, so that no creases show along the borders of the cells.
 */
const soft = (t: number): number => t * t * (3 - 2 * t);

let fields: { cloud: Float32Array; other: Float32Array; specks: Float32Array } | null = null;

function allFields() {
  if (fields) return fields;
  const random = randomFrom('specks');
  fields = {
    cloud: clouds('cloud', 7),
    other: clouds('other', 7),
    specks: Float32Array.from({ length: SIZE * SIZE }, random),
  };
  return fields;
}

function at(field: Float32Array, x: number, y: number): number {
  const [column, row] = [Math.floor(x), Math.floor(y)];
  const [across, down] = [x - column, y - row];
  const upper = (row & MASK) * SIZE;
  const lower = ((row + 1) & MASK) * SIZE;
  const [left, right] = [column & MASK, (column + 1) & MASK];
  const above = field[upper + left] + (field[upper + right] - field[upper + left]) * across;
  const below = field[lower + left] + (field[lower + right] - field[lower + left]) * across;
  return above + (below - above) * down;
}

/** From 0 to 1. One cloud is some 128 units wide. */
export const cloud = (x: number, y: number): number => at(allFields().cloud, x, y);
export const otherCloud = (x: number, y: number): number => at(allFields().other, x, y);
/** A number of its own for each spot, from 0 to 1. */
export const speck = (x: number, y: number): number =>
  allFields().specks[(Math.floor(y) & MASK) * SIZE + (Math.floor(x) & MASK)];
