import { cityOf } from '../../../planner/guide/places';
import type { Sight } from '../../../planner/guide/places.types';
import { readAges } from '../../../planner/reading/readAges';
import { plainText } from '../../../planner/words/plainText';
import type { Order } from '../../orders/order';
import { says } from '../../orders/token';
import { visitsOf } from '../../plan';
import { ofNamed, placesAsked, type Question } from './asked';
import { sightsAsked } from './guideAsked';
import { walkUpAsked } from './sightsAsked';
import type { Offer, Reply } from './offer';
import { sentencesOf } from './toldInGuide';
import { isForKids, isToPlay } from '../../orders/apply/suits';
import { newOnes, tipsAsked } from './tips/tipsAsked';

/** In minutes: as long as children look at things. */
const LONG = 150;
const HOUR = 60;
/** So many sights of a town are why people go there. */
const GREAT = 6;
/** So many are tried in its place. */
const MOST = 4;

const others = [
  'price',
  'gratis',
  'booking',
  'tickets',
  'climb',
  'when',
  'open',
  'length',
  'way',
] as const;

/** "Is Versailles doable with kids of 5 and 8?", and not "do they get in for free?" */
/** In "is that something for children?", these are no kind of sights. */
const withoutFamily = (question: Question): Question => ({
  ...question,
  tokens: question.tokens.filter(({ value }) => value !== 'family'),
});

export const isAboutKids = (question: Question): boolean =>
  (question.is('children') || readAges(plainText(question.text)).length > 0) &&
  // "Will the kids cope with the Louvre?" asks for no stairs.
  !others.some((one) => question.is(one) && !(one === 'climb' && question.is('manages'))) &&
  !question.tokens.some((token) => token.case === 'near') &&
  sightsAsked(ofNamed(withoutFamily(question))).length === 1;

const tablesAsked = (question: Question) =>
  placesAsked({ ...question, tokens: question.tokens.filter(({ is }) => is === 'place') }).filter(
    ({ known }) => known?.type === 'restaurant',
  );

/** "Does Andrew Edmunds do kids' portions?" */
export const isAboutKidsTable = (question: Question): boolean =>
  question.is('children') && tablesAsked(question).length > 0;

export const kidsTable = (question: Question): string =>
  question.words.say('food_open', {
    places: question.words.list(tablesAsked(question).map(({ name }) => name)),
  });

/** "Will the kids be bored on Wednesday?" */
export const isAboutKidsDay = (question: Question): boolean =>
  question.is('children') &&
  question.is('bored') &&
  says(question.tokens, 'days') &&
  !placesAsked(question).length;

/** What they'd like that day as well. */
export const kidsDay = (question: Question): Reply | null =>
  tipsAsked({ ...question, is: (topic) => topic === 'advice' || question.is(topic) });

/** Nobody leaves out the Louvre, but an hour of it will do. */
function offerShorter(question: Question, sight: Sight): Offer | null {
  const { words } = question;
  const [own] = placesAsked(question);
  const rank = cityOf(sight.id)?.sights.findIndex(({ id }) => id === sight.id) ?? -1;
  if (own?.at === undefined || rank < 0 || rank >= GREAT || sight.minutes <= HOUR) return null;
  const what = [{ place: { key: `d:${sight.id}`, name: sight.name } }];
  const order: Order = { do: 'stay', what, days: [own.at], minutes: HOUR };
  return question.tried(order) ? { reply: words.say('offer_shorter', {}), order } : null;
}

/** What they'd like better, in its place. */
function offerInstead(question: Question, sight: Sight): Offer | null {
  const { words } = question;
  const [own] = placesAsked(question);
  if (own?.at === undefined) return null;
  const instead = [{ place: { key: `d:${sight.id}`, name: sight.name } }];
  const places = newOnes(
    question,
    { suits: (one) => 'kind' in one && isForKids(one), isBetter: isToPlay },
    own,
  );
  for (const { id, name } of places.slice(0, MOST)) {
    const key = `d:${id}`;
    const order: Order = { do: 'put', what: [{ place: { key, name } }], days: [own.at], instead };
    const after = question.tried(order);
    if (after && visitsOf(after.days[own.at]!).some(({ stop_key }) => stop_key === key)) {
      const told = { places: sight.name, place: name, day: own.at + 1 };
      return { reply: words.say('offer_instead', told), order };
    }
  }
  return null;
}

const ofChildren = /\b(?:(?:child|children|kids)(?!['’])|under \d+|aged \d+)\b/i;

export function kidsAsked(asked: Question): Reply | null {
  const question = withoutFamily(asked);
  const { words } = question;
  // "He hates museums" is about no other.
  const [sight] = sightsAsked(ofNamed(question));
  if (!sight) return null;
  const { name: place, minutes, tags, kind } = sight;
  // "Can a six-year-old do the hill?": it's as high for them.
  if (/^(?:mountain|waterfall)$/.test(kind)) return walkUpAsked(question);
  // What there is for them, or from which age, the guide only tells in English.
  const isEnglish = words.language === 'en';
  const told = isEnglish ? sentencesOf(sight).find((one) => ofChildren.test(one)) : undefined;
  if (tags.includes('family_friendly') || isToPlay(sight))
    return [
      words.say('kids_enjoy', { place }),
      ...(isEnglish ? [told ?? sight.summary] : []),
      ...(minutes > LONG ? [words.say('kids_long', { time: words.duration(minutes) })] : []),
    ].join('\n');
  const bored = told ?? words.say('kids_bored', { place });
  const offer = offerShorter(question, sight) ?? offerInstead(question, sight);
  return offer ? { ...offer, reply: `${bored}\n${offer.reply}` } : bored;
}
