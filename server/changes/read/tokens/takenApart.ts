import type { Words } from '../words/wordsOf';
import type { Found, Look } from './reading';

const joining = ['and', 'so'];
const verbs =
  'put move add see want drop clear swap turn keep free ease full begin end leave late later earlier longer less undo can travel saying tell praise correct foot walk meal tables breakfast verb it'.split(
    ' ',
  );

/** What letters of no meaning stand before is a word, and not what is left of one. */
export const isStem = (rest: string, [letters]: Found) =>
  letters && !joining.includes(letters.is) && letters.is !== 'the'
    ? /^\p{L}{3}/u.test(rest)
    : rest !== '';

/** The letters of a verb belong to no noun: "يدير" isn't a monastery. */
export const belongs = ([letters]: Found, beside: Found) =>
  letters?.is !== 'verb' || beside.some(({ is }) => is === '' || verbs.includes(is));

/** With so many letters before and behind it; "and" stands before all others. */
function withoutLetters(word: string, words: Words, look: Look, most: number): Found | null {
  const known = look(word);
  if (known || !most) return known ?? null;
  for (const [letters, meaning] of words.fronts) {
    const own = word.startsWith(letters) ? word.slice(letters.length) : '';
    const rest = isStem(own, meaning) && withoutLetters(own, words, look, most - 1);
    const isLate = rest && joining.includes(rest[0].is) && !joining.includes(meaning[0].is);
    if (rest && !isLate && belongs(meaning, rest)) return [...meaning, ...rest];
  }
  for (const [letters, meaning] of words.backs) {
    const own = word.endsWith(letters) ? word.slice(0, -letters.length) : '';
    const rest = isStem(own, meaning) && withoutLetters(own, words, look, most - 1);
    if (rest && belongs(meaning, rest)) return [...rest, ...meaning];
  }
  return null;
}
const mostLetters = 3;

/** "Dienstagabend", "Dienstagsprogramm" */
function inTwo(word: string, { links }: Words, look: Look): Found | null {
  if (!links.length) return null;
  for (let at = word.length - 3; at > 2; at -= 1)
    for (const link of ['', ...links]) {
      const [first, second] = [word.slice(0, at), word.slice(at + link.length)];
      const isLinked = second.length > 2 && word.startsWith(link, at);
      const [one, other] = isLinked ? [look(first), look(second)] : [];
      if (one && other) return [...one, ...other];
    }
  return null;
}

/** "ponlo", "والمتحف", "Dienstagabend": several words that are written as one. */
export function takenApart(word: string, words: Words, look: Look): Found | null {
  // The fewest letters of no meaning leave the likeliest word.
  for (let most = 0; most <= mostLetters; most += 1) {
    const found = withoutLetters(word, words, look, most);
    if (found) return found;
  }
  return inTwo(word, words, look);
}
