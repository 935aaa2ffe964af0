import { isAbout } from '../../orders/questionTopics';
import { says } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import { placesAsked, whatsOf, type Question } from './asked';

/** "My mother uses a stick. Is Sunday OK for her?" */
const isForFrail = ({ text, whole = text, tokens, words }: Question) =>
  says(tokens, 'they') &&
  says(tokens, 'for') &&
  isAbout(whole, 'climb', words.language as Language);

/** "Is it up a hill?", and not "how long does the climb take?" */
export const isAboutClimb = (question: Question) =>
  (question.is('climb') || isForFrail(question)) &&
  // "Is it worth going up the tower?"
  !question.is('worth') &&
  // "Does the hotel have a lift?"
  !(question.is('hotel') && !placesAsked(question).length) &&
  !question.is('length') &&
  !question.is('when') &&
  // "How far is it from the Pantheon, with a stroller?"
  !(question.is('way') && (says(question.tokens, 'hotel') || placesAsked(question).length > 1)) &&
  (placesAsked(question).some(({ known }) => /^(?:sight|day_trip|area)$/.test(known?.type ?? '')) ||
    says(question.tokens, 'days') ||
    // "Which of these is best with a wheelchair?"
    !question.tokens.some((token) => whatsOf(token).length));

/** "That hill is steep. Is there a tram or something?" */
export const isAboutRideUp = ({ is, text, whole = text, words, tokens }: Question) =>
  is('rideUp') &&
  isAbout(whole, 'climb', words.language as Language) &&
  !is('when') &&
  tokens.some((token) => whatsOf(token).length);
