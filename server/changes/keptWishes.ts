import type { CityRecord } from '../planner/guide/places.types';
import { findPlaces } from '../planner/reading/findPlaces';
import { meansSaid } from '../planner/reading/meansIn';
import { readRequest } from '../planner/reading/readRequest';
import { wordsOf } from '../planner/words/lexicon';
import type { TripWords } from '../planner/words/tripWords';

const sentenceEnd = /(?<=(?:\p{L}{2}|\d{4})[.!?…])\s+|(?<=[。！？؟])|\n+/u;
const nextPart = new RegExp(`(?=[,;،、，；])|(?= ${wordsOf('with')} )`, 'iu');

const readAs = (query: string, today: string) => readRequest({ query, focusTags: [], today });

/** The trip that a text asks for, if it does. */
export function requestIn(text: string, today: string) {
  const read = readAs(text, today);
  return 'wish' in read ? read.wish : null;
}

/** How somebody wants to go: "By train". */
export const meansOf = (query: string, words: TripWords, today: string): string[] =>
  meansSaid(requestIn(query, today) ?? {}, words);

/** Whether it says where a trip goes, or when, or for how long. */
function isOfTrip(text: string, today: string): boolean {
  const read = readAs(text, today);
  if ('refused' in read) return read.days !== null;
  const { placeReason, daysNamed, fromDate } = read.wish;
  return !placeReason || daysNamed || fromDate !== null;
}

/**
 * What a request asks for beside its towns and dates: the `rest` of the sentence that names them, and the `others`.
 * What only the cities have that are `left` goes with them.
 */
export function keptWishes(query: string, left: CityRecord[], today: string) {
  const isKept = (part: string) =>
    !isOfTrip(part, today) && !left.some((city) => findPlaces(part, city).found.length > 0);
  const sentences = query.split(sentenceEnd).map((sentence) => {
    const parts = sentence.split(nextPart);
    return { isOther: isKept(parts[0]), text: parts.filter(isKept).join('') };
  });
  const [others, rest] = [true, false].map((isOther) =>
    sentences.filter((one) => one.text && one.isOther === isOther).map(({ text }) => text),
  );
  return { rest: rest.join(''), others };
}
