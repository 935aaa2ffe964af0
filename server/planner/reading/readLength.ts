import {
  countedSource,
  has,
  interestPatterns,
  numberOf,
  numberSource,
  spanPattern,
  spanWords,
  wordsOf,
} from '../words/lexicon';
import { bareLengths, type BareLength } from './bareLengths';
import { shareOut } from './shareOut';
import { sleeping } from './wayBack';

type Unit = 'hour' | 'day' | 'night' | 'week' | 'month';
const counted = (unit: Unit) => new RegExp(countedSource(unit), 'gu');

const units: { pattern: RegExp; days: (count: number) => number; half?: number }[] = [
  { pattern: counted('month'), days: (count: number) => Math.round(count * 30) },
  { pattern: counted('week'), days: (count: number) => count * 7, half: 3 },
  { pattern: counted('day'), days: (count: number) => count, half: 1 },
  { pattern: counted('night'), days: (count: number) => count + 1 },
  { pattern: counted('hour'), days: (count: number) => Math.ceil(count / 24) },
];

const [, , inDays, inNights, inHours] = units;

/** "Day 1 ... Day 2 ...": a written plan, as people paste them. */
const headings = /(?:day|tag|jour|dia|giorno|第) ?(\d{1,2})(?!\d)|(\d{1,2})日目/gu;

const spans = new RegExp(`(?<!\\d ?)${spanPattern.source}`, 'gu');
const longWeekends = new RegExp(wordsOf('longWeekend'), 'gu');
const weekends = new RegExp(wordsOf('weekend'), 'gu');
/** Stands for a weekend where other lengths are read, since "un week-end" is no week. Plain text has no "~". */
const weekendMark = '~';
/** "A weekend in Rome, one day at the sea" */
const afterWeekend = /~[^.;]*, ?$/u;
const added = `(?!、)(?:${wordsOf('plus')}|加|プラス)`;
/** "A weekend plus two more days", "two days and a weekend" */
const addedAfter = new RegExp(`~(?: ?\\p{L}+){0,2} ?${added} ?$`, 'u');
const addedBefore = new RegExp(`^ ?${added}(?: \\p{L}+)? +~`, 'u');
/** "We're off to Rome next week" says when, and not how long. */
const aheadOrNow = new RegExp(
  `${wordsOf('weekAfterNext')}|${wordsOf('nextWeek')}|(?<!\\p{L})(?:this|diese|cette|esta) (?:week|woche|semaine|semana)(?!\\p{L})|هذا الاسبوع`,
  'gu',
);
/** "2泊3日" and "3박 4일" name nights and days; the days count. */
const nightsOfDays = /\d+\s*[泊박晚夜]\s*(?=\d+\s*[日일天])/gu;
/** "10周年" is no week. */
const anniversaries = /[\d一二三四五六七八九十]+ ?(?:周年|週年|주년)/gu;
/** Korean for 17 begins as "ten days" does. */
const seventeen = /열일곱/g;
/** "A week and 3 days" */
const plus = /^ ?(?:and|plus|und|et|y|和|零|又|と|와|과|하고|و)? ?$/u;
const beside = /^,? ?(?:and|und|et|y|[/&(-])? ?$/u;

/** "Two and a half weeks", "zweieinhalb Wochen": the half goes behind, where others have it. */
const halfBefore = new RegExp(
  `(${numberSource}) ?(?:and a half|einhalb) (${wordsOf('week')}|${wordsOf('day')})`,
  'gu',
);
const halfAfter =
  /^ ?(?:and a half|et demie?|y medi[oa]|ونصف?)(?!\p{L})|^ ?[半반](?!\p{Script=Hangul})/u;
interface Length {
  count: number;
  index: number;
  end: number;
  unit: (typeof units)[number];
  /** Half a week beside whole ones, in days. */
  more: number;
}

const daysOf = ({ count, unit, more }: Length) => unit.days(count) + more;

/** Every length in a text, in its order. */
function lengthsIn(text: string): Length[] {
  const all = units
    .flatMap((unit) =>
      [...text.matchAll(unit.pattern)].map(({ 0: said, 1: count, index }) => {
        const end = index + said.length;
        const more = halfAfter.test(text.slice(end)) ? (unit.half ?? 0) : 0;
        return { count: numberOf(count), index, end, unit, more };
      }),
    )
    .filter(({ count }) => count > 0)
    .sort((one, other) => one.index - other.index);
  // "7 days, 6 nights" are one length.
  const isSame = (one: Length, other?: Length) =>
    !!other &&
    other.unit === inDays &&
    daysOf(one) === daysOf(other) &&
    beside.test(text.slice(Math.min(one.end, other.end), Math.max(one.index, other.index)));
  return all.filter(
    (one, at) => one.unit !== inNights || ![all[at - 1], all[at + 1]].some((o) => isSame(one, o)),
  );
}

const included = new RegExp(`${wordsOf('including')}[ 、,]*(?:\\p{L}+ )?$`, 'u');
const includedAfter = new RegExp(`^ ?${wordsOf('including')}`, 'u');
const besides = new RegExp(`${wordsOf('with')} $`, 'u');

/** No word on a length stands farther before it. */
const farthestWord = 200;

/** A part of the days of a trip: "4 days, one of them in Nara", "with a day in Nara". */
const isPart = (text: string, one: Length) => {
  const before = text.slice(Math.max(0, one.index - farthestWord), one.index);
  const isDayOf = besides.test(before) || includedAfter.test(text.slice(one.end));
  return included.test(before) || (daysOf(one) === 1 && (isDayOf || afterWeekend.test(before)));
};

const interests = interestPatterns.map(([, { source }]) => source).join('|');
const spentOnWish = new RegExp(
  `^(?: ?(?:\\p{Script=Latin}{1,3}(?= )|[は去在는은])){0,3} ?(?:${interests})(?! ${wordsOf('in')})`,
  'u',
);

/** "A week in Porto and Lisbon, a day at the beach": that day belongs to no place. */
const withoutWishes = (text: string) =>
  lengthsIn(text)
    .filter((one) => daysOf(one) === 1 && spentOnWish.test(text.slice(one.end)))
    .reduceRight((left, { index, end }) => `${left.slice(0, index)} ${left.slice(end)}`, text);

/** The days of the first place are what the others leave of the whole. */
function withoutParts(text: string, lengths: Length[]): Length[] {
  const parts = lengths.filter((one) => isPart(text, one));
  const whole = lengths.find((one) => !parts.includes(one));
  if (!whole || parts.length === 0 || parts.length + 1 < lengths.length) return lengths;
  const rest = daysOf(whole) - parts.reduce((sum, one) => sum + daysOf(one), 0);
  return rest > 0 ? [{ ...whole, unit: inDays, count: rest, more: 0 }, ...parts] : lengths;
}

/** "The first week of August", as the languages without blanks say it. */
const namedWeek = /(?<!\p{L})(?:week|woche|semaine|semana)(?!\p{L})|第[\d一二三四][周週]|째 ?주/u;

/** "3일 자고" are three nights. */
const daysSlept = new RegExp(`(?<=\\d ?)(?:일|days)(?= *${sleeping})`, 'gu');

/** "A few days" is not "a day", and "يومان" is a number and its days in one word. */
const inFigures = (text: string) =>
  text
    .replace(/ليلت[يا]ن/g, ' 2 nights ')
    .replace(spans, (span) => ` ${spanWords.get(span)} days `)
    .replace(daysSlept, '박');

/** How many days a request asks for, in text without dates. */
export function readLength(said: string): number | null {
  const text = [anniversaries, nightsOfDays, aheadOrNow].reduce(
    (left, pattern) => left.replace(pattern, ' '),
    said
      .replace(seventeen, '17')
      .replace(/(?<=\p{L})einhalb(?= (?:woche|tag))/gu, ' einhalb')
      .replace(halfBefore, '$1 $2 and a half')
      .replace(/ {2,}/g, ' ')
      .replace(longWeekends, weekendMark)
      .replace(weekends, weekendMark),
  );
  const headed = [...text.matchAll(headings)].map((found) => Number(found[1] ?? found[2]));
  if (headed.includes(1) && headed.includes(2)) return Math.max(...headed);
  const counted = inFigures(text);
  const all = lengthsIn(counted).filter((one) => !isPart(counted, one));
  const [first] = units.flatMap((unit) => all.find((length) => length.unit === unit) ?? []);
  const weekend = has(said, 'longWeekend') ? 3 : has(said, 'weekend') ? 2 : null;
  if (first) {
    const [before, after] = [counted.slice(0, first.index), counted.slice(first.end)];
    if (weekend && (addedAfter.test(before) || addedBefore.test(after)))
      return weekend + daysOf(first);
    const days = all.find(({ unit }) => unit === inDays);
    const isMore = !!days && days !== first && plus.test(counted.slice(first.end, days.index));
    return isMore ? daysOf(first) + daysOf(days) : Math.max(daysOf(first), days ? daysOf(days) : 0);
  }
  if (has(said, 'dayTrip')) return 1;
  if (weekend) return weekend;
  return namedWeek.test(text) ? 7 : null;
}

/** "Je 3 Tage"; alone, the word is a French "I". */
const germanEach = new RegExp(`(?<!\\p{L})je ${numberSource} (?:tag|nacht|woche)`, 'u');

/** "3 days Rome, 2 days Florence": the days of each place, when each has its own. */
export function readStays(
  said: string,
  places: number,
  total: number | null = null,
): number[] | null {
  if (places < 2) return null;
  const text = withoutWishes(
    inFigures(said)
      .replace(longWeekends, ' 3 days ')
      .replace(weekends, ' 2 days ')
      .replace(nightsOfDays, ' '),
  );
  const named = withBare(text, lengthsIn(text), places).map((one) => ({
    days: daysOf(one),
    isNights: one.unit === inNights,
    index: one.index,
  }));
  const shared = shareOut(text, named, places, total);
  if (shared) return shared;
  if (has(text, 'each') || germanEach.test(text)) {
    const length = readLength(text);
    if (length === null) return null;
    const isNights = lengthsIn(text).every(({ unit }) => unit === inNights);
    return Array.from({ length: places }, (_, at) => daysAt(at, places, length, isNights));
  }
  const lengths = lengthsIn(text);
  const long = lengths.filter(({ unit }) => unit !== inHours);
  const all = withoutParts(text, withBare(text, long.length > 0 ? long : lengths, places));
  const parted = withOthers(text, all, places);
  const whole = totalOf(parted, places);
  const each = parted.filter((one) => one !== whole);
  if (each.length !== places) return null;
  const stays = staysOf(each);
  return whole ? upTo(daysOf(whole), stays) : stays;
}

const staysOf = (lengths: Length[]) =>
  lengths.map((one, at) => daysAt(at, lengths.length, daysOf(one), one.unit === inNights));

/** The whole is final: what the parts leave of it, or have too much, is the last one's. */
export function upTo(whole: number, stays: number[]): number[] | null {
  const last = whole - stays.slice(0, -1).reduce((sum, days) => sum + days, 0);
  return last > 0 ? stays.with(-1, last) : null;
}

/** The day after a night belongs to the next place, but for the last one. */
const daysAt = (at: number, places: number, days: number, isNights: boolean) =>
  days - Number(isNights && at < places - 1);

/** With the numbers that have no unit of their own, where each place gets one or they share out the whole. */
function withBare(text: string, lengths: Length[], places: number): Length[] {
  const more = bareLengths(text).filter(isBeside(lengths));
  if (lengths.length === 0 || more.length === 0) return lengths;
  const all = more.reduce(withCount, lengths);
  if (all.length <= places) return all;
  const some = [all, ...more.map((one) => withCount(lengths, one))];
  return (
    some.find((each) => sharesWhole(each, places)) ?? (lengths.length < places ? all : lengths)
  );
}

const isBeside =
  (lengths: Length[]) =>
  ({ index }: { index: number }) =>
    lengths.every((one) => index < one.index || index >= one.end);

const others = new RegExp(
  `${wordsOf('others')} (${numberSource})(?!\\d)|(?<!\\d)(${numberSource}) ${wordsOf('others')}`,
  'gu',
);

/** "Ten days: 6 nights in Tokyo, the other 3 in Kyoto": a part of the whole, said without its unit. */
function withOthers(text: string, lengths: Length[], places: number): Length[] {
  if (lengths.length !== places) return lengths;
  const more = [...text.matchAll(others)].map(({ 0: said, index, 1: after, 2: before }) => {
    const count = after ?? before;
    return { count: numberOf(count), index: index + said.indexOf(count), isAhead: false };
  });
  const left = more.find(isBeside(lengths));
  return left ? withCount(lengths, left) : lengths;
}

function withCount(lengths: Length[], { count, index, isAhead }: BareLength) {
  const like = isAhead
    ? lengths.find((one) => one.index > index)
    : lengths.findLast((one) => one.index < index);
  if (!like) return lengths;
  const one = { ...like, count, index, more: 0 };
  return [...lengths, one].sort((first, second) => first.index - second.index);
}

/** "A week: 4 days Vienna and 3 Prague" adds up, and nights may leave some of the days open. */
function sharesWhole(lengths: Length[], places: number): boolean {
  const whole = totalOf(lengths, places);
  if (!whole) return false;
  const parts = lengths.filter((one) => one !== whole);
  const sum = parts.reduce((days, one) => days + daysOf(one) - Number(one.unit === inNights), 0);
  const areNights = whole.unit !== inNights && parts.every(({ unit }) => unit === inNights);
  return areNights ? sum <= daysOf(whole) : sum === daysOf(whole);
}

/** "10 days: one week Crete, 3 days Athens" */
function totalOf(lengths: Length[], places: number): Length | undefined {
  if (lengths.length !== places + 1) return undefined;
  const longest = Math.max(...lengths.map(daysOf));
  return [lengths[0], lengths.at(-1)!].find((one) => daysOf(one) === longest);
}
