import { MIDDLE, STEPS_PER_UNIT } from '../../../../src/sentences/learned/soundsLike';
import type { Token } from '../token';
import type { Language } from '../wordsOf';
import learned from './learned.json';
import { soundsOf } from './soundsOf';

export type Deed = keyof typeof learned;

export interface Heard {
  deed: Deed;
  /** From 0 to 1. */
  likelihood: number;
}

const weights = Object.entries(learned) as [Deed, string][];

/** What a request, or a part of one, most likely asks for, as learned from `examples`. */
export function deedOf(tokens: Token[], language: Language): Heard {
  const last = weights[0]![1].length - 1;
  const sounds = [...new Set(soundsOf(tokens, language).map((sound) => sound & last))];
  const scale = STEPS_PER_UNIT * Math.sqrt(sounds.length);
  const likeness = weights.map(
    ([, own]) => sounds.reduce((sum, at) => sum + own.charCodeAt(at) - MIDDLE, 0) / scale,
  );
  const most = Math.max(...likeness);
  const all = likeness.reduce((sum, one) => sum + Math.exp(one - most), 0);
  return { deed: weights[likeness.indexOf(most)]![0], likelihood: 1 / all };
}
