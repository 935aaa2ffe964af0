import { hoursIn } from '../../../planner/reading/hours/hoursIn';
import { lengthsIn } from '../../../planner/reading/hours/lengthsIn';
import { placeNames, townNames, type NamedPlace } from '../words/placeNames';
import type { SeenPlan } from '../seenPlan';
import type { Token } from './token';
import { wordsOf, type Language, type Words } from '../words/wordsOf';
import { plainRequest } from './plainRequest';

export type Found = Pick<Token, 'is' | 'value'>[];
/** What a phrase means by itself. */
export type Look = (said: string) => Found | undefined;

/** A request that is being read, from its beginning to its end. */
export interface Reading {
  code: Language;
  plain: string;
  words: Words;
  /** What the places of the plan are called, and those of its towns. */
  names: Map<string, NamedPlace>[];
  hours: ReturnType<typeof hoursIn>;
  lengths: ReturnType<typeof lengthsIn>;
  look: Look;
  /** The day that the last message was about: "the night before" is the one before it. */
  latelyOn?: number[] | null;
  /** What has been read so far. */
  tokens: Token[];
}

export const han = /\p{Script=Han}/u;
export const hangul = /\p{Script=Hangul}/u;

const scripts = [/\p{Script=Latin}/u, /\p{Script=Arabic}/u, /[ァ-ヴー]/u, /\d/];
/** Within a word nothing begins or ends; Chinese, Japanese and Korean run on. */
export const isBetween = (text: string, at: number) =>
  !scripts.some((script) => script.test(text[at - 1] ?? '') && script.test(text[at] ?? ''));

function looking(names: Reading['names'], words: Words, { days }: SeenPlan): Look {
  const standing = new Set([...(names[0]?.values() ?? [])].map(({ key }) => key));
  return (said) => {
    // "국립 박물관", as Koreans set blanks where they please
    const isWhole = said === said.trim();
    const joined = said.replace(/ /g, '');
    const other = hangul.test(said) && isWhole ? joined : said;
    const found = names.flatMap((each) => each.get(said) ?? each.get(other) ?? []);
    // "The bullring" of two towns is the one that they have planned.
    const planned = found.find(({ key }) => standing.has(key));
    const place = planned ?? found[0];
    const town = townNames().get(said);
    // One can go to Kyoto from Osaka for a day, but not when they stay there anyway.
    const isStayedIn = !planned && !!town && days.some((day) => day.town === town);
    if (place && !isStayedIn) return [{ is: 'place', value: place }];
    const known = words.phrases.get(said) ?? (isWhole ? words.together.get(joined) : undefined);
    return known ?? (town ? [{ is: 'town', value: town }] : undefined);
  };
}

export function readingOf(text: string, plan: SeenPlan, code: Language): Reading {
  const plain = plainRequest(text, code);
  const [words, names, hours] = [wordsOf(code), placeNames(plan), hoursIn(plain, code)];
  // "Deux heures et demie" may be either, and then is an hour.
  const lengths = lengthsIn(plain, code).filter(({ index, length }) =>
    hours.every((one) => one.index >= index + length || index >= one.index + one.length),
  );
  return {
    code,
    plain,
    words,
    names,
    hours,
    lengths,
    look: looking(names, words, plan),
    latelyOn: plan.latelyOn,
    tokens: [],
  };
}

export function push({ tokens }: Reading, found: Found, said: string): void {
  // "الأكروبوليس": a name needs no "the".
  const own = found.filter(
    ({ is }, at) => is !== 'verb' && !(is === 'the' && found[at + 1]?.is === 'place'),
  );
  for (const one of own) tokens.push({ ...one, said });
}

/** Where the next hour stands. */
export const nextHour = ({ hours }: Reading, at: number) =>
  hours.find(({ index }) => index > at) ?? { index: Infinity, length: 0 };

/** "Day 1 in the afternoon", and not "the first day, 1 in the afternoon" */
export const isNumbered = ({ tokens }: Reading) =>
  tokens.at(-1)?.is === 'day' && tokens.at(-2)?.is !== 'ordinal';
