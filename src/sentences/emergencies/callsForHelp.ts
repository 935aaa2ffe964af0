import { lately } from '../lately';
import { phraseBook, type WordLists } from '../phrases';
import { leaveOut, plainRequest, plainText } from '../plainRequest';
import ar from './ar.json';
import de from './de.json';
import en from './en.json';
import es from './es.json';
import fr from './fr.json';
import ja from './ja.json';
import ko from './ko.json';
import { CRIES, HINTS, type Sign } from './signs';
import { withoutSlips } from './withoutSlips';
import zh from './zh.json';

interface Ear {
  knows: (word: string) => boolean;
  misspelt: string[];
  hears: (list: string, text: string) => boolean;
  /** Who or what helps and stands somewhere, such as an embassy. */
  placeIn: (text: string) => { at: number; name: string } | null;
  hearsAny: (signs: readonly Sign[], text: string) => boolean;
}

/** Among the lists are "aid": who and what helps; and "misspelt": words also known with a slip. */
function learn({ lists }: { lists: WordLists }): Ear {
  const phrases = Object.values(lists).flat().join(' ');
  const vocabulary = new Set(plainText(phrases).match(/[a-z']+/g));
  const anyPhrase = phraseBook(lists);
  const heard = Object.fromEntries(
    Object.entries(lists).map(([name, list]) => {
      const phrases = anyPhrase(list);
      return [name, { ...phrases, test: lately(phrases.test) }];
    }),
  );
  const hears = (list: string, text: string) => !!heard[list]?.test(text);
  // "I lost a bet and my son is choking": what stands beside an idiom is still heard.
  const idioms = anyPhrase(lists.idioms ?? []);
  const literally = lately((text) => leaveOut({ text, said: () => '' }, idioms, ' ').text);
  return {
    knows: (word) => vocabulary.has(word),
    misspelt: (lists.misspelt ?? []).map(plainText),
    hears,
    placeIn(text) {
      const found = heard.places?.exec(text);
      if (!found) return null;
      // "I need the embassy": what is said before a name may look like a part of it.
      const before = heard.beforePlaces?.exec(found[0]);
      const name = before ? found[0].slice(before.index + before[0].length) : found[0];
      return { at: found.index + found[0].length - name.length, name };
    },
    hearsAny: (signs, request) => {
      const text = literally(request);
      return signs.some(
        ({ all, none }) =>
          all.every((list) => hears(list, text)) && !none.some((list) => hears(list, text)),
      );
    },
  };
}

function later(words: { lists: WordLists }): () => Ear {
  let ear: Ear | undefined;
  return () => (ear ??= learn(words));
}

const latin = [en, de, fr, es].map(later);
const japanese = later(ja);
const chinese = later(zh);
const scripts: [letters: RegExp, ears: (() => Ear)[]][] = [
  [/[\uac00-\ud7af]/, [later(ko)]],
  [/[\u3040-\u30ff]/, [japanese]],
  // Little words that Japanese doesn't write. Without them, it may be either.
  [/[吗们这那了很得让没个把被]/, [chinese]],
  [/\p{Script=Han}/u, [chinese, japanese]],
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

/**
 * Whether somebody needs help: rather once too often than once too seldom. `isClear`: the request is
 * understood as something else, too.
 */
export function callsForHelp(request: string, isClear = false): boolean {
  const { text } = plainRequest(request.trim().slice(0, LONGEST_CRY));
  const signs = isClear ? CRIES : [...CRIES, ...HINTS];
  return earsFor(text).some(
    ({ hearsAny, misspelt }) =>
      hearsAny(signs, text) || hearsAny(signs, withoutSlips(text, misspelt)),
  );
}

/** Whether somebody can't get away by themselves, say from a mountain: no directions help there. */
function isStranded(text: string): boolean {
  return earsFor(text).some(
    ({ hears }) => hears('stuck', text) && (hears('wild', text) || hears('dark', text)),
  );
}

/**
 * Whether the way to a place is all that a call asks for, and not the numbers to call. "Ich bring mich
 * um" asks for none, nor does "My daughter hasn't come back to the hotel".
 */
export function isWayEnough(request: string, place: string, isOrder: boolean): boolean {
  const { text } = plainRequest(request.trim().slice(0, LONGEST_CRY));
  const says = (list: string) => earsFor(text).some(({ hears }) => hears(list, text));
  const isMissed = says('kin') && says('gone') && !says('lost');
  if (says('despair') || isMissed || isStranded(text)) return false;
  return sellsRemedies(place) || ((isOrder || says('lost')) && !givesHelp(place));
}

/** The embassy, hospital or police station that a call names, as it was said. */
export function placeOfHelp(request: string): string | undefined {
  const { text, said } = plainRequest(request.trim().slice(0, LONGEST_CRY));
  const found = earsFor(text)
    .map(({ placeIn }) => placeIn(text))
    .find((place) => place);
  return found
    ? said(found.at, found.at + found.name.length).replace(/^\s+|[\s?？؟]+$/g, '')
    : undefined;
}

function sellsRemedies(place: string): boolean {
  const { text } = plainRequest(place);
  return earsFor(text).some(({ hears }) => hears('remedies', text));
}

/** Whether a place is one of urgent help, such as a hospital. A pharmacy is none. */
export function givesHelp(place: string): boolean {
  const { text } = plainRequest(place);
  return earsFor(text).some(({ hears }) => hears('aid', text) && !hears('remedies', text));
}
