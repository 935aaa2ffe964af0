import { lately } from '../../../src/sentences/lately';
import { plainText } from '../words/plainText';

/** Tells which plain words are written with a capital. */
export function capitalsOf(query: string): (word: string) => boolean {
  const written = query.match(/\p{Lu}[\p{L}'’]*/gu) ?? [];
  const capitals = new Set(plainText(written.join(' ')).split(' '));
  return (word) => capitals.has(word);
}

const names =
  /\p{Lu}[\p{L}'’-]*(?: (?:(?:de|del|di|da|la|le|am|an der) )?\p{Lu}[\p{L}'’-]*){0,20}/gu;

/** Words that stand together in capitals: "Mar del Plata". */
export const namesWritten = lately((query: string): string[] => [
  ...new Set(query.match(names) ?? []),
]);

/** The same as plain text. */
export const plainNames = lately((query: string): string[] => namesWritten(query).map(plainText));
