import { isAboutTravel } from '../../../talk/answerQuestion';
import { says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import * as ofDays from './aboutDays';
import * as times from './aboutTimes';
import { isAboutClimb } from './aboutClimb';
import * as about from './aboutWhat';
import { placesAsked, type Question } from './asked';
import {
  budgetAsked,
  costAsked,
  countAsked,
  dayCompared,
  earliestAsked,
  planAsked,
  tableCompared,
  viewCompared,
} from './comparedAsked';
import { bookedAsked, lengthAsked, openAsked, whereAsked, chosenAsked } from './guideAsked';
import { openThen } from './holidaysAsked';
import { foodAsked, isAboutFood, isAboutKitchen, kitchenAsked } from './eatingAsked';
import { gapAsked, spareAsked } from './freeAsked';
import { hoursAsked, orderAsked, otherDateAsked } from './hoursAsked';
import { airportAsked, isAboutAirport, stationAsked } from './hubsAsked';
import * as kids from './kidsAsked';
import type { Reply } from './offer';
import { doubtAsked, fitsThere, hoursThere, plannedAsked, worthOffered } from './offered';
import { moodIn } from '../wishes/tableMoods';
import {
  closedThen,
  isAboutOpenDays,
  isAboutWeekday,
  openDaysAsked,
  otherDayAsked,
} from './openDays';
import {
  climbAsked,
  crowdsAsked,
  indoorsAsked,
  timeAsked,
  walkUpAsked,
  whyAsked,
} from './sightsAsked';
import { includedAsked, isAboutIncluded, priceAsked, tableCost, ticketsAsked } from './priceAsked';
import { ofPlace, type Row } from './ofPlaceAnswers';
import { giveUpAsked, skipAsked } from './skipAsked';
import { sunAsked } from './sunAsked';
import { dayTripsAsked, sightOrTrip } from './tips/dayTripsAsked';
import { highlightsAsked, townEnough } from './tips/highlightsAsked';
import { newAsked, tipsAsked } from './tips/tipsAsked';
import { wordAsked } from './tips/wordAsked';
import { describe, fromGuide, hourTold, photoSpot, quoteOf } from './toldInGuide';
import { townAdvice } from './townAdvice';
import { dayManaged, hotelAsked, rideAsked, walkAsked, wayAsked } from './waysAsked';
import { monthAsked, wearAsked, weatherAsked } from './weatherAsked';

const isOfView = (tokens: Token[]) => tokens.some(({ value }) => value === 'viewpoint');

/** The first one that fits answers a question, or nobody does. */
const answers: Row[] = [
  // "The flat has to be empty by ten, where can we leave our suitcases?"
  [({ is }) => is('gap') && !(['open', 'gratis', 'luggage'] as const).some(is), gapAsked],
  [times.isAboutPlanning, whyAsked],
  // Of all else, neither the plan nor the guide knows why.
  [({ is }) => is('why'), () => null],
  // "Where has the market gone?"
  [({ is, tokens }) => is('whereGone') && says(tokens, 'place', 'kind'), hoursAsked],
  [({ tokens, is }) => says(tokens, 'month') && (is('bestTime') || is('spare')), monthAsked],
  [times.isAboutOtherDay, otherDayAsked],
  [times.isAboutOrder, orderAsked],
  [about.isAboutChoice, chosenAsked],
  ...ofPlace,
  [ofDays.isAboutAll, planAsked],
  [ofDays.isAboutDistances, walkAsked],
  [(question) => !!townAdvice(question), townAdvice],
  [isAboutAirport, airportAsked],
  [(question) => !!stationAsked(question), stationAsked],
  [isAboutOpenDays, openDaysAsked],
  [
    ({ tokens, is }) => (says(tokens, 'sun') || is('sunset') || is('sunrise')) && !is('worth'),
    sunAsked,
  ],
  [ofDays.isAboutGivingUp, giveUpAsked],
  [ofDays.isAboutLess, skipAsked],
  [ofDays.isAboutBestDay, dayCompared],
  [ofDays.isAboutEarliest, earliestAsked],
  [ofDays.isAboutBestTable, tableCompared],
  [
    ({ tokens, is }) => says(tokens, 'tables') && is('served') && isOfView(tokens),
    (question) => viewCompared(question) ?? tipsAsked(question),
  ],
  // "What's a good present to bring home?"
  [
    ({ tokens, is }) =>
      is('souvenirs') && (is('served') || is('advice')) && !says(tokens, 'place', 'dish', 'meal'),
    (question) =>
      tipsAsked({
        ...question,
        tokens: [
          { is: 'kind', value: 'shopping', said: '', isA: true },
          ...question.tokens.filter(({ is }) => is === 'town'),
        ],
      }),
  ],
  // "Is three days enough for Venice?"
  [({ tokens, is }) => is('enough') && says(tokens, 'town'), townEnough],
  // "Where could we go for a day trip?"
  [
    ({ tokens, is }) =>
      (is('served') || is('advice')) &&
      tokens.some(({ value }) => value === 'tour' || value === 'outing'),
    dayTripsAsked,
  ],
  [ofDays.isAboutCount, countAsked],
  [ofDays.isAboutCost, costAsked],
  [(question) => question.is('budget') && !placesAsked(question).length, budgetAsked],
  [
    ({ is, tokens }) =>
      is('reserve') && !is('advice') && says(tokens, 'can') && says(tokens, 'tables', 'meal'),
    ({ words }) => words.say('no_table_booked', {}),
  ],
  [
    ({ is, tokens }) =>
      is('trainTickets') || (is('ride') && is('tickets') && !says(tokens, 'place')),
    ({ words }) => words.say('advice_train_tickets', {}),
  ],
  [isAboutIncluded, includedAsked],
  [({ is }) => is('booked'), bookedAsked],
  [({ is }) => is('booking') || is('tickets'), ticketsAsked],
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
  [about.isAboutClothes, wearAsked],
  [kids.isAboutKids, kids.kidsAsked],
  [kids.isAboutKidsTable, kids.kidsTable],
  [kids.isAboutKidsDay, kids.kidsDay],
  // "Is the Vatican open to wheelchairs?"
  [isAboutClimb, (question) => dayManaged(question) ?? climbAsked(question)],
  [isAboutKitchen, foodAsked],
  [(question) => !!fitsThere(question), fitsThere],
  // "Where's the best hot chocolate?" isn't about the weather.
  [({ tokens, is }) => tokens.some(({ sort }) => sort) && is('served'), tipsAsked],
  [about.isSeekingNear, sightOrTrip],
  [isAboutFood, foodAsked],
  [({ is, tokens }) => is('kitchen') && says(tokens, 'place', 'meal', 'tables'), kitchenAsked],
  [about.isSeekingRoof, tipsAsked],
  [about.isAboutRoof, indoorsAsked],
  [about.isAboutSky, weatherAsked],
  [times.isAboutBestTime, timeAsked],
  [about.isAboutCrowds, crowdsAsked],
  [
    (question) => times.isAboutSpare(question) || times.isAboutFree(question),
    (question) =>
      (says(question.tokens, 'part') && says(question.tokens, 'days')
        ? null
        : spareAsked(question)) ?? hoursAsked(question),
  ],
  [({ is }) => is('highlight') && !is('eating'), highlightsAsked],
  [({ is }) => is('classes'), ({ words }) => words.say('nothing_booked', {})],
  [about.isSeeking, sightOrTrip],
  // "Flamenco and dinner on Friday, is that a thing?"
  [
    ({ tokens, text, is, words }) =>
      !!moodIn(tokens, text, words.language as Language) && !is('when'),
    tipsAsked,
  ],
  [about.isAboutPlanned, plannedAsked],
  [isAboutWeekday, (question) => closedThen(question) ?? openAsked(question)],
  [
    // "Do we need two hours there?" asks for none of its hours, and "can we get in for free?" for the price.
    ({ is, tokens }) =>
      is('open') && !is('enough') && !is('gratis') && !is('worth') && !says(tokens, 'length'),
    openThen,
  ],
  [about.isAboutHotel, hotelAsked],
  [about.isAboutRide, (question) => rideAsked(question) ?? hoursAsked(question)],
  // "Is the train to Florence direct?"
  [({ is, tokens }) => is('ride') && says(tokens, 'town'), wayAsked],
  [times.isAboutWalkUp, walkUpAsked],
  [about.isAboutWay, wayAsked],
  [ofDays.isAboutWalking, walkAsked],
  [
    ({ tokens, is }) => is('price') && says(tokens, 'meal', 'tables') && !says(tokens, 'free'),
    tableCost,
  ],
  [
    (question) =>
      question.is('price') &&
      !question.is('worth') &&
      // "How much time do we have there?"
      !question.is('length') &&
      (!says(question.tokens, 'days') || placesAsked(question).length > 0),
    // "What's a taxi to the Louvre?" is another question than what the Louvre is.
    (question) =>
      isAboutTravel(question.text) ? null : (priceAsked(question) ?? tableCost(question)),
  ],
  [({ is }) => is('worth'), worthOffered],
  [about.isAboutNew, newAsked],
  // "Can we see the sea?"
  [
    ({ tokens }) =>
      says(tokens, 'see') &&
      says(tokens, 'can') &&
      says(tokens, 'kind') &&
      // "Can we see the sea from the hill?"
      !tokens.some((token) => token.case === 'from'),
    sightOrTrip,
  ],
  [about.isAboutSpot, (question) => whereAsked(question) ?? hoursAsked(question)],
  [
    times.isAboutHours,
    (question) =>
      hourTold(question) ??
      ([lengthAsked(question), hoursAsked(question)].filter(Boolean).join('\n') || null),
  ],
  [({ tokens, is }) => says(tokens, 'busy') || is('doubt') || is('tiring'), doubtAsked],
  [
    ({ tokens }) => says(tokens, 'meal', 'tables'),
    (question) => (about.isAboutMeals(question) ? hoursAsked(question) : null),
  ],
  [ofDays.isOnlyOfDay, hoursAsked],
];

/** What the plan or the guide knows of exactly what is asked; null where nobody does. */
export function answerTo(question: Question): Reply | null {
  const own = answers.find(([isAbout]) => isAbout(question));
  if (own) return own[1](question) ?? quoteOf(question) ?? wordAsked(question);
  const isPlanned = about.isAboutPlan(question);
  const known = isPlanned ? (hoursThere(question) ?? otherDateAsked(question)) : null;
  return (
    (known || quoteOf(question)) ??
    describe(question) ??
    wordAsked(question) ??
    fromGuide(question) ??
    (question.is('hotel') ? question.words.say('ask_hotel', {}) : null)
  );
}
