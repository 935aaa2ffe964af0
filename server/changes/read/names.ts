import { plainText } from '../../planner/words/plainText';
import type { Token } from './tokens/token';
import type { Said } from './said';

const isOfName = (word: Token | undefined) => !!word && /^(?:\?|kind)$/.test(word.is);

/** A name of a message as it stands there, with its capitals and accents: "Töpferkurs". */
export function asWritten(name: string, message = ''): string {
  const letters = [...message.normalize('NFC')];
  const plain = letters.map((letter) => plainText(letter)[0] ?? ' ').join('');
  const at = plain.indexOf(name);
  return at < 0 ? name : letters.slice(at, at + name.length).join('');
}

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
