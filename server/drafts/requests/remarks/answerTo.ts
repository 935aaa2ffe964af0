import { aimOf } from '../../../../src/sentences/aims/aimOf';
import { matchRequest } from '../../../../src/sentences/matchRequest';
import { allCities } from '../../../planner/guide/places';
import { guidePlaces } from '../../../planner/reading/findPlaces';
import { answerQuestion, isAboutTravel } from '../../../talk/answerQuestion';
import { ends, says, isStrange } from '../../orders/token';
import { cityOfDay } from '../../plan';
import { isThing, placesAsked, valueOf, whatsOf, type Question } from './asked';
import {
  bookingAsked,
  openAsked,
  priceAsked,
  sightsAsked,
  weatherAsked,
  whereAsked,
  worthAsked,
} from './guideAsked';
import { foodAsked, isAboutFood, kitchenAsked } from './eatingAsked';
import { freeAsked, gapAsked, hoursAsked, otherDateAsked } from './hoursAsked';
import { climbAsked, clothesAsked, crowdsAsked, indoorsAsked } from './sightsAsked';
import { describe, isAboutTown, quoteOf } from './toldInGuide';
import { hotelAsked, rideAsked, walkAsked, wayAsked } from './waysAsked';

/** So sure, a question is about something else than the traveller's own plan. */
const SURE = 0.5;

/** Of a town or a country: what money one pays with, and whether the water is good. */
function fromGuide(question: Question): string | null {
  const { text, plan, words, today } = question;
  const [at = 0] = valueOf<number[]>(question.tokens, 'days') ?? [];
  // "Can we take photos in the Louvre?" doesn't ask when it opens.
  if (placesAsked(question).length) return null;
  const now = Date.parse(`${today}T12:00:00Z`);
  const answer = answerQuestion(text, { words, now, city: cityOfDay(plan.days[at]!) });
  const own = isAboutTown(question) ? plan.days.map((day) => cityOfDay(day)?.summary) : [];
  const isBeside = isSummary(answer) && !own.includes(answer);
  // "Is there help with the cases on the train?" doesn't ask what the app can do.
  const isOther = answer === words.say('answer_abilities', {}) && question.tokens.some(isThing);
  return isBeside || isOther || answer === words.say('answer_unknown', {}) ? null : answer;
}

const isSummary = (text: string): boolean =>
  allCities().some(
    (city) =>
      city.summary === text || guidePlaces(city).some(({ place }) => place.summary === text),
  );

const isAboutWeather = ({ text, is }: Question) =>
  is('weather') || /^(?:weather|climate)$/.test(String(matchRequest(text).args.about));

/** "Are the gardens covered if it rains?" */
const isAboutRoof = (question: Question) =>
  (says(question.tokens, 'indoors') || isAboutWeather(question)) &&
  sightsAsked(question).length > 0;

/** "What time do we get to Florence?", "When does our train leave?", "Is the train on Monday direct?" */
const isAboutRide = ({ tokens, is }: Question) =>
  (is('when')
    ? is('ride') || says(tokens, 'town', 'leave', 'begin', 'travel')
    : is('ride') && says(tokens, 'days')) && !tokens.some((token) => whatsOf(token).length);

/** "Is it up a hill?", and not "how long does the climb take?" */
const isAboutClimb = (question: Question) =>
  question.is('climb') &&
  !question.is('length') &&
  !question.is('when') &&
  // "How far is it from the Pantheon, with a stroller?"
  !(question.is('way') && (says(question.tokens, 'hotel') || placesAsked(question).length > 1)) &&
  (sightsAsked(question).length > 0 || says(question.tokens, 'days'));

/** "Is there a toilet near the steps?" */
const isSoughtNear = ({ tokens }: Question) => {
  const named = tokens.filter((token) => whatsOf(token).length);
  return named.length === 1 && named[0]!.case === 'near' && !says(tokens, 'hotel');
};

/** From one place to another, and not how long one stays. */
const isAboutWay = (question: Question) =>
  (question.is('way') && !question.is('when') && !isSoughtNear(question)) ||
  (says(question.tokens, 'foot', 'walk') && placesAsked(question).length > 0) ||
  (question.is('length') &&
    (says(question.tokens, 'town') ||
      question.tokens.filter((one) => whatsOf(one).length).length === 2));

/** "Where's the hotel?", and not "is there a supermarket near the hotel?" */
const isAboutHotel = ({ tokens, is }: Question) =>
  !is('when') &&
  !is('way') &&
  tokens.some(({ is, case: role }) => is === 'hotel' && !role) &&
  says(tokens, 'ask') &&
  !tokens.some((token) => isStrange(token) || whatsOf(token).length);

const isAboutHours = ({ tokens, is }: Question) =>
  is('length') ||
  says(tokens, 'length') ||
  is('end') ||
  is('when') ||
  is('next') ||
  tokens.some((token) => /^(?:after|before)$/.test(token.case ?? '') && whatsOf(token).length);

/** "What's for dinner?", and not "does the restaurant have a terrace?" */
function isAboutMeals({ tokens, text }: Question): boolean {
  const { aim, certainty } = aimOf(text);
  const isClear = !tokens.some(isStrange) && (aim !== 'other' || says(tokens, 'ask'));
  return isClear || (aim === 'day' && certainty > SURE);
}

/** "Where's the Pantheon?", and not "where's the toilet in the Pantheon?" */
function isAboutSpot({ tokens, is }: Question): boolean {
  const end = tokens.findIndex((token) => ends.includes(token.is));
  return (
    is('where') &&
    !tokens.some((token) => token.case) &&
    !tokens.slice(0, end < 0 ? undefined : end).some(isThing)
  );
}

/** "Is Saturday evening free?" */
const isAboutFree = ({ tokens }: Question) =>
  says(tokens, 'free') &&
  says(tokens, 'days') &&
  !tokens.some((token) => isThing(token) || whatsOf(token).length);

/** "Santa Croce is in the plan, isn't it?" */
const isAboutPlanned = (question: Question) =>
  question.is('planned') &&
  !question.is('where') &&
  placesAsked(question).length === 1 &&
  !question.tokens.some(isThing);

/** When it is planned, or that it isn't. */
function plannedAsked(question: Question): string | null {
  const [{ name, at } = { name: '' }] = placesAsked(question);
  return at === undefined
    ? question.words.say('not_in_plan', { place: name })
    : hoursAsked(question);
}

/** What a day has, and how to make less of it. */
function doubtAsked(question: Question): string | null {
  const [at, ...more] = valueOf<number[]>(question.tokens, 'days') ?? [];
  const { words } = question;
  // "Is tram 28 always packed?" is about no day.
  if (at === undefined && question.is('crowds')) return null;
  if (at === undefined || more.length) return words.say('worried', {});
  return [hoursAsked(question) ?? [], words.say('calmer_offer', { day: at + 1 })].flat().join('\n');
}

type Answer = (question: Question) => string | null;

/** What a question can be about, and who knows that. The first one that fits answers it, or nobody does. */
const answers: [isAbout: (question: Question) => boolean, answer: Answer][] = [
  [({ is }) => is('gap') && !is('open'), gapAsked],
  // Neither the plan nor the guide knows why, what one would like better, or when the sun sets.
  [({ is, tokens }) => is('why') || is('better') || says(tokens, 'sun'), () => null],
  [
    ({ is, tokens }) => is('reserve') && says(tokens, 'can') && says(tokens, 'tables', 'meal'),
    ({ words }) => words.say('no_table_booked', {}),
  ],
  [({ is }) => is('booking') || is('tickets'), bookingAsked],
  [({ is }) => is('clothes') && !is('weather'), clothesAsked],
  [isAboutFood, foodAsked],
  [({ is, tokens }) => is('kitchen') && says(tokens, 'place', 'meal', 'tables'), kitchenAsked],
  [isAboutRoof, indoorsAsked],
  [isAboutWeather, weatherAsked],
  [(question) => question.is('crowds') && sightsAsked(question).length > 0, crowdsAsked],
  [
    (question) => (question.is('spare') && !placesAsked(question).length) || isAboutFree(question),
    (question) =>
      (says(question.tokens, 'part') ? null : freeAsked(question)) ?? hoursAsked(question),
  ],
  [isAboutPlanned, plannedAsked],
  // "Is the Vatican open to wheelchairs?"
  [(question) => isAboutClimb(question) && !says(question.tokens, 'days'), climbAsked],
  // When they are on holiday, the guide doesn't know.
  [({ is }) => is('open'), (question) => (question.is('holidays') ? null : openAsked(question))],
  [isAboutHotel, hotelAsked],
  [isAboutRide, (question) => rideAsked(question) ?? hoursAsked(question)],
  [isAboutClimb, climbAsked],
  [isAboutWay, wayAsked],
  [({ tokens }) => says(tokens, 'foot', 'walk'), walkAsked],
  // What a dinner costs, nobody knows.
  [
    ({ tokens, is }) => is('price') && says(tokens, 'meal', 'tables') && !says(tokens, 'free'),
    () => null,
  ],
  [
    ({ tokens, is }) => is('price') && !says(tokens, 'put', 'days'),
    // "What's a taxi to the Louvre?" is another question than what the Louvre is.
    (question) => (isAboutTravel(question.text) ? null : priceAsked(question)),
  ],
  [({ is }) => is('worth'), worthAsked],
  [isAboutSpot, (question) => whereAsked(question) ?? hoursAsked(question)],
  [isAboutHours, hoursAsked],
  [({ tokens, is }) => says(tokens, 'busy') || is('doubt') || is('tiring'), doubtAsked],
  [
    ({ tokens }) => says(tokens, 'meal', 'tables'),
    (question) => (isAboutMeals(question) ? hoursAsked(question) : null),
  ],
];

/** What the plan or the guide knows of exactly what is asked; null where nobody does. */
export function answerTo(question: Question): string | null {
  const own = answers.find(([isAbout]) => isAbout(question));
  if (own) return own[1](question) ?? quoteOf(question);
  const { aim, certainty } = aimOf(question.text);
  const isNamed = placesAsked(question).length > 0;
  // "Do the cats of Wat Pho bite?" isn't answered by when one is there.
  const isAboutPlan = isNamed
    ? aim === 'day' && !question.tokens.some(isThing)
    : aim === 'day' || certainty < SURE;
  const known = isAboutPlan ? (hoursAsked(question) ?? otherDateAsked(question)) : null;
  return known ?? quoteOf(question) ?? describe(question) ?? fromGuide(question);
}
