import type { Sight } from '../../../planner/guide/places.types';
import type { Question } from './asked';

export const textOf = ({ summary, tips = '' }: Sight) => `${summary} ${tips}`;

/** What the guide says itself of a place, which it only does in English: "At noon it is a crush." */
export function quoted(
  sights: Sight[],
  isAbout: (text: string) => boolean,
  { words }: Pick<Question, 'words'>,
): string[] {
  const [sight, ...more] = sights;
  if (!sight || more.length || words.language !== 'en') return [];
  const sentences = textOf(sight).split(/(?<=[.!?]) /);
  return sentences.filter(isAbout).slice(0, 1);
}
