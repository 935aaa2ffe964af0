import { addDays } from '../guide/calendar';
import { has, joinedWordsOf, spacedWordsOf, wordsOf } from '../words/lexicon';
import { escaped } from '../words/plainText';
import { dateOf, dayOfMonth } from './nextDate';
import { dateOfMark } from './spokenDays';

/** All patterns read plain text in which months and spoken days are marked. */
export const ordinal = String.raw`(?:st|nd|rd|th|er|\.|日(?!間|游)|号|號|일(?!간))?`;
const people = (['adults', 'children'] as const).map(wordsOf).join('|');
const lengths = (['day', 'night', 'week'] as const).map(wordsOf).join('|');
/** "3일 자고": so many nights. */
export const sleeping = '(?:동안 |정도 |간 )?(?:자[고다요]|자려|잘|잡니|잠|묵)';
/** "10~14일 일정" is a plan of days, and not fourteen of them. */
export const notLength = `(?!\\d| ?${sleeping}| ?-?(?!(?<=[日日号號])[晚夜晩])(?:${lengths})(?!정|말))`;
/** "٤ العصر" is an hour; "يوم 9 الصبح" and "الرجعة 9 الصبح" are days. */
const partOfDay = String.raw`(?<=(?<!\d|(?:يوم|w\d|${wordsOf('back')}) ?)(?:[1-9]|1[0-2])) ?(?:العصر|عصرا|الصبح|صباحا|الفجر|المغرب|المسا|مساء|بالليل|ليلا)(?!\p{L})`;
/** "June 3 to 8 adults" has no 8th of June, but "3日から8日 大人2人" has one. */
export const notOther = String.raw`(?!${partOfDay}|:|[.,]\d| ?(?:(?:uhr|h|am|pm)(?!\p{L})|[时時点點시人分분%€$£]|${wordsOf('hour')}|(?!(?<=[日日号號])[晚夜晩])${wordsOf('night')}|(?<![日号號일] ?)(?:${people})))`;

type Way = 'back' | 'backAgain' | 'goesHome' | 'goesHomeAfter';
const spaced = (ways: Way[]) => `(?:${ways.map(spacedWordsOf).join('|')})`;
const joined = (ways: Way[]) => `(?:${ways.map(joinedWordsOf).join('|')})`;

const before = (ways: Way[], end = '') =>
  `(?:${spaced(ways)}${end}[^.;\\d]{0,20}|${joined(ways)}[^.;、,\\d]{0,12})$`;
/** "The 14th we fly back", "14日に帰る", but not "the 10th, back on the 14th". */
const after = (ways: Way[]) =>
  `^(?: (?!${wordsOf('plus')} )\\p{L}+){0,2} ${spaced(ways)}(?![^,;]{0,10}\\d)|^[^、,。.\\d]{0,8}?${joined(ways)}`;

/** "Back to Rome" goes there again, but not "de retour en avion". */
const notAgain = `(?! (?!${wordsOf('byTrain')})(?:${wordsOf('towards')}) (?!${wordsOf('flying')}))`;
const backBefore = new RegExp(before(['back'], notAgain), 'u');
const backAfter = new RegExp(after(['back', 'backAgain']), 'u');

/** In characters: nothing farther before a day says what it is, and a long text would be searched for each. */
const farthest = 100;

/** Whether the words around the only date of a trip say that it is that of the way back. */
export const isWayBack = (textBefore: string, textAfter: string) =>
  backBefore.test(textBefore.slice(-farthest)) || backAfter.test(textAfter);

/** Who is there already leaves for home. */
const endBefore = new RegExp(before(['back', 'goesHome']), 'u');
const endAfter = new RegExp(after(['back', 'backAgain', 'goesHome', 'goesHomeAfter']), 'u');
const day = `(?:${wordsOf('theDay')} )*(?:w\\d+ ?,? ?)?`;
const untilBefore = new RegExp(
  `(?:${wordsOf('until')} ?| {2,}(?:${wordsOf('upTo')}|-) )${day}$`,
  'u',
);
const untilAfter = new RegExp(`^ ?${wordsOf('untilAfter')}`, 'u');

/** "We can't leave until Friday", "busy until Friday, then to Rome" */
const notBefore = /(?:n't|\bnot) [^.,;]*$/u;

/** Whether they say that a trip lasts until then: "Prague until Sunday". */
export const isOnlyEnd = (textBefore: string, textAfter: string) =>
  (untilBefore.test(textBefore) || untilAfter.test(textAfter)) &&
  !notBefore.test(textBefore) &&
  !has(textAfter, 'then');

/** "At 8", "talks 9 till 4" */
const notHour = String.raw`(?<!(?:(?<!\p{L})(?:at|um|gegen|las|الساعه)|\d ?(?:-|to|till|until|bis|a|الي)) ?)`;

const dates = new RegExp(
  [
    String.raw`20\d\d-(?<isoMonth>\d\d?)-(?<isoDay>\d\d?)`,
    String.raw`(?<dotDay>\d\d?)\.(?<dotMonth>\d\d?)\.`,
    String.raw`m(?<monthFirst>\d+) (?<dayNext>\d\d?)${ordinal}`,
    String.raw`(?<dayFirst>\d\d?)${ordinal} ?(?:de |of )?m(?<monthNext>\d+)`,
    String.raw`(?<mark>[wt]\d+)`,
    String.raw`${notHour}(?<onlyDay>\d\d?)${ordinal}${notLength}${notOther}`,
  ]
    .map((each) => `(?<![\\p{Script=Latin}\\d:.])(?:${each})(?!\\d)`)
    .join('|'),
  'gu',
);

/** "On the 5th at 9 pm we fly back" */
const clockNext =
  /^[,の]? ?(?:(?:at|um|gegen|a las?|الساعه) )?\d{1,2}(?:[:.h]\d\d|(?: ?(?:uhr|h|am|pm)(?!\p{L})| ?[点點時时시](?: ?\d{1,2} ?[分분])?))+/u;

/** Whether the words around a day say that one leaves on it. */
export const isEnd = (textBefore: string, textAfter: string) =>
  endBefore.test(textBefore.slice(-farthest)) || endAfter.test(textAfter.replace(clockNext, ''));

/** "Home the next evening", "翌日に帰る" */
const nextDay = new RegExp(wordsOf('nextDay'), 'u');

/** The day after the first, where one is back by then. */
export function backNextDay(text: string, fromDate: string): LastDay | null {
  const found = nextDay.exec(text);
  if (!found) return null;
  const [before, after] = [text.slice(0, found.index), text.slice(found.index + found[0].length)];
  return isEnd(before, after)
    ? { date: addDays(fromDate, 1), isUntil: false, text: found[0] }
    : null;
}

/** A text without a day that it names, of which "15:40" keeps its 5. */
export function withoutDay(text: string, said: string): string {
  const alone = new RegExp(`(?<!\\d|\\d[:.])${escaped(said)}(?!\\d|:\\d)`, 'u');
  return text.replace(alone, ' ');
}

export interface LastDay {
  date: string;
  /** A trip until this day, or only the day of the way back. */
  isUntil: boolean;
  text: string;
}

/**
 * The day on which a trip ends that begins on another, in the text without its first. Where a last
 * day is known as well, the way back is on it or on the next: "Friday to Sunday, home on Monday".
 */
export function lastDay(
  text: string,
  today: string,
  fromDate: string,
  hasLast = false,
): LastDay | null {
  for (const { 0: said, index, groups = {} } of text.matchAll(dates)) {
    const start = text.slice(0, index);
    const end = text.slice(index + said.length).replace(clockNext, '');
    const lead = start.slice(-farthest);
    const isUntil = untilBefore.test(lead) || untilAfter.test(end);
    if (!isUntil && !isEnd(lead, end)) continue;
    const { isoMonth, dotMonth, monthFirst, monthNext, mark } = groups;
    const { isoDay, dotDay, dayNext, dayFirst, onlyDay } = groups;
    const month = isoMonth ?? dotMonth ?? monthFirst ?? monthNext;
    const number = Number(isoDay ?? dotDay ?? dayNext ?? dayFirst ?? onlyDay);
    const date = mark
      ? dateOfMark(mark, today, fromDate)
      : month
        ? dateOf(fromDate, Number(month), number)
        : dayOfMonth(fromDate, number);
    // "12 to 15 April, I stay until the 18th"
    const isLonger = isUntil && has(start, 'stayOn');
    if (hasLast && !isLonger && date && date > addDays(fromDate, 1)) continue;
    if (date && date >= fromDate) return { date, isUntil, text: said };
  }
  return null;
}
