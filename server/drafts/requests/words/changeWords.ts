import { takesAway } from '../../../../src/sentences/changes/takesAway';
import fillers from '../../../../src/sentences/fillers.json';
import { languagesOf, listsOf } from '../../../planner/words/lexicon';
import { anyOf, plainText } from '../../../planner/words/plainText';
import ownWords from './changeWords.json';
import orderWords from '../reading/orderWords.json';

const words = { ...ownWords, lateStart: listsOf('lateStart') };

export type ChangeWord = keyof typeof words;

const patterns = new Map<ChangeWord, RegExp>();

/** The pattern of what travellers write for a change, in all languages together. */
function patternOf(word: ChangeWord): RegExp {
  const known = patterns.get(word);
  if (known) return known;
  const pattern = new RegExp(anyOf(Object.values(words[word]).flat()), 'u');
  patterns.set(word, pattern);
  return pattern;
}

/** The source of a pattern for what travellers write for any of these. */
export const patternsOf = (...kinds: ChangeWord[]) =>
  `(?:${kinds.map((word) => patternOf(word).source).join('|')})`;

/** `text` is plain. */
export const asks = (text: string, ...kinds: ChangeWord[]) =>
  kinds.some((word) => patternOf(word).test(text) || (word === 'remove' && takesAway(text)));

/** Where a plain text asks for it, or -1. */
export const askedAt = (text: string, word: ChangeWord) => text.search(patternOf(word));

let known: Set<string> | null = null;

/** Whether a plain word belongs to a request, so that it is no name. */
export function isChangeWord(word: string): boolean {
  known ??= new Set(
    Object.values(words)
      .flatMap((table) => Object.values(table).flat())
      .flatMap((phrase) => plainText(phrase).split(/[ '-]/)),
  );
  return known.has(word);
}

const latin = ['de', 'en', 'es', 'fr'] as const;

const weekdaysIn = (code: string) =>
  Array.from({ length: 7 }, (_, index) =>
    new Date(Date.UTC(2024, 0, index + 1)).toLocaleDateString(code, {
      weekday: 'long',
      timeZone: 'UTC',
    }),
  );

const anyWord = (list: string[]) => new RegExp(anyOf(list), 'gu');
let vocabularies: { code: string; asked: RegExp; small: RegExp }[] | null = null;

/** The language of a plain request; `own`, the app's, as long as it may be that one. */
export function languageOfRequest(plain: string, own: string): string {
  const likely = languagesOf(plain);
  if (!latin.some((code) => likely.includes(code))) {
    return likely.includes(own) ? own : likely[0]!;
  }
  vocabularies ??= latin.map((code) => {
    const asked = [...Object.values(words), ...Object.values(orderWords)].flatMap(
      (table: Partial<Record<string, string[]>>) => table[code] ?? [],
    );
    const known = asked.filter((phrase) => phrase.length > 2);
    const small = anyWord(fillers.words[code]);
    return { code, asked: anyWord([...known, ...weekdaysIn(code)]), small };
  });
  // "Remove the Place des Vosges" is English: small words are often part of a name.
  const scores = vocabularies.map(({ code, asked, small }) => ({
    code,
    score:
      (plain.match(asked)?.length ?? 0) * 2 +
      Number(plain.search(small) >= 0) +
      Number(likely.includes(code)),
  }));
  const best = Math.max(...scores.map(({ score }) => score));
  const spoken = scores.filter(({ score }) => score === best);
  return best > 1 && spoken.length === 1 ? spoken[0]!.code : own;
}
