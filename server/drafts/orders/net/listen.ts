import type { Language } from '../wordsOf';
import { readLayer, seenBy, writeLayer, type Seen } from './layers';
import { add, dot, matrix, normed, rowOf, shares, through, type Matrix } from './matrix';
import { learnedWeights } from './weights';
import { soundsOfWord } from './wordSounds';

/** What a word is, and how it was written. */
export type Heard = [is: string, said: string];

/** A symbol of an order, or the place of a token in the message. */
export type Step = string | number;

export interface Answer {
  steps: Step[];
  /** How sure that is, from 0 to 1. */
  likelihood: number;
}

const languages: Language[] = ['ar', 'de', 'en', 'es', 'fr', 'ja', 'ko', 'zh'];
/** So many tokens are read at once. */
export const MOST_TOKENS = 72;
const MOST_STEPS = 27;
/** What stands in the list for anything that it doesn't have. */
const UNKNOWN = 1;

function wordIn(said: string): Float32Array | null {
  const { weights } = learnedWeights();
  const [words, stretches] = [weights.wd!, weights['gr.weight']!];
  if (!said) return null;
  const { word, parts } = soundsOfWord(said, words.rows, stretches.rows);
  const sum = new Float32Array(words.columns);
  for (const part of parts) add(sum, rowOf(stretches, part));
  const own = rowOf(words, word).slice();
  add(own, sum, 1 / Math.sqrt(Math.max(1, parts.length)));
  return through(matrix(1, own.length, own), weights['wp.weight']!).values;
}

function read(message: Heard[], language: Language): Matrix {
  const { weights, types } = learnedWeights();
  const x = matrix(message.length, weights.ty!.columns);
  for (const [at, [is, said]] of message.entries()) {
    const row = rowOf(x, at);
    const known = types.indexOf(is);
    add(row, rowOf(weights.ty!, known < 0 ? UNKNOWN : known));
    add(row, rowOf(weights.lg!, languages.indexOf(language)));
    add(row, rowOf(weights.ps!, at));
    const word = wordIn(said);
    if (word) add(row, word);
  }
  const layers = Object.keys(weights).filter((name) => /^enc\.\d+\.a\.q/.test(name)).length;
  for (let layer = 0; layer < layers; layer += 1) readLayer(`enc.${layer}`, x);
  return normed(x, weights['ne.g']!);
}

/** An answer that isn't finished yet. */
interface Draft extends Answer {
  /** What its last step looks like, and what the layers have seen of all before. */
  last: Float32Array;
  before: Partial<Seen>[];
  isDone?: boolean;
}

/** So many answers are followed up side by side. */
const WIDTH = 3;

/** What a message asks for, as people have written it down for others that were like it: the likeliest answers. */
export function listen(message: Heard[], language: Language): Answer[] {
  const { weights, symbols } = learnedWeights();
  const heard = read(message.slice(0, MOST_TOKENS), language);
  const places = through(heard, weights['pk.weight']!);
  const layers = Object.keys(weights).filter((name) => /^dec\.\d+\.a\.q/.test(name)).length;
  const messages = Array.from({ length: layers }, (_, layer) => seenBy(`dec.${layer}.x`, heard));

  function next(draft: Draft): Draft[] {
    if (draft.isDone) return [draft];
    const x = matrix(1, draft.last.length, draft.last.slice());
    add(x.values, rowOf(weights.po!, draft.steps.length));
    const before = messages.map((seen, layer) =>
      writeLayer(`dec.${layer}`, x, draft.before[layer] ?? {}, seen),
    );
    const now = normed(x, weights['nd.g']!);
    const asked = through(now, weights['pq.weight']!).values;
    const found = shares(
      Float32Array.from([
        ...through(now, weights['out.weight']!, weights['out.bias']).values,
        ...Array.from(
          { length: places.rows },
          (_, at) => dot(asked, rowOf(places, at)) / Math.sqrt(asked.length),
        ),
      ]),
    );
    const best = [...found.keys()].sort((one, other) => found[other]! - found[one]!);
    return best.slice(0, WIDTH).map((number): Draft => {
      const likelihood = draft.likelihood * found[number]!;
      if (number === 0) return { ...draft, likelihood, isDone: true };
      const at = number - symbols.length;
      const last =
        at < 0
          ? rowOf(weights.sy!, number)
          : through(matrix(1, asked.length, rowOf(heard, at)), weights['pt.weight']!).values;
      return { steps: [...draft.steps, at < 0 ? symbols[number]! : at], likelihood, last, before };
    });
  }

  let drafts: Draft[] = [{ steps: [], likelihood: 1, last: rowOf(weights.sy!, 1), before: [] }];
  for (let step = 0; step <= MOST_STEPS && !drafts.every((one) => one.isDone); step += 1)
    drafts = drafts
      .flatMap(next)
      .sort((one, other) => other.likelihood - one.likelihood)
      .slice(0, WIDTH);
  return drafts.filter((one) => one.isDone).map(({ steps, likelihood }) => ({ steps, likelihood }));
}
