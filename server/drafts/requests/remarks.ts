import { aimOf } from '../../../src/sentences/aims/aimOf';
import { matchRequest } from '../../../src/sentences/matchRequest';
import { allCities } from '../../planner/guide/places';
import { guidePlaces } from '../../planner/reading/findPlaces';
import { answerQuestion, isAboutTravel } from '../../talk/answerQuestion';
import { says, isStrange } from '../orders/token';
import { aboutDay } from './questions';
import { wordsAsked } from './wordsAsked';
import type { Read } from '../orders/order';
import { planSeen } from '../orders/planSeen';
import { isAbout, type Topic } from '../orders/questionTopics';
import type { Language } from '../orders/wordsOf';
import { cityOfDay } from '../plan';
import { placesAsked, valueOf, whatsOf, type Asked, type Question } from './asked';
import { withLast } from './askedOfLast';
import {
  bookingAsked,
  openAsked,
  placeElsewhere,
  priceAsked,
  weatherAsked,
  whereAsked,
  worthAsked,
} from './guideAsked';
import { freeAsked, hoursAsked, otherDateAsked } from './hoursAsked';
import { hotelAsked, walkAsked, wayAsked } from './waysAsked';

/** So sure, a question is about something else than the traveller's own plan. */
const SURE = 0.5;

/** "What's the Louvre like?" The guide describes its places in English. */
function describe(question: Question): string | null {
  // "What should I wear in the churches?" is about none of them.
  const tokens = question.tokens.filter(({ is }) => is === 'place');
  const [known] = placesAsked({ ...question, tokens }).map((place) => place.known?.place);
  return question.is('about') && known && 'summary' in known ? known.summary : null;
}

/** Of a town or a country: what money one pays with, and whether the water is good. */
function fromGuide(question: Question): string | null {
  const { text, plan, words, today, is } = question;
  const [at = 0] = valueOf<number[]>(question.tokens, 'days') ?? [];
  // "Can we take photos in the Louvre?" doesn't ask when it opens.
  if (placesAsked(question).length) return null;
  const now = Date.parse(`${today}T12:00:00Z`);
  const answer = answerQuestion(text, { words, now, city: cityOfDay(plan.days[at]!) });
  const own = is('about') ? plan.days.map((day) => cityOfDay(day)?.summary) : [];
  const isBeside = isSummary(answer) && !own.includes(answer);
  return isBeside || answer === words.say('answer_unknown', {}) ? null : answer;
}

const isSummary = (text: string): boolean =>
  allCities().some(
    (city) =>
      city.summary === text || guidePlaces(city).some(({ place }) => place.summary === text),
  );

const isAboutWeather = ({ text, is }: Question) =>
  is('weather') || /^(?:weather|climate)$/.test(String(matchRequest(text).args.about));

/** From one place to another, and not how long one stays. */
const isAboutWay = (question: Question) =>
  (question.is('way') && !question.is('when')) ||
  (says(question.tokens, 'foot', 'walk') && placesAsked(question).length > 0) ||
  (question.is('length') &&
    (says(question.tokens, 'town') ||
      question.tokens.filter((one) => whatsOf(one).length).length === 2));

/** "Where's the hotel?", and not "is there a supermarket near the hotel?" */
const isAboutHotel = ({ tokens }: Question) =>
  tokens.some(({ is, case: role }) => is === 'hotel' && !role) &&
  says(tokens, 'ask') &&
  !tokens.some((token) => isStrange(token) || whatsOf(token).length);

const isAboutHours = ({ tokens, is }: Question) =>
  is('length') ||
  is('end') ||
  is('when') ||
  is('next') ||
  says(tokens, 'tables', 'meal') ||
  tokens.some((token) => /^(?:after|before)$/.test(token.case ?? '') && whatsOf(token).length);

type Answer = (question: Question) => string | null;

/** What a question can be about, and who knows that. The first one that fits answers it, or nobody does. */
const answers: [isAbout: (question: Question) => boolean, answer: Answer][] = [
  // Neither the plan nor the guide knows why, what one would like better, or when the sun sets.
  [({ is, tokens }) => is('why') || is('better') || says(tokens, 'sun'), () => null],
  [isAboutWeather, weatherAsked],
  [({ is }) => is('booking') || is('tickets'), bookingAsked],
  [
    (question) => question.is('spare') && !placesAsked(question).length,
    (question) => freeAsked(question) ?? hoursAsked(question),
  ],
  [({ is }) => is('open'), openAsked],
  [isAboutHotel, hotelAsked],
  [isAboutWay, wayAsked],
  [({ tokens }) => says(tokens, 'foot', 'walk'), walkAsked],
  [
    ({ tokens, is }) => is('price') && !says(tokens, 'put', 'days'),
    // "What's a taxi to the Louvre?" is another question than what the Louvre is.
    (question) => (isAboutTravel(question.text) ? null : priceAsked(question)),
  ],
  [({ is }) => is('worth'), worthAsked],
  [
    ({ is, tokens }) => is('where') && !tokens.some((token) => token.case),
    (question) => whereAsked(question) ?? hoursAsked(question),
  ],
  [isAboutHours, hoursAsked],
  [
    ({ tokens, is }) => says(tokens, 'busy') || is('doubt'),
    (question) => hoursAsked(question) ?? question.words.say('worried', {}),
  ],
];

function answer(question: Question): string | null {
  const own = answers.find(([isAbout]) => isAbout(question));
  if (own) return own[1](question);
  const { aim, certainty } = aimOf(question.text);
  // "Do the cats of Wat Pho bite?" isn't answered by when one is there.
  const isAboutPlan = aim === 'day' || (certainty < SURE && !placesAsked(question).length);
  const known = isAboutPlan ? (hoursAsked(question) ?? otherDateAsked(question)) : null;
  return known ?? describe(question) ?? fromGuide(question);
}

/** "Can I pay by card there?" may hold any word, and "can we see the Zorblat?" asks for a change. */
export function isOnlyAsked(message: string): boolean {
  const { aim, certainty } = aimOf(message);
  return /[?？؟]/.test(message) && /^(?:other|day)$/.test(aim) && certainty > SURE;
}

/** Answers a question, or is glad about a remark: neither changes the plan. */
export function answerRemark(text: string, language: Language, asked: Asked, last?: Read): string {
  const { plan, today, words } = asked;
  const tokens = wordsAsked(text, planSeen(plan.days, today), language);
  const { aim, certainty } = aimOf(text);
  const is = (topic: Topic) => isAbout(text, topic, language);
  // "Swap days 2 and 9"
  const isOnlyDate = tokens.length < 4 && says(tokens, 'date');
  const isDated = isOnlyDate || says(tokens, 'swap', 'move', 'add');
  const elsewhen = isDated && aboutDay([tokens], asked);
  if (elsewhen) return elsewhen;
  const isStory = aim === 'told' && certainty > SURE;
  const isQuestion =
    /[?？؟]/.test(text) ||
    aim === 'day' ||
    is('asked') ||
    ((says(tokens, 'ask') || tokens[0]?.is === 'askFirst') && !isStory);
  if (isQuestion) {
    const question = { ...asked, text, tokens, is };
    const known = answer({ ...question, tokens: withLast(question, last) });
    return known ?? words.say('question_open', {});
  }
  if (is('thanks')) return words.say('thanked', {});
  if (is('worry')) return words.say('worried', {});
  if (is('laugh')) return words.say('laughed', {});
  if (is('joy') || says(tokens, 'praise')) return words.say('praised', {});
  const isWish = aim === 'change' && certainty > SURE;
  return (isWish && placeElsewhere(text, tokens, asked)) || words.say('nothing_asked', {});
}
