import type { Token } from './tokens/token';
import type { Said } from './said';

const isOfName = (word: Token | undefined) => !!word && /^(?:\?|kind)$/.test(word.is);

/** All of a name that nobody knows: "Baths of Zorblat" */
export function nameAt(at: number, { words }: Said): string {
  const reach = (from: number, by: 1 | -1): number => {
    if (isOfName(words[from + by])) return reach(from + by, by);
    const isBehind = words[from + by]?.is === '-' && isOfName(words[from + 2 * by]);
    return isBehind ? reach(from + 2 * by, by) : from;
  };
  const own = words.slice(reach(at, -1), reach(at, 1) + 1).map(({ said }) => said);
  return own.join(/^[\p{Script=Han}\p{Script=Katakana}]/u.test(own[0]) ? '' : ' ');
}
