import { stretchesOf } from './stretches';
import { LONGEST_READ, plainRequest } from '../plainRequest';

export function numberOf(words: string): number {
  let hash = words.length;
  for (const letter of words) hash = Math.imul(hash ^ letter.charCodeAt(0), 16777619);
  return (hash ^ (hash >>> 15)) >>> 0;
}

/**
 * What is heard of a request: its stretches of letters, its words, and each two in a row.
 * Letters alone take "The hike's behind us" for "He's behind us".
 */
export function soundsOf(request: string): number[] {
  const { text } = plainRequest(request.trim().slice(0, LONGEST_READ));
  const words = ['', ...text.trim().split(/[ ?]+/), ''];
  const pairs = words.slice(1).map((word, at) => `${words[at]} ${word}`);
  return [...stretchesOf(request), ...[...words, ...pairs].map(numberOf)];
}
