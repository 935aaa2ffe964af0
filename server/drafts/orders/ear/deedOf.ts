import { MIDDLE, STEPS_PER_UNIT } from '../../../../src/sentences/learned/soundsLike';
import type { Token } from '../token';
import type { Language } from '../wordsOf';
import learned from './learned.json';
import { soundsOf } from './soundsOf';

export type Deed = keyof typeof learned;

export interface Heard {
  /** What a request, or a part of one, most likely asks for, and how likely that is, from 0 to 1. */
  deed: Deed;
  likelihood: number;
  /** How likely it asks for nothing, and only tells something. */
  isTold: number;
}

const weights = Object.entries(learned) as [Deed, string][];
const told = weights.findIndex(([deed]) => deed === 'told');

/** What travellers ask for with words like these, as learned from `examples`. */
export function deedOf(tokens: Token[], language: Language): Heard {
  const last = weights[0]![1].length - 1;
  const sounds = [...new Set(soundsOf(tokens, language).map((sound) => sound & last))];
  const scale = STEPS_PER_UNIT * Math.sqrt(sounds.length);
  const likeness = weights.map(
    ([, own]) => sounds.reduce((sum, at) => sum + own.charCodeAt(at) - MIDDLE, 0) / scale,
  );
  const most = Math.max(...likeness);
  const shares = likeness.map((one) => Math.exp(one - most));
  const all = shares.reduce((sum, one) => sum + one, 0);
  return {
    deed: weights[likeness.indexOf(most)]![0],
    likelihood: 1 / all,
    isTold: shares[told]! / all,
  };
}
