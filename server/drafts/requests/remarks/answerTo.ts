import { allCities } from '../../../planner/guide/places';
import { guidePlaces } from '../../../planner/reading/findPlaces';
import { answerQuestion, isAboutTravel } from '../../../talk/answerQuestion';
import { says } from '../../orders/token';
import { cityOfDay } from '../../plan';
import * as about from './aboutWhat';
import { isThing, placesAsked, valueOf, type Question } from './asked';
import {
  budgetAsked,
  costAsked,
  countAsked,
  dayCompared,
  earliestAsked,
  tableCompared,
} from './comparedAsked';
import {
  bookedAsked,
  bookingAsked,
  lengthAsked,
  openAsked,
  sightsAsked,
  whereAsked,
  chosenAsked,
  worthAsked,
} from './guideAsked';
import { foodAsked, isAboutFood, isAboutKitchen, kitchenAsked } from './eatingAsked';
import { gapAsked, spareAsked } from './freeAsked';
import { hoursAsked, otherDateAsked } from './hoursAsked';
import { airportAsked, isAboutAirport, stationAsked } from './hubsAsked';
import { isAboutKids, isAboutKidsTable, kidsAsked, kidsTable } from './kidsAsked';
import type { Reply } from './offer';
import { closedThen, isAboutOpenDays, isAboutWeekday, openDaysAsked } from './openDays';
import { climbAsked, crowdsAsked, indoorsAsked, timeAsked } from './sightsAsked';
import { priceAsked, tableCost } from './priceAsked';
import { skipAsked } from './skipAsked';
import { sunAsked } from './sunAsked';
import { highlightsAsked } from './tips/highlightsAsked';
import { newAsked, tipsAsked } from './tips/tipsAsked';
import { wordAsked } from './tips/wordAsked';
import { describe, isAboutTown, photoSpot, quoteOf } from './toldInGuide';
import { townAdvice } from './townAdvice';
import { hotelAsked, rideAsked, walkAsked, wayAsked } from './waysAsked';
import { monthAsked, wearAsked, weatherAsked } from './weatherAsked';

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

/** When it is planned, or else whether they'd like it to be. */
function plannedAsked(question: Question): Reply | null {
  const [{ name, at } = { name: '' }] = placesAsked(question);
  return at === undefined
    ? (newAsked(question) ?? question.words.say('not_in_plan', { place: name }))
    : hoursAsked(question);
}

/** What a day has, and how to make less of it. */
function doubtAsked(question: Question): Reply | null {
  const [place] = placesAsked(question);
  // "The Vatican and St Peter's in one day, is that too much?"
  const [at = place?.at, ...more] = valueOf<number[]>(question.tokens, 'days') ?? [];
  const { words } = question;
  // "Is tram 28 always packed?" is about no day.
  if (at === undefined && question.is('crowds')) return null;
  // "He's mad about football. Anything for him?" is no doubt.
  if (at === undefined && question.tokens.some(isThing)) return null;
  if (at === undefined || more.length) return words.say('worried', {});
  const offer = words.say('calmer_offer', { day: at + 1 });
  // "Isn't the first day too much after a night flight?"
  const tokens = [{ is: 'days', value: [at], said: '' }];
  return {
    reply: [hoursAsked({ ...question, tokens }) ?? [], offer].flat().join('\n'),
    order: { do: 'ease', like: 'calm', days: [at] },
  };
}

/** "Is the Borghese Gallery worth squeezing in?" What isn't planned yet is proposed as well. */
function worthOffered(question: Question): Reply | null {
  const [place, ...more] = placesAsked(question);
  const offer = place?.at === undefined && !more.length ? newAsked(question) : null;
  if (!place || !offer || typeof offer === 'string') return worthAsked(question);
  const worth = question.words.say('worth_seeing', { place: place.name });
  return { ...offer, reply: `${worth}\n${offer.reply}` };
}

type Answer = (question: Question) => Reply | null;

/** What a question can be about, and who knows that. The first one that fits answers it, or nobody does. */
const answers: [isAbout: (question: Question) => boolean, answer: Answer][] = [
  // "The flat has to be empty by ten, where can we leave our suitcases?"
  [({ is }) => is('gap') && !(['open', 'gratis', 'luggage'] as const).some(is), gapAsked],
  // Neither the plan nor the guide knows why.
  [({ is }) => is('why'), () => null],
  [({ tokens, is }) => says(tokens, 'month') && (is('bestTime') || is('spare')), monthAsked],
  [about.isAboutChoice, chosenAsked],
  [({ is }) => is('better'), () => null],
  [({ is }) => is('missed'), worthAsked],
  [(question) => !!townAdvice(question), townAdvice],
  [isAboutAirport, airportAsked],
  [(question) => !!stationAsked(question), stationAsked],
  [isAboutOpenDays, openDaysAsked],
  [({ tokens, is }) => says(tokens, 'sun') || is('sunset') || is('sunrise'), sunAsked],
  [about.isAboutLess, skipAsked],
  [about.isAboutBestDay, dayCompared],
  [about.isAboutEarliest, earliestAsked],
  [about.isAboutBestTable, tableCompared],
  [about.isAboutCount, countAsked],
  [about.isAboutCost, costAsked],
  [({ is }) => is('budget'), budgetAsked],
  [
    ({ is, tokens }) => is('reserve') && says(tokens, 'can') && says(tokens, 'tables', 'meal'),
    ({ words }) => words.say('no_table_booked', {}),
  ],
  [({ is }) => is('trainTickets'), ({ words }) => words.say('advice_train_tickets', {})],
  [({ is }) => is('booked'), bookedAsked],
  [({ is }) => is('booking') || is('tickets'), bookingAsked],
  [
    (question) => question.is('photoSpot') && question.is('served') && !!photoSpot(question),
    photoSpot,
  ],
  // "What's the tapas place on Friday called?"
  [
    ({ is, tokens }) => is('called') && says(tokens, 'tables', 'meal', 'dish'),
    (question) =>
      hoursAsked({ ...question, tokens: [...question.tokens, { is: 'tables', said: '' }] }),
  ],
  [({ is }) => is('dressy') || is('shoes') || (is('clothes') && !is('weather')), wearAsked],
  [isAboutKids, kidsAsked],
  [isAboutKidsTable, kidsTable],
  // "Is the Vatican open to wheelchairs?"
  [(question) => about.isAboutClimb(question) && !says(question.tokens, 'days'), climbAsked],
  [isAboutKitchen, foodAsked],
  // "Where's the best hot chocolate?" isn't about the weather.
  [({ tokens, is }) => tokens.some(({ sort }) => sort) && is('served'), tipsAsked],
  [about.isSeekingNear, tipsAsked],
  [isAboutFood, foodAsked],
  [({ is, tokens }) => is('kitchen') && says(tokens, 'place', 'meal', 'tables'), kitchenAsked],
  [about.isSeekingRoof, tipsAsked],
  [about.isAboutRoof, indoorsAsked],
  [about.isAboutWeather, weatherAsked],
  [about.isAboutBestTime, timeAsked],
  [(question) => question.is('crowds') && sightsAsked(question).length > 0, crowdsAsked],
  [
    (question) =>
      (question.is('spare') && !says(question.tokens, 'place')) || about.isAboutFree(question),
    (question) =>
      (says(question.tokens, 'part') ? null : spareAsked(question)) ?? hoursAsked(question),
  ],
  [({ is }) => is('highlight'), highlightsAsked],
  [({ is }) => is('classes'), ({ words }) => words.say('nothing_booked', {})],
  [about.isSeeking, tipsAsked],
  [about.isAboutPlanned, plannedAsked],
  [isAboutWeekday, closedThen],
  // When they are on holiday, the guide doesn't know.
  [({ is }) => is('open'), (question) => (question.is('holidays') ? null : openAsked(question))],
  [about.isAboutHotel, hotelAsked],
  [about.isAboutRide, (question) => rideAsked(question) ?? hoursAsked(question)],
  // "Is the train to Florence direct?"
  [({ is, tokens }) => is('ride') && says(tokens, 'town'), wayAsked],
  [about.isAboutClimb, climbAsked],
  [about.isAboutWay, wayAsked],
  [({ tokens }) => says(tokens, 'foot', 'walk'), walkAsked],
  [
    ({ tokens, is }) => is('price') && says(tokens, 'meal', 'tables') && !says(tokens, 'free'),
    tableCost,
  ],
  [
    (question) =>
      question.is('price') &&
      !question.is('worth') &&
      (!says(question.tokens, 'days') || placesAsked(question).length > 0),
    // "What's a taxi to the Louvre?" is another question than what the Louvre is.
    (question) =>
      isAboutTravel(question.text) ? null : (priceAsked(question) ?? tableCost(question)),
  ],
  [({ is }) => is('worth'), worthOffered],
  [about.isAboutNew, newAsked],
  [about.isAboutSpot, (question) => whereAsked(question) ?? hoursAsked(question)],
  [
    about.isAboutHours,
    (question) => [lengthAsked(question), hoursAsked(question)].filter(Boolean).join('\n') || null,
  ],
  [({ tokens, is }) => says(tokens, 'busy') || is('doubt') || is('tiring'), doubtAsked],
  [
    ({ tokens }) => says(tokens, 'meal', 'tables'),
    (question) => (about.isAboutMeals(question) ? hoursAsked(question) : null),
  ],
];

/** What the plan or the guide knows of exactly what is asked; null where nobody does. */
export function answerTo(question: Question): Reply | null {
  const own = answers.find(([isAbout]) => isAbout(question));
  if (own) return own[1](question) ?? quoteOf(question) ?? wordAsked(question);
  const isPlanned = about.isAboutPlan(question);
  const known = isPlanned ? (hoursAsked(question) ?? otherDateAsked(question)) : null;
  return (
    known ?? quoteOf(question) ?? describe(question) ?? wordAsked(question) ?? fromGuide(question)
  );
}
