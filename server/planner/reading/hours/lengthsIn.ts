/*
 * Finds lengths such as "2.5 hours" by one pattern for each language: a count, a word for hours,
 * and a half or minutes beside them. What matches is added up in minutes, and a whole number of
 * hours is left out. Readers are built on first use and kept by language.
 */
import { plainText } from '../../words/plainText';
import { spelt } from '../../words/spellOut';
import { hourNumbers, type HourLanguage } from './hoursIn';
import words from './lengthWords.json';

/** How long something takes, in minutes. */
interface LengthSaid {
  minutes: number;
  index: number;
  length: number;
}

interface LengthTable {
  hour: string;
  half: string;
  minute: string;
  and?: string;
  /** Numbers that lengths are said with, and hours of the day aren't. */
  one?: string;
  three?: string;
  four?: string;
}

const either = (list: string) =>
  spelt(list)
    .map(plainText)
    .sort((one, other) => other.length - one.length)
    .join('|');

function readerOf(code: HourLanguage): (plain: string) => LengthSaid[] {
  const {
    hour,
    half,
    minute,
    and = '',
    one = '',
    three = '',
    four = '',
  }: LengthTable = words[code];
  // The place in this list is the number itself, so the empty lists hold the places of 0 and 2.
  const numbers = new Map(
    [[], spelt(one), [], spelt(three), spelt(four)].flatMap((own, count) =>
      own.map((each) => [plainText(each), count] as const),
    ),
  );
  // Set last, so that a word in both lists has the value it has for hours.
  for (const [said, count] of hourNumbers(code)) numbers.set(said, count);
  const letter = '[\\p{Script=Latin}\\p{Script=Arabic}\\d]';
  const spoken = [...numbers.keys()].sort((a, b) => b.length - a.length).join('|');
  const halves = `1[/⁄]2|${either(half)}`;
  const hours = `(?:${either(hour)})(?!\\p{Script=Latin}|\\p{Script=Arabic})`;
  // A count in figures is a single digit. Minutes without a word of their own count only right
  // behind a digit and "h", as in "2h30".
  const pattern = new RegExp(
    `(?<!${letter}[.,:]?)(?<count>\\d|${spoken})(?:[.,](?<tenth>\\d))? ?(?<before>${halves})? ?${hours}` +
      `(?: ?(?<behind>${halves})(?!${letter})| ?(?:${either(and)})? ?(?<more>\\d\\d?) ?(?:${either(minute)})(?!${letter})|(?<=\\dh) ?(?<bare>[0-5]\\d)(?!${letter}))?`,
    'gu',
  );
  return (plain) =>
    [...plain.matchAll(pattern)].flatMap((match) => {
      const { count = '', tenth, before, behind, bare, more = bare } = match.groups ?? {};
      // "2 hours" ends here, but "2.0 hours" doesn't: the text "0" is there, though it adds
      // nothing.
      if (!(tenth ?? before ?? behind ?? more)) return [];
      // A tenth of an hour is 6 minutes: "1,5 Stunden" are 60 + 5 * 6 = 90.
      const minutes =
        (numbers.get(count) ?? Number(count)) * 60 +
        Number(tenth ?? 0) * 6 +
        Number(more ?? 0) +
        (before || behind ? 30 : 0);
      return [{ minutes, index: match.index, length: match[0].length }];
    });
}

const readers = new Map<HourLanguage, ReturnType<typeof readerOf>>();

/** The lengths of a plain text that are more than a number of hours: "2.5 hours", "一个半小时", "1 h 15 min". */
export function lengthsIn(plain: string, code: HourLanguage): LengthSaid[] {
  const reader = readers.get(code) ?? readerOf(code);
  readers.set(code, reader);
  return reader(plain);
}
