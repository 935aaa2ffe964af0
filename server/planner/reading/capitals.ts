import { plainText } from '../words/plainText';

/** Tells which plain words are written with a capital. */
export function capitalsOf(query: string): (word: string) => boolean {
  const capitals = plainText((query.match(/\p{Lu}[\p{L}'’]*/gu) ?? []).join(' ')).split(' ');
  return (word) => capitals.includes(word);
}

const names = /\p{Lu}[\p{L}'’-]*(?: (?:(?:de|del|di|da|la|le|am|an der) )?\p{Lu}[\p{L}'’-]*)*/gu;

/** Words that stand together in capitals: "Mar del Plata". */
export const namesWritten = (query: string): string[] => query.match(names) ?? [];
