import { aimOf } from '../../../../src/sentences/aims/aimOf';
import { matchRequest } from '../../../../src/sentences/matchRequest';
import { isAbout } from '../../orders/questionTopics';
import { ends, isStrange, says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import { isThing, placesAsked, whatsOf, type Question } from './asked';
import { sightsAsked, toChooseFrom } from './guideAsked';
import { nearAsked } from './tips/tipsAsked';
import { isOfUnknown, soughtIn } from './tips/soughtIn';

/** So sure, a question is about something else than the traveller's own plan. */
const SURE = 0.5;

export const isAboutWeather = ({ text, is }: Question) =>
  is('weather') ||
  // "¿Cuánto tiempo?" is about hours.
  (!is('length') && /^(?:weather|climate)$/.test(String(matchRequest(text).args.about)));

/** "Is it windy there?", and not "is the cable car open when it's windy?" */
export const isAboutSky = (question: Question) =>
  isAboutWeather(question) && !(question.is('open') && placesAsked(question).length);

/** "What should we wear in the Vatican?", and not "what should we wear in May?" */
export const isAboutClothes = (question: Question) =>
  question.is('dressy') ||
  question.is('shoes') ||
  (question.is('clothes') && (!isAboutWeather(question) || sightsAsked(question).length > 0));

/** "Is Montmartre crowded?" */
export const isAboutCrowds = (question: Question) =>
  question.is('crowds') &&
  placesAsked(question).some(({ known }) => known && known.type !== 'restaurant');

/** "Are the gardens covered if it rains?" */
export const isAboutRoof = (question: Question) =>
  // "Can we go inside the palace?" doesn't ask for a roof.
  // "Is the castle original inside?"
  ((says(question.tokens, 'indoors') &&
    !says(question.tokens, 'can') &&
    !question.tokens.some(isStrange)) ||
    isAboutWeather(question)) &&
  // "Is it worth going inside?"
  !question.is('worth') &&
  !question.is('degrees') &&
  // "What could we do instead of the gardens if it rains?"
  !question.is('advice') &&
  !question.tokens.some((token) => token.case === 'instead') &&
  sightsAsked(question).length > 0;

/** "What time do we get to Florence?", "When does our train leave?", "Is the train on Monday direct?" */
export const isAboutRide = ({ tokens, is }: Question) =>
  (is('when')
    ? is('ride') || says(tokens, 'town', 'leave', 'begin', 'travel')
    : is('ride') && says(tokens, 'days')) && !tokens.some((token) => whatsOf(token).length);

/** "Is there a toilet near the steps?" */
const isSoughtNear = ({ tokens, is }: Question) => {
  // "Are we near the Trevi Fountain?"
  if (is('staying')) return false;
  const named = tokens.filter((token) => whatsOf(token).length);
  return named.length === 1 && named[0]!.case === 'near' && !says(tokens, 'hotel');
};

/** "How far do we walk on Tuesday?" */
const isAboutSteps = (question: Question) =>
  says(question.tokens, 'foot', 'walk') &&
  says(question.tokens, 'days') &&
  !placesAsked(question).length;

/** "How long to Kamakura?", and not "are two hours enough for the Louvre?" or "how long does it take to climb the hill?" */
const isAboutGoing = (question: Question) =>
  !question.is('climb') &&
  !question.is('enough') &&
  !says(question.tokens, 'length') &&
  question.tokens.some((one, at) => one.is === 'to' && question.tokens[at + 1]?.is === 'place') &&
  // In French, "combien de temps pour le Louvre ?" is about the visit.
  placesAsked(question).some(({ known }) => known?.type === 'day_trip');

/** From one place to another, and not how long one stays. */
export const isAboutWay = (question: Question) =>
  (question.is('way') &&
    !question.is('when') &&
    // "Do we get to see the sea?", and not "should we go to Versailles by train?"
    (!says(question.tokens, 'see') || question.is('ride') || question.is('settingOff')) &&
    !isSoughtNear(question) &&
    !isAboutSteps(question)) ||
  (says(question.tokens, 'foot', 'walk') &&
    // "Is it free to walk around?"
    !question.is('price') &&
    // "Is it rude to eat while walking?"
    !question.is('eating') &&
    placesAsked(question).length > 0) ||
  (question.is('length') &&
    (says(question.tokens, 'town') ||
      // "How long is the train to Sintra?"
      (question.is('ride') && placesAsked(question).length > 0) ||
      isAboutGoing(question) ||
      (!question.is('enough') &&
        question.tokens.filter((one) => whatsOf(one).length).length === 2)));

/** "Where's the hotel?", and not "is there a supermarket near the hotel?" */
export const isAboutHotel = ({ tokens, is }: Question) =>
  !is('when') &&
  !is('way') &&
  // "Are we staying in the old town?", and not "how long do we stay on the island?"
  ((is('staying') && !(is('length') && says(tokens, 'place', 'kind'))) || isHotelAsked(tokens));

const isHotelAsked = (tokens: Token[]) =>
  tokens.some(({ is, case: role }) => is === 'hotel' && !role) &&
  says(tokens, 'ask') &&
  !tokens.some((token) => isStrange(token) || whatsOf(token).length);

/** "What's for dinner?", and not "does the restaurant have a terrace?" */
export function isAboutMeals({ tokens, text }: Question): boolean {
  const { aim, certainty } = aimOf(text);
  // "What about lunch?"
  const isBare = tokens.every(({ is }) => /^(?:want|meal|days|and|\?\?)$/.test(is));
  const isClear = !tokens.some(isStrange) && (aim !== 'other' || says(tokens, 'ask') || isBare);
  return isClear || (aim === 'day' && certainty > SURE);
}

/** "I can't decide between Boboli and Pitti, what would you do?" */
export const isAboutChoice = (question: Question) =>
  ((['better', 'advice', 'undecided'] as const).some(question.is) ||
    // "The Louvre or the Orsay?", and not "is the Louvre or the Orsay open on Monday?"
    (says(question.tokens, 'or') &&
      !(['open', 'price', 'way', 'length', 'booking', 'when', 'crowds', 'climb'] as const).some(
        question.is,
      ))) &&
  // "The Louvre or the Orsay?", "is the castle or the cathedral better?"
  (question.tokens.filter(
    ({ is, case: role, isA }) => !role && (is === 'place' || (is === 'kind' && !isA)),
  ).length > 1 ||
    // "Which temple would you pick?"
    (question.is('undecided') && says(question.tokens, 'kind', 'kinds'))) &&
  toChooseFrom(question).length > 1;

/** "Where's the Pantheon?", and not "where's the toilet in the Pantheon?" */
export function isAboutSpot({ tokens, is }: Question): boolean {
  const end = tokens.findIndex((token) => ends.includes(token.is));
  return (
    is('where') &&
    !tokens.some((token) => token.case) &&
    !tokens.slice(0, end < 0 ? undefined : end).some(isThing)
  );
}

/** "Are we seeing the Louvre?" */
const isToSee = ({ tokens }: Question) =>
  // "¿Podemos dar un paseo por Triana?"
  says(tokens, 'see', 'can') &&
  tokens.every(({ is }) =>
    /^(?:see|can|ask|askFirst|we|to|it|then|there|place|the|\?\?)$/.test(is),
  );

/** "Santa Croce is in the plan, isn't it?" */
export const isAboutPlanned = (question: Question) =>
  (question.is('planned') || isToSee(question)) &&
  // "¿Cuánto cuesta entrar al Prado?"
  !(['where', 'worth', 'price', 'open', 'swim'] as const).some(question.is) &&
  placesAsked(question).length === 1 &&
  !question.tokens.some(
    (one) => isThing(one) && !isAbout(one.said, 'planned', question.words.language as Language),
  );

/** "Is there anywhere for breakfast?", and not "where is breakfast?" */
export function isSeeking(question: Question): boolean {
  const { is, tokens } = question;
  // "Is it any good?"
  const named = tokens.filter((token) => token.is !== 'meal' && token.case !== 'instead');
  // "Are there any good playgrounds?"
  const isName = named.some((one) => one.is === 'place' && !one.case);
  const isOfNamed = is('worth') && (isName || tokens[0]?.is !== 'askFirst');
  if (isOfNamed && placesAsked({ ...question, tokens: named }).length) return false;
  if (
    is('when') ||
    (is('open') && !is('advice') && !says(tokens, 'length')) ||
    !(['served', 'advice', 'hidden'] as const).some(is)
  )
    return false;
  // "Can we get into the cathedral for free?"
  const isOne = (one: Token) =>
    !one.case && (one.is === 'place' || (one.is === 'kind' && one.isThe));
  if (is('gratis') && tokens.some(isOne)) return false;
  const sought = soughtIn(question);
  // "Where do we have dinner?" is about the plan.
  const isPlanned = sought?.isMeal && !is('advice');
  // "Where can I buy leather?" names the market for that.
  const isNamed = sought?.isAny && tokens.some((one) => one.is === 'place' && !one.case);
  return !!sought && !isPlanned && !isNamed;
}

export function isSeekingNear(question: Question): boolean {
  const { is, tokens } = question;
  // "Is the park a good place for a picnic?"
  if (tokens[0]?.is === 'is' && tokens[1]?.is === 'place') return false;
  // "Is the brewery any good if one doesn't drink?", "is the fountain far from the hotel?"
  // "Is the Whisky Experience near the castle?"
  const isWay = is('way') && tokens.some((one) => one.is === 'place' && one.case === 'near');
  const isOfPlace = is('worth') || isWay || (is('way') && says(tokens, 'hotel'));
  if (isOfPlace && tokens.some((one) => one.is === 'place' && !one.case)) return false;
  // "Which restaurants are near the museum?", and not "is the restaurant near there?"
  const isWhich = tokens[0]?.is === 'ask' && says(tokens, 'tables', 'kinds');
  const isAsked = is('served') || is('advice') || is('about') || is('where') || isWhich;
  const sought = isAsked && !is('when') && nearAsked(question) ? soughtIn(question) : null;
  // "Where can I buy leather?" names the market for that.
  const isNear =
    tokens.some(({ case: role }) => role) ||
    says(tokens, 'near') ||
    // "What's there to do in Trastevere?"
    placesAsked(question).some(({ known }) => known?.type === 'area');
  return !!sought && (isNear || !sought.isAny);
}

/** "What's good in Lisbon on a rainy day?", and not "what if it rains on Wednesday?" */
export const isSeekingRoof = (question: Question): boolean =>
  question.is('rain') &&
  !says(question.tokens, 'days') &&
  !question.tokens.some(({ is, isThe }) => is === 'place' || isThe);

/** "Is there time to see the Borghese Gallery?", which isn't in the plan. */
export const isAboutNew = (question: Question): boolean => {
  const [one, ...more] = placesAsked(question);
  const { tokens, is } = question;
  return (
    !!one &&
    !more.length &&
    one.at === undefined &&
    !is('length') &&
    (is('served') || is('advice') || says(tokens, 'see', 'can')) &&
    !isOfUnknown(question)
  );
};

/** "Is there somewhere to leave our luggage on the last day?" isn't answered by what they do then. */
export const isAboutPlan = (question: Question): boolean => {
  const { aim, certainty } = aimOf(question.text);
  // "Do the cats of Wat Pho bite?" isn't answered by when one is there.
  const isUnknown = question.is('hotel') || (question.is('served') && isOfUnknown(question));
  return placesAsked(question).length
    ? aim === 'day' && !question.tokens.some(isThing)
    : !isUnknown && (aim === 'day' || certainty < SURE);
};
