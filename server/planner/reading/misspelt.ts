import { wordsOf } from '../words/lexicon';
import { mayBeName } from '../words/ordinaryWords';

/** Shorter names are one slip away from ordinary words. */
const shortest = 5;

/** From here on, a name has room for two slips: a "Legoland" is no Lettland. */
const longName = 9;

/** In words; what is longer was pasted, and is spelt as its author spells. */
const longestRequest = 60;

const afterIn = new RegExp(`${wordsOf('in')} $`, 'u');

/** How many slips lie between two words: a letter too many, missing, wrong, or swapped with the next. */
function slips(a: string, b: string): number {
  let [older, old] = [[] as number[], Array.from({ length: b.length + 1 }, (_, at) => at)];
  for (let i = 1; i <= a.length; i += 1) {
    const row = [i];
    for (let j = 1; j <= b.length; j += 1) {
      const isSame = a[i - 1] === b[j - 1];
      row[j] = Math.min(old[j] + 1, row[j - 1] + 1, old[j - 1] + (isSame ? 0 : 1));
      if (a[i - 1] === b[j - 2] && a[i - 2] === b[j - 1])
        row[j] = Math.min(row[j], (older[j - 2] ?? Infinity) + 1);
    }
    [older, old] = [old, row];
  }
  return old[b.length];
}

/** The one of these names that a plain word likely is, with a slip of the finger or without. */
export function closest(text: string, names: string[]): string | undefined {
  const most = text.length < longName ? 1 : 2;
  return names
    .filter((name) => name[0] === text[0] && Math.abs(name.length - text.length) <= most)
    .map((name) => ({ name, away: name.length < shortest ? Infinity : slips(text, name) }))
    .filter(({ away }) => away <= most)
    .sort((one, other) => one.away - other.away)[0]?.name;
}

/**
 * A known name with a slip of the finger, as in "Barclona". `text` is plain. What stands there must
 * look like a name: written as one, after "in" or "to", or the only word without another meaning.
 */
export function findMisspelt(
  text: string,
  isCapital: (word: string) => boolean,
  names: string[],
): { written: string; meant: string } | null {
  const words = [...text.matchAll(/[\p{Script=Latin}']+/gu)]
    .slice(0, longestRequest)
    .map(({ 0: word, index }) => ({ word, index, isKnown: !mayBeName(word) }));
  const strange = words.filter(({ isKnown }) => !isKnown);
  for (const length of [2, 1]) {
    for (const [at, first] of words.entries()) {
      const run = words.slice(at, at + length);
      const written = run.map(({ word }) => word).join(' ');
      if (run.length < length || run.every(({ isKnown }) => isKnown)) continue;
      if (written.length < shortest || !text.startsWith(written, first.index)) continue;
      const isAlone = strange.every((each) => run.includes(each));
      const isName = run.every(({ word }) => isCapital(word));
      if (!isAlone && !isName && !afterIn.test(text.slice(0, first.index))) continue;
      const meant = closest(written, names);
      if (meant) return { written, meant };
    }
  }
  return null;
}
