import { plainText } from '../words/plainText';

/** Tells which plain words are written with a capital. */
export function capitalsOf(query: string): (word: string) => boolean {
  const capitals = plainText((query.match(/\p{Lu}[\p{L}'’]*/gu) ?? []).join(' ')).split(' ');
  return (word) => capitals.includes(word);
}
