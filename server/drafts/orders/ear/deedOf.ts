import { soundsLike } from '../../../../src/sentences/learned/soundsLike';
import type { Token } from '../token';
import type { Language } from '../wordsOf';
import learned from './learned.json';
import { soundsOf } from './soundsOf';

export type Deed = keyof typeof learned;

const weights = Object.entries(learned) as [Deed, string][];

/** What a request, or a part of one, sounds most like, and how far that is ahead of all else. */
export function deedOf(tokens: Token[], language: Language): { deed: Deed; ahead: number } {
  const sounds = soundsOf(tokens, language);
  const [best, next] = weights
    .map(([deed, own]) => ({ deed, likeness: soundsLike(sounds, own) }))
    .sort((one, other) => other.likeness - one.likeness);
  return { deed: best!.deed, ahead: best!.likeness - next!.likeness };
}
