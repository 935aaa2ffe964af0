import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** A matrix that was learned: the memory has a scale for each of its rows, and a byte for each value. */
export interface Weights {
  rows: number;
  columns: number;
  /** Where these begin in the memory. */
  scales: number;
  bytes: number;
}

const PAGE = 65536;
/** The first page is for a row on its way through the weights; what comes out is in the second half. */
const OUT = PAGE / 2;
/** The largest number of 16 bits. */
const MOST = 32767;

const memory = new WebAssembly.Memory({ initial: 1 });
const program = new WebAssembly.Module(readFileSync(join(__dirname, 'through.wasm')));
const { exports } = new WebAssembly.Instance(program, { net: { memory } });
const multiply = exports.through as (
  ...given: [row: number, rowEnd: number, scales: number, bytes: number, rows: number, out: number]
) => void;

/** More of the memory, for what was learned. */
export function roomFor(size: number): Uint8Array {
  const at = memory.buffer.byteLength;
  memory.grow(Math.ceil(size / PAGE));
  return new Uint8Array(memory.buffer, at, size);
}

function times(values: Int8Array | Float32Array, by: number): number[] {
  const made = new Array<number>(values.length);
  for (let at = 0; at < made.length; at += 1) made[at] = values[at] * by;
  return made;
}

export function rowOf({ columns, scales, bytes }: Weights, at: number): number[] {
  const scale = new DataView(memory.buffer).getFloat32(scales + at * 4, true);
  return times(new Int8Array(memory.buffer, bytes + at * columns, columns), scale);
}

/** A row times the weights, which have a row for each value that comes out. */
export function through(x: number[], weights: Weights): number[] {
  const most = x.reduce((one, other) => Math.max(one, Math.abs(other)), 0);
  const scale = most / MOST || 1;
  const whole = new Int16Array(memory.buffer, 0, x.length);
  for (let at = 0; at < x.length; at += 1) whole[at] = Math.round(x[at] / scale);
  multiply(0, whole.byteLength, weights.scales, weights.bytes, weights.rows, OUT);
  return times(new Float32Array(memory.buffer, OUT, weights.rows), scale);
}
