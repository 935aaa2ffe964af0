import { add, dot, normed, shares } from './rows';
import { through, type Weights } from './through';
import { learnedWeights } from './weights';

/** A row has several heads, each of so many columns, and each of them looks for something else. */
const HEAD = 48;

const weight = (name: string): Weights => learnedWeights().weights[name];

/** What a row can take from others, each of its heads from the ones most like it. */
export interface Seen {
  keys: number[][];
  values: number[][];
}

export const seenIn = (name: string, rows: number[][]): Seen => ({
  keys: rows.map((row) => through(row, weight(`${name}.k.weight`))),
  values: rows.map((row) => through(row, weight(`${name}.v.weight`))),
});

function taken(name: string, x: number[], { keys, values }: Seen): number[] {
  const asked = through(x, weight(`${name}.q.weight`));
  const made = new Array<number>(x.length).fill(0);
  for (let from = 0; from < x.length; from += HEAD) {
    const end = from + HEAD;
    const parts = shares(keys.map((key) => dot(asked, key, from, end) / Math.sqrt(HEAD)));
    for (const [at, part] of parts.entries()) add(made, values[at], part, from, end);
  }
  return through(made, weight(`${name}.o.weight`));
}

const normedBy = (name: string, x: number[]) => normed(x, learnedWeights().rows[name]);

/** A soft step: nothing of what is far below zero, and all of what is far above. */
const bent = (one: number) =>
  one / (1 + Math.exp(-Math.sqrt(8 / Math.PI) * (one + 0.044715 * one * one * one)));

function thinkOver(name: string, x: number[]): void {
  const { rows } = learnedWeights();
  const inner = through(normedBy(`${name}.n2.g`, x), weight(`${name}.f1.weight`));
  add(inner, rows[`${name}.f1.bias`]);
  add(x, through(inner.map(bent), weight(`${name}.f2.weight`)));
  add(x, rows[`${name}.f2.bias`]);
}

/** One layer for a whole message: each of its words looks at all others. */
export function readLayer(name: string, words: number[][]): void {
  const own = words.map((word) => normedBy(`${name}.n1.g`, word));
  const seen = seenIn(`${name}.a`, own);
  for (const [at, word] of words.entries()) {
    add(word, taken(`${name}.a`, own[at], seen));
    thinkOver(name, word);
  }
}

/** One layer for the next step of an answer: it looks at the steps before it, and at the message. */
export function writeLayer(name: string, step: number[], before: Seen, message: Seen): Seen {
  const own = normedBy(`${name}.n1.g`, step);
  const now = seenIn(`${name}.a`, [own]);
  const steps = {
    keys: [...before.keys, ...now.keys],
    values: [...before.values, ...now.values],
  };
  add(step, taken(`${name}.a`, own, steps));
  add(step, taken(`${name}.x`, normedBy(`${name}.n3.g`, step), message));
  thinkOver(name, step);
  return steps;
}
