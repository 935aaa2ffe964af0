import { add, dot, matrix, normed, rowOf, shares, through, type Matrix } from './matrix';
import { learnedWeights } from './weights';

const HEADS = 4;

const weight = (name: string): Matrix => learnedWeights().weights[name]!;

/** What the rows of one matrix take from those of another, each of them from the ones most like it. */
export interface Seen {
  keys: Matrix;
  values: Matrix;
}

export const seenBy = (name: string, x: Matrix): Seen => ({
  keys: through(x, weight(`${name}.k.weight`)),
  values: through(x, weight(`${name}.v.weight`)),
});

function attend(name: string, x: Matrix, { keys, values }: Seen): Matrix {
  const asked = through(x, weight(`${name}.q.weight`));
  const size = x.columns / HEADS;
  const made = matrix(x.rows, x.columns);
  for (let row = 0; row < x.rows; row += 1) {
    for (let from = 0; from < x.columns; from += size) {
      const part = (one: Matrix, at: number) => rowOf(one, at).subarray(from, from + size);
      const likeness = new Float32Array(keys.rows);
      for (let at = 0; at < keys.rows; at += 1)
        likeness[at] = dot(part(asked, row), part(keys, at)) / Math.sqrt(size);
      const taken = shares(likeness);
      const out = part(made, row);
      for (let at = 0; at < keys.rows; at += 1) add(out, part(values, at), taken[at]);
    }
  }
  return through(made, weight(`${name}.o.weight`));
}

/** A soft step: nothing of what is far below zero, and all of what is far above. */
function bent(x: Matrix): Matrix {
  const values = x.values.map(
    (one) => 0.5 * one * (1 + Math.tanh(Math.sqrt(2 / Math.PI) * (one + 0.044715 * one ** 3))),
  );
  return { ...x, values };
}

function thoughtOver(name: string, x: Matrix): void {
  const inner = bent(
    through(
      normed(x, weight(`${name}.n2.g`)),
      weight(`${name}.f1.weight`),
      weight(`${name}.f1.bias`),
    ),
  );
  add(x.values, through(inner, weight(`${name}.f2.weight`), weight(`${name}.f2.bias`)).values);
}

/** One layer for a whole message: each of its words looks at all others. */
export function readLayer(name: string, x: Matrix): void {
  const own = normed(x, weight(`${name}.n1.g`));
  add(x.values, attend(`${name}.a`, own, seenBy(`${name}.a`, own)).values);
  thoughtOver(name, x);
}

const withRow = (all: Matrix | undefined, row: Matrix): Matrix =>
  matrix(
    (all?.rows ?? 0) + 1,
    row.columns,
    Float32Array.from([...(all?.values ?? []), ...row.values]),
  );

/** One layer for the next step of an answer: it looks at the steps before it, and at the message. */
export function writeLayer(name: string, x: Matrix, before: Partial<Seen>, message: Seen): Seen {
  const own = normed(x, weight(`${name}.n1.g`));
  const now = seenBy(`${name}.a`, own);
  const steps = {
    keys: withRow(before.keys, now.keys),
    values: withRow(before.values, now.values),
  };
  add(x.values, attend(`${name}.a`, own, steps).values);
  add(x.values, attend(`${name}.x`, normed(x, weight(`${name}.n3.g`)), message).values);
  thoughtOver(name, x);
  return steps;
}
