import type { RejectionHelp } from '../../src/records/draft';
import { findPlaces } from '../planner/reading/findPlaces';
import { readDates } from '../planner/reading/readDates';
import { readLength } from '../planner/reading/readLength';
import { readPlaces } from '../planner/reading/readPlaces';
import { readRequest } from '../planner/reading/readRequest';
import type { Wish, WishedPlace } from '../planner/reading/wish.types';
import { has, numberOf, numberSource, wordsOf } from '../planner/words/lexicon';
import { anyOf, inSimplifiedChinese, plainText } from '../planner/words/plainText';
import type { TripWords } from '../planner/words/tripWords';
import type { Work } from './apply/work';
import lists from './newTrip.json';
import { cityOfDay } from './plan';
import type { Read } from './read/read';
import { ownWords } from './read/said';
import { isWhat, says } from './read/tokens/token';

const patternOf = (list: keyof typeof lists) =>
  new RegExp(anyOf(Object.values(lists[list]).flat()), 'u');
const [shorter, longer, rather] = [patternOf('shorter'), patternOf('longer'), patternOf('rather')];
const span = `(?:${wordsOf('day')}|${wordsOf('week')})`;
/** "Make it five", but not "make it two days shorter" */
const whole = new RegExp(
  `${anyOf(lists.whole)} ?(${numberSource})(?!\\d)(?! ?${span} ?(?:${shorter.source}|${longer.source}))`,
  'u',
);
const spanAfter = `${span} ?(?:${lists.wholeAfter.join('|')})`;
/** "To four days", "4日間に" */
const toDays = new RegExp(`${whole.source} ?${span}|${numberSource} ?${spanAfter}`, 'u');
/** "10 days instead of 5", "5日ではなく10日" */
const inPlaceOf = new RegExp(`${anyOf(lists.inPlaceOf)} ?${numberSource}|${spanAfter}`, 'u');

const isOfLength = (plain: string) =>
  (shorter.test(plain) || longer.test(plain)) && toDays.test(plain);

const clauses = new RegExp(`(?=[,;،、，；]| ${wordsOf('plus')} )`, 'iu');

/** What is said of the length of the trip, apart from the other wishes of its sentence. */
export function withLengthApart(text: string): string[] {
  const parts = text.split(clauses);
  const [own, others] = [true, false].map((is) =>
    parts.filter((part) => isOfLength(plainText(part)) === is).join(''),
  );
  return own && others ? [others, own] : [text];
}

function nameOf(place: WishedPlace, words: TripWords): string {
  if (place.type === 'country') return words.country(place.code) ?? place.code;
  if (place.type === 'city') return words.place(place.city.city);
  return words.place(place.type === 'town' ? place.town.name : place.name);
}

const oldTowns = ({ plan, words }: Work): string[] => [
  ...new Set(
    plan.days.flatMap(({ record }) => record.trip_region?.split(', ')[0] ?? []).map(words.place),
  ),
];

/** The towns of the new trip: those of the old one, with what is wished for beside them or in their place. */
function townsOf(wish: string, work: Work): string[] {
  const { plan, words } = work;
  const plain = plainText(wish);
  const { places, unwanted, unknown } = readPlaces(wish, plain, undefined);
  const here = plan.days.map((day) => cityOfDay(day)?.country_code);
  const isNew = (place: WishedPlace) =>
    place.type === 'city'
      ? !unwanted.includes(place.city.id)
      : place.type !== 'country' || !here.includes(place.code);
  const named = places.filter(isNew).map((place) => nameOf(place, words));
  const old = oldTowns(work);
  const gone = plan.days.flatMap((day) => {
    const city = cityOfDay(day);
    return city && unwanted.includes(city.id) ? words.place(city.city) : [];
  });
  const kept = old.filter((town) => !gone.includes(town));
  const added = named.filter((town) => !old.includes(town));
  const isOther = kept.length === old.length && rather.test(plain) && added.length > 0;
  // "Start in Florence and finish in Rome"
  const isTurned = kept.every((town) => named.includes(town));
  const towns = isOther || isTurned ? named : [...kept, ...added];
  return towns.length ? towns : unknown.length ? unknown : old;
}

/** "No Florence on Monday" is about that day, and no trip without Florence. */
function isOfDay(wish: string, today: string): boolean {
  const plain = plainText(wish);
  const { unwanted } = readPlaces(wish, plain, undefined);
  return unwanted.length > 0 && readDates(plain, today).fromDate !== null;
}

/** A longer message speaks of towns for another reason. */
const MOST_WORDS = 8;

/** What a plan can't become: "shorten it to four days", "rather Dresden", "we're not going to Florence any more". */
export function wantsNewTrip(
  text: string,
  { orders, question, words }: Read,
  work: Work,
): 'length' | 'towns' | null {
  const own = ownWords({ words });
  if (/[?？؟]/.test(text) || own.length > MOST_WORDS || own.some(isWhat)) return null;
  const plain = plainText(text);
  // "Leave earlier on the 4th" moves something.
  if (isOfLength(plain) && !says(own, 'earlier', 'later')) return 'length';
  const { places, unwanted } = readPlaces(text, plain, undefined);
  const here = work.plan.days.map((day) => cityOfDay(day)?.id);
  const isLeft =
    unwanted.some((id) => here.includes(id)) && here.some((id) => !unwanted.includes(id!));
  if (isLeft && !says(own, 'days')) return 'towns';
  const isWish = rather.test(plain) || (question?.ask === 'word' && longer.test(plain));
  const old = oldTowns(work);
  const isOther = (place: WishedPlace) =>
    /city|town/.test(place.type) && !old.includes(nameOf(place, work.words));
  return !orders.length && isWish && places.some(isOther) ? 'towns' : null;
}

/** How long the new trip is: "cut it to four days", "two days shorter", "ten days instead of five". */
function daysOf(wish: string, towns: string[], work: Work): number {
  const plain = plainText(wish);
  const now = work.plan.days.length;
  const named = readLength(plain);
  const to = toDays.exec(plain) ?? whole.exec(plain);
  const goal = to && readLength(plain.slice(to.index));
  if (goal) return goal;
  // "Three days is too short, make it five"
  if (to?.[1] && (!named || named === now)) return numberOf(to[1]);
  const isNight = has(plain, 'night') && !has(plain, 'day');
  // "One more night" is a day more, though a trip of one night has two.
  const more = named ? named - Number(isNight) : Number(isNight || has(plain, 'day'));
  const isWhole = inPlaceOf.test(plain);
  if (!isWhole && shorter.test(plain)) return Math.max(1, now - more);
  const old = oldTowns(work);
  const isBeside = towns.length > old.length && old.every((town) => towns.includes(town));
  if (isBeside || (!isWhole && longer.test(plain))) return now + more;
  // "Three days in Florence" is a part of a trip to Rome and Florence, and "a day" of any.
  const isPart =
    old.length > 1 &&
    readPlaces(wish, plain, undefined).places.some((place) =>
      old.includes(nameOf(place, work.words)),
    );
  return !named || named === 1 || (isPart && !isWhole) ? now : named;
}

const sentenceEnd = /(?<=\p{L}{2}[.!?…])\s+|(?<=[。！？؟])|\n+/u;
const nextPart = new RegExp(`(?=[,;،、，；])|(?= ${wordsOf('with')} )`, 'iu');

/** Whether it says where a trip goes, or when, or for how long. */
function isOfTowns(text: string, today: string): boolean {
  const read = readRequest({ query: text, focusTags: [], today });
  if ('refused' in read) return read.days !== null;
  const { placeReason, daysNamed, weekend, fromDate } = read.wish;
  return !placeReason || daysNamed || weekend || fromDate !== null;
}

const facts = [
  ['asked_gentle', ({ taste }: Wish) => taste.gentle],
  ['asked_rental_car', ({ byCar }: Wish) => byCar === 'there'],
  ['asked_car', ({ byCar }: Wish) => byCar === 'from_home'],
  ['asked_train', ({ byTrain }: Wish) => !!byTrain],
] as const;

/**
 * The request of a trip that this one can't become, if another one is wished for. `said` is what was refused,
 * and `others` are the wishes beside it. What the traveller has asked for the old trip stays in their words,
 * as far as these go on from its towns and dates.
 */
export function newTrip(
  said: string,
  others: string[],
  work: Work,
): Extract<RejectionHelp, { kind: 'new_trip' }> | undefined {
  const { asked, plan, words, today } = work;
  const wish = inSimplifiedChinese(said);
  if (isOfDay(wish, today)) return undefined;
  const towns = townsOf(wish, work);
  const wished = (text: string) => {
    const read = readRequest({ focusTags: [], today, query: text });
    return 'wish' in read ? read.wish : null;
  };
  // "Four days in Porto and three in Lisbon"
  const parted = wished(said);
  const isParted = parted?.stays?.length === towns.length;
  const days = isParted ? parted.days : daysOf(wish, towns, work);
  const left = new Set(plan.days.map(cityOfDay));
  const isGone = (text: string) =>
    [...left].some(
      (city) =>
        city && !towns.includes(words.place(city.city)) && findPlaces(text, city).found.length > 0,
    );
  const isSaidAnew = (text: string) => isOfTowns(text, today);
  let first = isParted ? said : words.say('days', { count: days, place: words.list(towns) });
  const lines: string[] = [];
  for (const sentence of asked?.query.split(sentenceEnd) ?? []) {
    const parts = sentence.split(nextPart);
    const at = parts.findIndex(isSaidAnew);
    // What stands before the town leads to it: "We'd like to spend".
    const rest = parts.slice(at + 1).filter((part) => !isSaidAnew(part) && !isGone(part));
    if (at < 0) lines.push(rest.join(''));
    else first += rest.join('');
  }
  const query = [first, ...lines, ...others].filter(Boolean).join('\n');
  const [before, now] = [asked && wished(asked.query), wished(query)];
  const lost = facts.flatMap(([key, is]) =>
    before && is(before) && !(now && is(now)) ? words.say(key, {}) : [],
  );
  return { kind: 'new_trip', query: [query, ...lost].join('\n'), days };
}
