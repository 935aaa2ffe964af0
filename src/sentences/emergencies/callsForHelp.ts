import { lately } from '../lately';
import { phraseBook, type WordLists } from '../phrases';
import { LONGEST_READ, plainRequest, plainText } from '../plainRequest';
import ar from './ar.json';
import de from './de.json';
import en from './en.json';
import es from './es.json';
import fr from './fr.json';
import ja from './ja.json';
import ko from './ko.json';
import { withPast } from './koreanPast';
import { CRIES, HARMLESS, HINTS, UNMISTAKABLE, WORSE_THAN_LOST } from './signs';
import { DENSE } from '../learned/stretches';
import { urgencyAnywhere, urgencyOf } from './urgency';
import { withoutSlips } from './withoutSlips';
import zh from './zh.json';

interface Ear {
  knows: (word: string) => boolean;
  misspelt: string[];
  hears: (list: string, text: string) => boolean;
  /** What a text first says of a list. */
  find: (list: string, text: string) => RegExpExecArray | null;
  /** What has to be said to those who help: "How do I tell them that my son has a fever?" */
  toTellIn: (text: string) => string | undefined;
  /** Who or what helps and stands somewhere, such as an embassy. */
  placeIn: (text: string) => { at: number; name: string } | null;
  hearsAny: (signs: readonly string[], text: string) => boolean;
}

/** Among the lists are "aid": who and what helps; and "misspelt": words also known with a slip. */
function learn(lists: WordLists): Ear {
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
  return {
    knows: (word) => vocabulary.has(word),
    misspelt: (lists.misspelt ?? []).map(plainText),
    hears,
    find: (list, text) => heard[list]?.exec(text) ?? null,
    toTellIn: (text) => heard.toTell?.first(text)?.groups?.say,
    placeIn(text) {
      const found = heard.places?.exec(text);
      if (!found) return null;
      // "I need the embassy": what is said before a name may look like a part of it.
      const before = heard.beforePlaces?.exec(found[0]);
      const name = before ? found[0].slice(before.index + before[0].length) : found[0];
      return { at: found.index + found[0].length - name.length, name };
    },
    hearsAny: (signs, text) =>
      signs.some((sign) => sign.split(' ').every((list) => hears(list, text))),
  };
}

function later({ lists }: { lists: WordLists }): () => Ear {
  let ear: Ear | undefined;
  return () => (ear ??= learn(lists));
}

const korean = Object.fromEntries(
  Object.entries(ko.lists).map(([name, list]) => [name, list.map(withPast)]),
);
const latin = [later(en), later(de), later(fr), later(es)];
const japanese = later(ja);
const chinese = later(zh);
const scripts: [letters: RegExp, ears: (() => Ear)[]][] = [
  [/[\uac00-\ud7af]/, [later({ lists: korean })]],
  [/[\u3040-\u30ff]/, [japanese]],
  // Little words that Japanese doesn't write. Without them, it may be either.
  [/[吗们这那了很得让没个把被我你她吧呢啊太]/, [chinese]],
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

export function hears(signs: readonly string[], request: string): boolean {
  const { text } = plainRequest(request.trim().slice(0, LONGEST_READ));
  return earsFor(text).some(
    ({ hearsAny, misspelt }) =>
      hearsAny(signs, text) || hearsAny(signs, withoutSlips(text, misspelt)),
  );
}

/** How urgent a request has to sound: little if it has the words for it, and much if not. */
interface Threshold {
  signs: readonly string[];
  withWords: number;
  withoutWords: number;
}

const URGENT: Threshold = { signs: CRIES, withWords: -0.5, withoutWords: 1.1 };
/** "Take me to my hotel": what is clearly an order as well has to sound more urgent. */
const URGENT_ORDER: Threshold = { ...URGENT, withoutWords: 2 };
const MAYBE_URGENT: Threshold = {
  signs: [...CRIES, ...HINTS],
  withWords: -1.2,
  withoutWords: -0.6,
};
/** Whoever may be missing is worth a line that nobody needed. */
const MISSING: Threshold = { signs: ['kin gone'], withWords: -2.5, withoutWords: Infinity };
/** "My son fainted, cancel the museum": an order calms the whole, so its clauses are heard alone, too. */
const URGENT_CLAUSE: Threshold = {
  signs: WORSE_THAN_LOST,
  withWords: 2,
  withoutWords: Infinity,
};
const MAYBE_URGENT_CLAUSE: Threshold = {
  signs: WORSE_THAN_LOST,
  withWords: 1.25,
  withoutWords: 2.4,
};
/** How much less urgent it sounds when somebody laughs about it, likes it or shrugs it off. */
const CALMED = 3;

function reaches({ signs, withWords, withoutWords }: Threshold, request: string): boolean {
  const calmed = hears(HARMLESS, request) ? CALMED : 0;
  return (
    urgencyOf(request) - calmed > withoutWords ||
    (urgencyAnywhere(request) - calmed > withWords && hears(signs, request))
  );
}

const SHOUTED = /^[^!！]+(?=[!！])/;

/** "Earthquake!" is a call by itself, however it sounds and whatever follows. */
const isUnmistakable = (request: string): boolean =>
  hears(UNMISTAKABLE, request) ||
  (hears(['shouted'], SHOUTED.exec(request)?.[0] ?? '') && !hears(HARMLESS, request));

/** Whether somebody needs help, without any doubt. */
export const callsForHelp = (request: string, isOrder = false): boolean =>
  reaches(isOrder ? URGENT_ORDER : URGENT, request) || isUnmistakable(request);

const oneReaches = (threshold: Threshold, clauses: readonly string[]): boolean =>
  clauses.length > 1 &&
  !hears(HARMLESS, clauses.join(', ')) &&
  clauses.some((clause) => reaches(threshold, clause));

/** Whether one of these clauses of a request is a call, whatever the others say. */
export const hasCall = (clauses: readonly string[]): boolean => oneReaches(URGENT_CLAUSE, clauses);

/** Whether something may be wrong in one of them. "Help, thirty flavours" is only a manner of speaking. */
export const mayHaveCall = (clauses: readonly string[]): boolean =>
  oneReaches(
    MAYBE_URGENT_CLAUSE,
    clauses.filter((clause) => !hears(['help'], clause)),
  );

/** Whether something may be wrong: then the numbers stand below the answer. */
export const mayNeedHelp = (request: string): boolean =>
  reaches(MAYBE_URGENT, request) || reaches(MISSING, request) || isUnmistakable(request);

const isHeard = (list: string) => (request: string) => {
  const { text } = plainRequest(request);
  return earsFor(text).some(({ hears }) => hears(list, text));
};

/** What is said before a wish for a translation: "My wife fainted how do you say ambulance". */
export function beforeTranslated(request: string): string {
  const { text } = plainRequest(request);
  const placeOf = (list: string) =>
    earsFor(text).flatMap((ear) => ear.find(list, text)?.index ?? [])[0];
  const at = placeOf('asksForWords');
  if (at === undefined) return request;
  // In Chinese, Japanese and Korean, what is to be translated stands before the question for it.
  return text.slice(0, DENSE.test(text) ? (placeOf('aid') ?? 0) : at);
}

/** What somebody who needs help has to tell others, who speak another language. */
export function wordsToTell(request: string): string | undefined {
  const { text, said } = plainRequest(request);
  const words = earsFor(text).flatMap((ear) => ear.toTellIn(text) ?? [])[0];
  if (!words) return undefined;
  const from = text.lastIndexOf(words);
  return said(from, from + words.length).replace(/[\s?？؟]+$/, '');
}

/**
 * Whether the way to a place is all that a call asks for, and not the numbers to call: "I'm lost, take me
 * to my hotel", but not "A man follows me, I don't dare to go back to the hotel".
 */
export const isWayEnough = (request: string, place: string, isOrder: boolean): boolean =>
  (isOrder || hears(['lost'], request)) && !givesHelp(place) && !hears(WORSE_THAN_LOST, request);

/** The embassy, hospital or police station that a call names, as it was said. */
export function placeOfHelp(request: string): string | undefined {
  const { text, said } = plainRequest(request.trim().slice(0, LONGEST_READ));
  const found = earsFor(text)
    .map(({ placeIn }) => placeIn(text))
    .find((place) => place);
  return found
    ? said(found.at, found.at + found.name.length).replace(/^\s+|[\s?？؟]+$/g, '')
    : undefined;
}

const sellsRemedies = isHeard('remedies');

/** The pharmacy or the like that a request names, as it was said. */
export function pharmacyIn(request: string): string | undefined {
  const { text, said } = plainRequest(request.trim().slice(0, LONGEST_READ));
  const found = earsFor(text)
    .map((ear) => ear.find('remedies', text))
    .find((place) => place);
  return found ? said(found.index, found.index + found[0].length).trim() : undefined;
}

/** Whether a place is one of urgent help, such as a hospital. A pharmacy is none. */
export const givesHelp = (place: string): boolean => isHeard('aid')(place) && !sellsRemedies(place);
