import { has, interestPatterns, spacedWordsOf, wordsOf } from '../words/lexicon';
import { withBareLengths } from './bareLengths';
import { inUsualForm, lengthsIn, type Length } from './lengthsIn';
import type { Mention } from './ordinaryNames';

/** What stands before a length; no word on it stands farther away. */
const before = (text: string, { index }: Length) => text.slice(Math.max(0, index - 40), index);

const interests = interestPatterns.map(([, { source }]) => source).join('|');
const spentOnWish = new RegExp(
  `^(?: ?(?:\\p{Script=Latin}{1,3}(?= )|[は去在는은])){0,3} ?(?:${interests})(?! ${wordsOf('in')})`,
  'u',
);
/** "A week in Porto and Lisbon, a day at the beach": that day belongs to no place. */
const hasPlace = (text: string) => (one: Length) =>
  one.days > 1 || !spentOnWish.test(text.slice(one.end));

const eachAfter = new RegExp(`^ ?${wordsOf('each')}`, 'u');
/** "Je 3 Tage", but the word is a French "I" too. */
const eachBefore = new RegExp(`(?:${wordsOf('each')}(?: \\p{L}+)?|(?<!\\p{L})je) ?$`, 'u');
const isForEach = (text: string) => (one: Length) =>
  eachAfter.test(text.slice(one.end)) || eachBefore.test(before(text, one));

const including = new RegExp(
  `(?:${wordsOf('including')}[ 、,]*(?:\\p{L}+ )?|${spacedWordsOf('with')} )$`,
  'u',
);
/** "Kyoto with a day in Nara, 4 days", "京都4日間、うち1日は奈良" */
const isInside = (text: string) => (one: Length) => including.test(before(text, one));

/** "The rest in Lisbon", "the rest of the week" */
const theRest = new RegExp(
  `${wordsOf('theRest')}(?<ofWeek>(?: \\p{L}+){0,2} ?${wordsOf('week')})?`,
  'u',
);

/** How many places are named behind "the rest", before another number. */
export function placesOfRest(plain: string, named: Mention[]): number {
  const rest = theRest.exec(plain);
  const after = named.filter(
    ({ index }) => rest && index > rest.index && !/\d/.test(plain.slice(rest.index, index)),
  );
  return new Set(after.map(({ place }) => place)).size;
}

/** The days of a place that gets the rest, where nobody says how much that is. */
const usualRest = 3;

const half = new RegExp(wordsOf('half'), 'gu');
const isHalved = (text: string) => has(text, 'evenly') || [...text.matchAll(half)].length === 2;

type Part = Pick<Length, 'days' | 'isNights' | 'index'>;
const openAt = (index: number, days = 0): Part => ({ days, isNights: false, index });

const longestOf = (lengths: Part[]) =>
  lengths.reduce((one, other) => (other.days > one.days ? other : one));

interface Known {
  /** The days of the whole trip, where its dates tell them. */
  whole?: number | null;
  /** Which of two places gets what the other leaves. */
  open?: number | null;
  /** How many places the rest is for, where there is one. */
  ofRest?: number;
}

/** "3 days Rome, 2 days Florence": the days of each place, where the request tells them. */
export function stayLengths(
  said: string,
  places: number,
  { whole = null, open = null, ofRest = 1 }: Known = {},
): number[] | null {
  if (places < 2) return null;
  const text = inUsualForm(said);
  const named = lengthsIn(text).filter(hasPlace(text));
  if (isHalved(text)) return evenly(whole ?? longestOf([openAt(0), ...named]).days, places);

  const all = withBareLengths(text, named, places);
  const each = all.find(isForEach(text));
  if (each) return sharedOut(times(places, each), places, whole);

  const rest = theRest.exec(text);
  const total = whole ?? (rest?.groups?.ofWeek ? 7 : null);
  const opened = open === null ? [] : [openAt(open === 0 ? -1 : text.length)];
  const left = rest ? times(ofRest, openAt(rest.index, usualRest)) : opened;
  for (const lengths of [all, named]) {
    const hasInner = lengths.length === places && lengths.some(isInside(text));
    const stays = sharedOut(lengths, places, total, hasInner && !left.length ? [openAt(-1)] : left);
    if (stays) return stays;
  }
  return null;
}

const times = (count: number, part: Part): Part[] =>
  Array.from({ length: count }, () => ({ ...part }));

const evenly = (days: number, places: number): number[] | null =>
  days < places ? null : Array.from({ length: places }, (_, at) => Math.ceil((days - at) / places));

/** The day after a night belongs to the next place. */
const untilNext = ({ days, isNights }: Part) => days - Number(isNights);

/** The days of each place. Those that are `left` open, or else the last one, get what the others leave of the whole. */
function sharedOut(
  lengths: Part[],
  places: number,
  total: number | null,
  left: Part[] = [],
): number[] | null {
  const all = [...lengths, ...left].sort((one, other) => one.index - other.index);
  // "10 days: one week Crete, 3 days Athens"
  const whole = all.length > places ? longestOf(all) : null;
  const parts = all.filter((one) => one !== whole);
  if (parts.length !== places) return null;
  const last = left.length ? left : parts.slice(-1);
  const others = parts.filter((one) => !last.includes(one)).map(untilNext);
  const days = total ?? whole?.days;
  const shared = days
    ? evenly(days - others.reduce((sum, each) => sum + each, 0), last.length)
    : last.map((one) => one.days);
  const stays = parts.map((one) => shared?.[last.indexOf(one)] ?? untilNext(one));
  return shared && stays.every((each) => each > 0) ? stays : null;
}
