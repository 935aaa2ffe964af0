import { closeSync, fstatSync, openSync, readSync } from 'node:fs';
import { join } from 'node:path';
import { roomFor, rowOf, type Weights } from './through';

interface Learned {
  /** What a token can be, by the number of its row. */
  types: string[];
  /** What an order can be made of; the first one ends it, and the second one begins it. */
  symbols: string[];
  weights: Record<string, Weights>;
  /** The matrices of a single row. */
  rows: Record<string, number[]>;
}

interface Head extends Omit<Learned, 'weights' | 'rows'> {
  shapes: [name: string, rows: number, columns: number][];
}

/** Reads a file straight into the memory: a copy of it would take as long once more. */
function fileInMemory(name: string): Uint8Array {
  const file = openSync(join(__dirname, name), 'r');
  const bytes = roomFor(fstatSync(file).size);
  readSync(file, bytes);
  closeSync(file);
  return bytes;
}

let learned: Learned | undefined;

/**
 * What has been learned from the examples: a line that names the matrices, and behind it each of them as a
 * scale for each row and a byte for each value.
 */
export function learnedWeights(): Learned {
  if (learned) return learned;
  const file = fileInMemory('learned.bin');
  const end = file.indexOf('\n'.charCodeAt(0));
  const { shapes, ...head } = JSON.parse(Buffer.from(file.subarray(0, end)).toString()) as Head;
  let at = file.byteOffset + end + 1;
  const weights = shapes.map(([name, rows, columns]): [string, Weights] => {
    const [scales, bytes] = [at, at + rows * 4];
    at = bytes + rows * columns;
    return [name, { rows, columns, scales, bytes }];
  });
  const rows = weights
    .filter(([, one]) => one.rows === 1)
    .map(([name, one]): [string, number[]] => [name, rowOf(one, 0)]);
  learned = { ...head, weights: Object.fromEntries(weights), rows: Object.fromEntries(rows) };
  return learned;
}
