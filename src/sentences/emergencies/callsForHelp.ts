import { phraseBook, type WordLists } from '../phrases';
import { plainRequest, plainText } from '../plainRequest';
import ar from './ar.json';
import de from './de.json';
import en from './en.json';
import es from './es.json';
import fr from './fr.json';
import ja from './ja.json';
import ko from './ko.json';
import { withoutSlips } from './withoutSlips';
import zh from './zh.json';

/** How people call for help in one language. */
interface Words {
  /** Among them "aid": who and what helps; and "misspelt": words that are also known with a slip. */
  lists: WordLists;
  /** Lists of which each has to be said, in any order, and those of which none may be. */
  cries: Record<string, string>;
}

interface Ear {
  knows: (word: string) => boolean;
  misspelt: string[];
  hears: (list: string, text: string) => boolean;
  hearsCry: (text: string) => boolean;
}

function learn({ lists, cries }: Words): Ear {
  const phrases = Object.values(lists).flat().join(' ');
  const vocabulary = new Set(plainText(phrases).match(/[a-z']+/g));
  const anyPhrase = phraseBook(lists);
  const heard = Object.fromEntries(
    Object.entries(lists).map(([name, list]) => [name, anyPhrase(list)]),
  );
  const hears = (list: string, text: string) => !!heard[list]?.test(text);
  return {
    knows: (word) => vocabulary.has(word),
    misspelt: (lists.misspelt ?? []).map(plainText),
    hears,
    hearsCry: (text) =>
      Object.entries(cries).some(
        ([all, none]) =>
          all.split(' ').every((list) => hears(list, text)) &&
          !none.split(' ').some((list) => hears(list, text)),
      ),
  };
}

function later(words: Words): () => Ear {
  let ear: Ear | undefined;
  return () => (ear ??= learn(words));
}

const latin = [en, de, fr, es].map(later);
const japanese = later(ja);
const scripts: [letters: RegExp, ears: (() => Ear)[]][] = [
  [/[\uac00-\ud7af]/, [later(ko)]],
  [/[\u3040-\u30ff]/, [japanese]],
  // Kanji alone may be either.
  [/\p{Script=Han}/u, [later(zh), japanese]],
  [/[\u0620-\u06ff]/, [later(ar)]],
];

/** "Gift" is poison in German alone: the languages that know the most of the words listen. */
function latinEarsFor(text: string): Ear[] {
  const words = text.match(/[a-z']+/g) ?? [];
  const ears = latin.map((ear) => ear());
  const known = ears.map(({ knows }) => words.filter(knows).length);
  return ears.filter((_, at) => known[at] === Math.max(...known));
}

const earsFor = (text: string): Ear[] =>
  scripts.find(([letters]) => letters.test(text))?.[1].map((ear) => ear()) ?? latinEarsFor(text);

/** Nobody calls for help in a long letter. */
const LONGEST_CRY = 300;

/** Whether somebody needs help: rather once too often than once too seldom. */
export function callsForHelp(request: string): boolean {
  const { text } = plainRequest(request.trim().slice(0, LONGEST_CRY));
  return earsFor(text).some(
    ({ hearsCry, misspelt }) => hearsCry(text) || hearsCry(withoutSlips(text, misspelt)),
  );
}

/** Whether a place is one of urgent help, such as a hospital. A pharmacy is none. */
export function givesHelp(place: string): boolean {
  const { text } = plainRequest(place);
  return earsFor(text).some(({ hears }) => hears('aid', text) && !hears('remedies', text));
}
