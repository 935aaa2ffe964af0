import plainWords from './aims/plainWords.json';
import changeLists from './changes/changeLists.json';
import changes from './changes/changeRows.json';
import money from './changes/moneyWords.json';
import cityNames from './cityNames.json';
import circumstances from './circumstances.json';
import goingOut from './goingOut.json';
import { lately } from './lately';
import { learn, type Language, type Words } from './language';
import openingDays from './openingDays.json';
import ownTrip from './ownTripRows.json';
import pages from './pageRows.json';
import { plainText } from './plainRequest';
import shared from './sharedLists.json';
import telling from './telling.json';
import tripWish from './tripWish.json';
import wishes from './wishRows.json';
import ar from './words/ar.json';
import de from './words/de.json';
import en from './words/en.json';
import es from './words/es.json';
import fr from './words/fr.json';
import ja from './words/ja.json';
import ko from './words/ko.json';
import zh from './words/zh.json';

type Code = keyof (typeof shared)['ask'];
/** Phrases of one language each, or of lists alone, which are the same in all. */
type Said = Partial<Record<string, string[]>> | string[];

const saidIn = (code: Code, said?: Said) => (Array.isArray(said) ? said : said?.[code]);

/** What stands in all languages at once, for one of them. */
const rowIn =
  (code: Code) =>
  ({ says, unless, ...row }: { to: string; says: Said; unless?: Said }) => ({
    ...row,
    says: saidIn(code, says) ?? [],
    unless: saidIn(code, unless),
  });

const listsIn = (code: Code, lists: Record<string, Record<Code, string[]>>) =>
  Object.fromEntries(Object.entries(lists).map(([name, list]) => [name, list[code]]));

const townsIn = (code: Code): string[] =>
  Object.entries(cityNames).map(
    ([name, names]) => (names as Partial<Record<Code, string>>)[code] ?? name,
  );

/** Days, pages, changes and what is asked about one's own trip read alike in all languages. They go first. */
const withSharedRows = (code: Code, words: Omit<Words, 'code'>): Words => ({
  ...words,
  code,
  lists: {
    ...words.lists,
    town: townsIn(code),
    moneyName: [...money.words, ...money.joined],
    ...listsIn(code, {
      ...shared,
      ...circumstances,
      ...changeLists,
      ...goingOut,
      ...openingDays.lists,
      ...tripWish,
      ...telling,
      ...plainWords,
    }),
  },
  rows: [
    ...[...openingDays.rows, ...pages].map(rowIn(code)),
    ...changes,
    ...[...ownTrip, ...wishes].map(rowIn(code)),
    ...words.rows,
  ],
});

/** The single words of a table, whole or only their beginnings, by which its language is recognised. */
function vocabularyOf({ lists, rows }: Pick<Words, 'lists' | 'rows'>): (word: string) => boolean {
  const phrases = [...Object.values(lists), ...rows.map(({ says }) => says)].flat();
  const written = plainText(phrases.join(' ')).match(/(?<![<{+])[a-z']+\+?(?![}>])/g) ?? [];
  const known = new Set(written);
  return (word) =>
    known.has(word) || Array.from(word).some((_, at) => known.has(`${word.slice(0, at + 1)}+`));
}

/** Tables are large, and a traveller speaks one or two languages. */
function later<T>(read: () => T): () => T {
  let known: T | undefined;
  return () => (known ??= read());
}

const languages = Object.fromEntries(
  Object.entries({ ar, de, en, es, fr, ja, ko, zh }).map(([code, words]) => [
    code,
    later(() => learn(withSharedRows(code as Code, words))),
  ]),
) as Record<Code, () => Language>;

const scripts: [letters: RegExp, language: () => Language][] = [
  [/[\uac00-\ud7af]/, languages.ko],
  [/[\u3040-\u30ff]/, languages.ja],
  [/\p{Script=Han}/u, languages.zh],
  [/[\u0620-\u06ff]/, languages.ar],
];
const latin = Object.entries({ en, es, fr, de }).map(([code, words]) => ({
  language: languages[code as Code],
  vocabulary: later(() =>
    vocabularyOf({
      ...words,
      lists: {
        ...words.lists,
        // "Mietwagen Palermo" has no other word that tells.
        ...listsIn(code as Code, {
          ...changeLists,
          ...openingDays.lists,
          carHire: goingOut.carHire,
          packageTour: goingOut.packageTour,
        }),
      },
    }),
  ),
}));

function latinLanguagesOf(text: string): Language[] {
  const words = text.match(/[a-z']+/g);
  if (!words) return [];
  const known = latin.map(({ vocabulary }) => words.filter(vocabulary()).length);
  const most = Math.max(1, ...known);
  return latin.filter((_, at) => known[at] === most).map(({ language }) => language());
}

/** The languages that a request may be in. It is often too short to be sure. */
export const languagesOf = lately((text): Language[] => {
  const own = scripts.find(([letters]) => letters.test(text))?.[1];
  if (own) return [own(), ...latinLanguagesOf(text)];
  // "Day 2" alone has become a sign, which reads alike in all of them.
  const likely = latinLanguagesOf(text);
  return likely.length ? likely : [latin[0].language()];
});

/**
 * Reads the phrases of a language before anything is said in it, and may rest after each few. They take a
 * phone a second, for which the first request would hold up the screen.
 */
export function* readAhead(code: string): Generator<void, void> {
  for (const { vocabulary } of latin) {
    vocabulary();
    yield;
  }
  for (const { says, unless } of (languages[code as Code] ?? languages.en)().rows) {
    says.test('');
    unless.test('');
    yield;
  }
}
