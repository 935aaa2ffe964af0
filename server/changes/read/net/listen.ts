import type { Language } from '../words/wordsOf';
import { readLayer, seenIn, writeLayer, type Seen } from './layers';
import { add, dot, normed, shares } from './rows';
import { rowOf, through } from './through';
import { learnedWeights } from './weights';
import { soundsOfWord } from './wordSounds';

/** What a word is, and how it was written. */
export type Heard = [is: string, said: string];

/** A symbol of an order, or the place of a token in the message. */
export type Step = string | number;

interface Answer {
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

function wordIn(said: string): number[] {
  const { weights } = learnedWeights();
  const [words, stretches] = [weights.wd, weights['gr.weight']];
  const { word, parts } = soundsOfWord(said, words.rows, stretches.rows);
  const own = rowOf(words, word);
  for (const part of parts) add(own, rowOf(stretches, part), 1 / Math.sqrt(parts.length));
  return through(own, weights['wp.weight']);
}

const layersOf = (kind: 'enc' | 'dec'): string[] =>
  Object.keys(learnedWeights().weights).flatMap((name) =>
    name.startsWith(kind) && name.endsWith('.a.q.weight') ? name.replace('.a.q.weight', '') : [],
  );

function read(message: Heard[], language: Language): number[][] {
  const { weights, rows, types } = learnedWeights();
  const words = message.map(([is, said], at) => {
    const known = types.indexOf(is);
    const word = rowOf(weights.ty, known < 0 ? UNKNOWN : known);
    add(word, rowOf(weights.lg, languages.indexOf(language)));
    add(word, rowOf(weights.ps, at));
    if (said) add(word, wordIn(said));
    return word;
  });
  for (const layer of layersOf('enc')) readLayer(layer, words);
  const gain = rows['ne.g'];
  return words.map((word) => normed(word, gain));
}

/** An answer that isn't finished yet. */
interface Draft extends Answer {
  /** What each layer has seen of the steps. */
  seen: Seen[];
  isDone?: boolean;
}

/** So many answers are followed up side by side. */
const WIDTH = 3;

function answersTo(message: Heard[], language: Language): Answer[] {
  const { weights, rows, symbols } = learnedWeights();
  const heard = read(message, language);
  const places = heard.map((word) => through(word, weights['pk.weight']));
  const layers = layersOf('dec').map((name) => ({ name, message: seenIn(`${name}.x`, heard) }));

  const looksOf = (step: Step): number[] =>
    typeof step === 'number'
      ? through(heard[step], weights['pt.weight'])
      : rowOf(weights.sy, symbols.indexOf(step));

  function next(draft: Draft): Draft[] {
    if (draft.isDone) return [draft];
    const x = looksOf(draft.steps.at(-1) ?? symbols[1]);
    add(x, rowOf(weights.po, draft.steps.length));
    const seen = layers.map(({ name, message }, at) =>
      writeLayer(name, x, draft.seen[at] ?? { keys: [], values: [] }, message),
    );
    const now = normed(x, rows['nd.g']);
    const asked = through(now, weights['pq.weight']);
    const known = through(now, weights['out.weight']);
    add(known, rows['out.bias']);
    const found = shares([
      ...known,
      ...places.map((place) => dot(asked, place) / Math.sqrt(asked.length)),
    ]);
    const least = Float64Array.from(found).sort().at(-WIDTH)!;
    return found.flatMap((share, number): Draft[] => {
      if (share < least) return [];
      const likelihood = draft.likelihood * share;
      if (number === 0) return [{ ...draft, likelihood, isDone: true }];
      const step = symbols[number] ?? number - symbols.length;
      return [{ steps: [...draft.steps, step], likelihood, seen }];
    });
  }

  let drafts: Draft[] = [{ steps: [], likelihood: 1, seen: [] }];
  for (let step = 0; step <= MOST_STEPS && !drafts.every((one) => one.isDone); step += 1)
    drafts = drafts
      .flatMap(next)
      .sort((one, other) => other.likelihood - one.likelihood)
      .slice(0, WIDTH);
  return drafts.filter((one) => one.isDone).map(({ steps, likelihood }) => ({ steps, likelihood }));
}

/** The last answers: a message is often heard once more at once, about the plan before the last change. */
let lately: { heard: string; answers: Answer[] }[] = [];
const FEW = 8;

/** What a message asks for, as people have written it down for others that were like it: the likeliest answers. */
export function listen(message: Heard[], language: Language): Answer[] {
  const heard = JSON.stringify([language, message]);
  const known = lately.find((one) => one.heard === heard);
  if (known) return known.answers;
  const answers = answersTo(message.slice(0, MOST_TOKENS), language);
  lately = [{ heard, answers }, ...lately].slice(0, FEW);
  return answers;
}
