import { asksWhatGoes } from '../../orders/questionTopics';
import { isStrange, says } from '../../orders/token';
import { isThing, placesAsked, valueOf, whatsOf, type Question } from './asked';

/** "What do you think of the plan?", "are we doing too much?" */
export const isAboutAll = ({ tokens, is }: Question) =>
  is('opinion') &&
  // "What would you do instead?"
  // "What would you do with two hours before our flight?"
  !says(tokens, 'rather', 'length', 'hour', 'part', 'add') &&
  !tokens.some((token) => token.is === 'days' || isThing(token) || whatsOf(token).length);

/** "What time should we leave the hotel on Sunday?", and not on the day on which they go home. */
export const isAboutLeaving = (question: Question) => {
  const [at, ...more] = valueOf<number[]>(question.tokens, 'days') ?? [];
  const isDay = at !== undefined && !more.length && at < question.plan.days.length - 1;
  return (
    isDay && question.is('when') && question.is('hotel') && says(question.tokens, 'begin', 'leave')
  );
};

/** "Is everything on Tuesday close together?" */
export const isAboutDistances = (question: Question) =>
  question.is('apart') && !placesAsked(question).length;

/** "Which of these could we skip?" */
export const isAboutLess = (question: Question) =>
  question.is('leaveOut') ||
  asksWhatGoes(question.text, question.tokens) ||
  (says(question.tokens, 'drop', 'swap') &&
    says(question.tokens, 'ask', 'askFirst') &&
    says(question.tokens, 'can') &&
    !question.is('when') &&
    // "Which of the museums could we skip?"
    (!placesAsked(question).length ||
      (question.tokens[0]?.is === 'ask' && says(question.tokens, 'kinds'))));

/** "Could we skip the cathedral if we're tired?", "should we drop it?" */
export const isAboutGivingUp = (question: Question) =>
  says(question.tokens, 'drop') &&
  (says(question.tokens, 'can') || question.is('shouldWe')) &&
  placesAsked(question).filter(({ at }) => at !== undefined).length === 1;

/** "What's the earliest that we have to get up?" */
export const isAboutEarliest = (question: Question) =>
  question.is('earliest') && !placesAsked(question).length;

/** "Which day is the quietest?" */
export const isAboutBestDay = (question: Question) =>
  (question.is('quietest') || question.is('busiest')) &&
  (question.is('when') || says(question.tokens, 'day', 'days')) &&
  !question.tokens.some(({ is }) => is === 'place');

export const isAboutBestTable = ({ tokens, is }: Question) =>
  (is('cheapest') || is('dearest')) && (says(tokens, 'tables', 'meal') || is('eating'));

/** "What will all this cost us?" */
export const isAboutCost = ({ tokens, is }: Question) =>
  is('price') &&
  says(tokens, 'all', 'trip') &&
  !is('gratis') &&
  !tokens.some((token) => token.is === 'free' || whatsOf(token).length);

/** "How many museums are there?", and not "how many steps?" */
export const isAboutCount = ({ tokens, is }: Question) =>
  is('count') &&
  // "Combien de temps ?"
  !is('length') &&
  !is('climb') &&
  says(tokens, 'kind', 'kinds', 'tables', 'stop', 'stops', 'day') &&
  !tokens.some(isStrange);

/** "How much walking is there on Monday?", and not "is it free to walk around the castle?" */
export const isAboutWalking = (question: Question) =>
  says(question.tokens, 'foot', 'walk') &&
  !question.is('worth') &&
  !(question.is('price') && placesAsked(question).length);

/** "The Capitoline Museums, were they on Sunday?", "is Tuesday the museum day?" */
export const isOnlyOfDay = ({ tokens }: Question): boolean =>
  says(tokens, 'place') &&
  says(tokens, 'days') &&
  tokens.every(({ is }) => /^(?:place|days|day|is|it|they|tell|and|so|then|,|\?\?)$/.test(is));
