import { countedSource, has, numberOf, spanPattern, spanWords, wordsOf } from '../words/lexicon';
import { sleeping } from './wayBack';

export interface Length {
  /** Those of a trip that lasts so long: three nights are four days. */
  days: number;
  /** The same for another number of its unit. */
  daysOf: (count: number) => number;
  isNights: boolean;
  isWeekend: boolean;
  index: number;
  end: number;
}

const same = (count: number) => count;
const named = (source: string, days: (said: string) => number) => ({
  pattern: new RegExp(source, 'gu'),
  days: ([said]: RegExpExecArray) => days(said),
  daysOf: same,
});
const counted = (
  unit: 'month' | 'week' | 'day' | 'night' | 'hour',
  daysOf: (count: number) => number,
) => ({
  pattern: new RegExp(countedSource(unit), 'gu'),
  days: ([, count]: RegExpExecArray) => daysOf(numberOf(count)),
  daysOf,
});

/** Each takes the words that those before it have left: "un week-end" is no week, and "a few days" no day. */
const units = [
  named(wordsOf('longWeekend'), () => 3),
  named(wordsOf('weekend'), () => 2),
  named(`(?<!\\d ?)${spanPattern.source}`, (span) => spanWords.get(span)!),
  counted('month', (count) => Math.round(count * 30)),
  counted('week', (count) => count * 7),
  counted('day', same),
  counted('night', (count) => count + 1),
];
/** Beside days, they tell how long a way takes. */
const hours = [counted('hour', (count) => Math.ceil(count / 24))];

/** "10周年" is no week. */
const anniversary = /[\d一二三四五六七八九十]+ ?(?:周年|週年|주년)/gu;
/** "Two and a half weeks", "zweieinhalb Wochen", "2.5 weeks" */
const halfBefore = new RegExp(
  `(?: ?(?:and a half|einhalb)|(?<=\\d)[.,]5) (${wordsOf('week')}|${wordsOf('day')})`,
  'gu',
);
const halfAfter =
  /^ ?(?:and a half|et demie?|y medi[oa]|ونصف?)(?!\p{L})|^ ?[半반](?!\p{Script=Hangul})/u;
/** "3일 자고" are three nights. */
const slept = new RegExp(`^ *${sleeping}`, 'u');

/** A plain text in the form in which its lengths are found. */
export const inUsualForm = (said: string): string =>
  said.replace(anniversary, ' ').replace(halfBefore, ' $1 and a half').replace(/ {2,}/g, ' ');

/** Every length that a text names, in its order. */
export function lengthsIn(text: string): Length[] {
  const all = foundIn(text, units);
  return (all.length > 0 ? all : foundIn(text, hours))
    .sort((one, other) => one.index - other.index)
    .filter(isNew(text));
}

function foundIn(text: string, kinds: typeof units): Length[] {
  const all: Length[] = [];
  for (const { pattern, days, daysOf } of kinds)
    for (const found of text.matchAll(pattern)) {
      const { 0: said, index } = found;
      const end = index + said.length;
      if (all.some((one) => index < one.end && one.index < end)) continue;
      const after = text.slice(end);
      const isSlept = slept.test(after);
      const half = halfAfter.test(after) ? (has(said, 'week') ? 3 : 1) : 0;
      const length = {
        days: days(found) + half + Number(isSlept),
        daysOf,
        isNights: isSlept || has(said, 'night'),
        isWeekend: has(said, 'weekend'),
        index,
        end,
      };
      if (length.days > 0) all.push(length);
    }
  return all;
}

const beside = /^,? ?(?:and|und|et|y|[/&(-])? ?$/u;

/** "7 days, 6 nights" are one length. */
const isNew = (text: string) => (one: Length, at: number, all: Length[]) =>
  !one.isNights ||
  ![all[at - 1], all[at + 1]].some(
    (other) =>
      other?.days === one.days &&
      !other.isNights &&
      beside.test(text.slice(Math.min(one.end, other.end), Math.max(one.index, other.index))),
  );
