import { numberOf, numberSource, ordinalWords } from '../../../planner/words/lexicon';
import { anyOf } from '../../../planner/words/plainText';
import { asks } from './changeWords';

const moreOrdinals: [string, number][] = [
  ...['ersten', 'zweiten', 'dritten', 'vierten', 'funften', 'sechsten', 'siebten'],
  ...['primero', 'segundo', 'tercero', 'cuarto', 'quinto', 'sexto', 'septimo'],
  ...['첫째', '둘째', '셋째', '넷째', '다섯째', '여섯째', '일곱째'],
].map((word, index) => [word, (index % 7) + 1]);
const feminine: [string, number][] = [
  ...['premiere', 'primera', '첫'].map((word): [string, number] => [word, 1]),
  ...['segunda', '둘쨋'].map((word): [string, number] => [word, 2]),
  ['tercera', 3],
  ...['erste', 'zweite', 'dritte', 'vierte', 'funfte'].map((word, at): [string, number] => [
    word,
    at + 1,
  ]),
  ...['الاولي', 'الثانيه', 'الثالثه', 'الرابعه', 'الخامسه'].map((word, at): [string, number] => [
    word,
    at + 1,
  ]),
];
const ordinals = new Map([...ordinalWords, ...moreOrdinals, ...feminine]);
const firstDay = ['最初の', '初'];
export const ordinal = anyOf([...ordinals.keys()]);
export const anyOrdinal = new RegExp(ordinal, 'u');
/** "2", "two" or "second" */
export const dayNumber = `(?:${ordinal}|${numberSource})`;
export const dayNoun = '(?:days?|tage?n?|jours?|journees?|dias?|اليومين|اليوم|يوم)';

const evening = '(?:evening|night|abend|soir|soiree|noche)';

const named = [
  `(?<!\\p{L})و?${dayNoun} (${dayNumber})(?![\\p{Script=Latin}\\d])`,
  `(${ordinal}) (?:${dayNoun}|${evening})(?!\\p{L})`,
  `(?<!\\d)(\\d{1,2})(?:\\.|e|er|eme|st|nd|rd|th) (?:${dayNoun}|${evening})`,
  `第 ?(${numberSource}) ?[天日]`,
  `(?<!\\d)(${numberSource}) ?(?:일차|日目)`,
  `(${ordinal}) ?날`,
  '(最初の|初)日(?![本目])',
].map((source) => new RegExp(source, 'gu'));

export const valueOf = (word: string) =>
  firstDay.includes(word) ? 1 : (ordinals.get(word) ?? numberOf(word));

/** "The second day" and its like as "day 2". */
export const withNumbers = (plain: string): string =>
  named.reduce(
    (text, pattern) => text.replace(pattern, (_, word: string) => ` day ${valueOf(word)} `),
    plain,
  );

/** Every number of a text, for requests that name several days: "days 2 and 3", "Tag 2 und 3". */
export function numbersIn(plain: string, count: number): number[] {
  // Beside digits, other number words are none: "일" is also the day.
  const source = /\d/.test(plain) ? '\\d+' : dayNumber;
  const found = [...plain.matchAll(new RegExp(source, 'gu'))].map(([word]) => valueOf(word));
  return [...new Set(asks(plain, 'last') ? [...found, count] : found)];
}

/** The number of the one day that a text names. */
export function dayNamed(plain: string, count: number): number | null {
  const found = named.flatMap((pattern) => [...plain.matchAll(pattern)].map((match) => match[1]!));
  const days = new Set(found.map(valueOf));
  if (!days.size && asks(plain, 'last') && new RegExp(`${dayNoun}|天|日|날`, 'u').test(plain))
    return count;
  return days.size === 1 ? [...days][0]! : null;
}

/** Which one of a row is meant: 3 for "stop 3", "the third stop" and "3番目のスポット". */
export function numberSaid(plain: string, noun: string): number | null {
  const several = '(?! ?(?:,|and|und|et|y|و) ?\\d)';
  const found = [
    `${noun} (?:(\\d{1,2})${several}(?![:\\d])|(${ordinal})(?!\\p{L}))`,
    `(?<!\\p{L})(${ordinal}) ${noun}`,
    `(?<!\\d)(\\d{1,2})(?:\\.|e|er|eme|st|nd|rd|th) ${noun}`,
    `第 ?(${numberSource}) ?[个個]?${noun}`,
    `(?<!\\d)(${numberSource}) ?(?:番目|つ目|번째|번)の? ?${noun}`,
  ].flatMap((source) => new RegExp(source, 'u').exec(plain)?.slice(1).find(Boolean) ?? []);
  return found[0] ? valueOf(found[0]) || null : null;
}

/** A text without the days that it names: "stops 2 and 3" of "stops 2 and 3 on day 4". */
export const withoutDays = (plain: string): string =>
  named.reduce((text, pattern) => text.replace(pattern, ' '), plain);
