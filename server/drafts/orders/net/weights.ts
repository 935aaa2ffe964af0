import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { matrix, type Matrix } from './matrix';

interface Learned {
  /** What a token can be, by the number of its row. */
  types: string[];
  /** What an order can be made of; the first one ends it, and the second one begins it. */
  symbols: string[];
  weights: Record<string, Matrix>;
}

interface Head extends Omit<Learned, 'weights'> {
  shapes: [name: string, rows: number, columns: number][];
}

let learned: Learned | undefined;

/**
 * What has been learned from the examples: a line that names the matrices, and behind it each of them as a
 * scale for each row and a byte for each value.
 */
export function learnedWeights(): Learned {
  if (learned) return learned;
  const file = readFileSync(join(__dirname, 'learned.bin'));
  const end = file.indexOf('\n');
  const { shapes, ...head } = JSON.parse(file.toString('utf8', 0, end)) as Head;
  let at = end + 1;
  const weights = shapes.map(([name, rows, columns]): [string, Matrix] => {
    const made = matrix(rows, columns);
    const bytes = at + rows * 4;
    for (let row = 0; row < rows; row += 1) {
      const scale = file.readFloatLE(at + row * 4);
      for (let column = 0; column < columns; column += 1)
        made.values[row * columns + column] = file.readInt8(bytes + row * columns + column) * scale;
    }
    at = bytes + rows * columns;
    return [name, made];
  });
  learned = { ...head, weights: Object.fromEntries(weights) };
  return learned;
}
