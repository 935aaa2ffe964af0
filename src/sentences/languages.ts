import { learn, type Language, type Words } from './language';
import ownTrip from './ownTripRows.json';
import pages from './pageRows.json';
import { plainText } from './plainRequest';
import shared from './sharedLists.json';
import ar from './words/ar.json';
import de from './words/de.json';
import en from './words/en.json';
import es from './words/es.json';
import fr from './words/fr.json';
import ja from './words/ja.json';
import ko from './words/ko.json';
import zh from './words/zh.json';

type Said = Partial<Record<string, string[]>>;

/** What is asked about one's own trip, and for pages of the app, reads alike in all languages. It goes first. */
const withSharedRows = (code: keyof (typeof shared)['aside'], words: Words): Words => ({
  ...words,
  lists: {
    ...words.lists,
    ...Object.fromEntries(Object.entries(shared).map(([name, list]) => [name, list[code]])),
  },
  rows: [
    ...[...pages, ...ownTrip].map(({ says, unless, ...row }) => ({
      ...row,
      says: (says as Said)[code] ?? [],
      unless: (unless as Said | undefined)?.[code],
    })),
    ...words.rows,
  ],
});

/** The single words of a table, whole or only their beginnings, by which its language is recognised. */
function vocabularyOf({ lists, rows }: Words): (word: string) => boolean {
  const phrases = [...Object.values(lists), ...rows.map(({ says }) => says)].flat();
  const written = plainText(phrases.join(' ')).match(/(?<![<{+])[a-z']+\+?(?![}>])/g) ?? [];
  const whole = new Set(written);
  const begin = [...whole].filter((word) => word.endsWith('+')).map((word) => word.slice(0, -1));
  return (word) => whole.has(word) || begin.some((letters) => word.startsWith(letters));
}

/** Tables are large, and a traveller speaks one or two languages. */
function later<T>(read: (words: Words) => T, words: Words): () => T {
  let known: T | undefined;
  return () => (known ??= read(words));
}

const scripts: [letters: RegExp, language: () => Language][] = [
  [/[\uac00-\ud7af]/, later(learn, withSharedRows('ko', ko))],
  [/[\u3040-\u30ff]/, later(learn, withSharedRows('ja', ja))],
  [/\p{Script=Han}/u, later(learn, withSharedRows('zh', zh))],
  [/[\u0620-\u06ff]/, later(learn, withSharedRows('ar', ar))],
];
const latin = [
  withSharedRows('en', en),
  withSharedRows('es', es),
  withSharedRows('fr', fr),
  withSharedRows('de', de),
].map((words) => ({
  language: later(learn, words),
  vocabulary: later(vocabularyOf, words),
}));

function latinLanguagesOf(text: string): Language[] {
  const words = text.match(/[a-z']+/g) ?? [];
  const known = latin.map(({ vocabulary }) => words.filter(vocabulary()).length);
  const most = Math.max(1, ...known);
  return latin.filter((_, at) => known[at] === most).map(({ language }) => language());
}

/** The languages that a request may be in. It is often too short to be sure. */
export function languagesOf(text: string): Language[] {
  const own = scripts.find(([letters]) => letters.test(text))?.[1];
  if (own) return [own(), ...latinLanguagesOf(text)];
  // "Day 2" alone has become a sign, which reads alike in all of them.
  return /[a-z]/.test(text) ? latinLanguagesOf(text) : [latin[0]!.language()];
}
