import { isSight, says } from '../../orders/token';
import { isThing, placesAsked, valueOf, whatsOf, type Question } from './asked';
import { sightsAsked } from './guideAsked';

/** "How long does the walk up the hill take?", and not "how long is the walk up to the castle?" */
export const isAboutWalkUp = ({ is, tokens }: Question) =>
  is('length') &&
  is('climb') &&
  !says(tokens, 'hotel') &&
  !(
    says(tokens, 'foot', 'walk') &&
    tokens.some((one, at) => one.is === 'to' && !!tokens[at + 1] && isSight(tokens[at + 1]!))
  );

/** "Why is the castle so late?", "why so many museums?", and not "why is it closed?" */
export const isAboutPlanning = ({ is, tokens }: Question) =>
  is('why') &&
  !is('open') &&
  !is('crowds') &&
  !says(tokens, 'no', 'not') &&
  says(tokens, 'later', 'earlier', 'days', 'hour', 'part', 'kinds', 'begin', 'put');

/** "Would Thursday be better for the Pantheon?" */
export function isAboutOtherDay(question: Question): boolean {
  const [on, ...others] = valueOf<number[]>(question.tokens, 'days') ?? [];
  const [one, ...more] = placesAsked(question);
  const isOne = on !== undefined && one?.at !== undefined && !others.length && !more.length;
  return isOne && (says(question.tokens, 'rather') || question.is('betterThen'));
}

/** "Would you do the tower or the museum first?" */
export const isAboutOrder = (question: Question) =>
  question.is('firstOf') &&
  (says(question.tokens, 'or') || question.is('better')) &&
  !question.is('open') &&
  placesAsked(question).length > 1;

/** "Is the Eiffel Tower nicer at night?" */
export const isAboutBestTime = (question: Question): boolean =>
  (question.is('bestTime') || (question.is('when') && question.is('highlight'))) &&
  !question.is('open') &&
  // "Would it be better to go by train?"
  !(question.is('way') && says(question.tokens, 'rather')) &&
  sightsAsked(question).length > 0;

/** "When do we have time to go shopping?" */
export const isAboutSpare = (question: Question): boolean =>
  (question.is('spare') ||
    // "Which day would suit a stroll after dinner?"
    (question.is('whichDay') &&
      question.tokens.some((one) => one.case === 'after' && /^(?:meal|tables)$/.test(one.is)))) &&
  // "Combien de temps pour la cathédrale ?"
  !(question.is('length') && sightsAsked(question).length) &&
  // "What's the best day for the castle?" isn't about free hours.
  !question.tokens.some((one) => one.is === 'place' || (one.isThe && isSight(one)));

/** "Is Saturday evening free?" */
export const isAboutFree = ({ tokens, is }: Question) =>
  says(tokens, 'free') &&
  !is('advice') &&
  !is('gratis') &&
  says(tokens, 'days', 'part') &&
  !tokens.some((token) => isThing(token) || whatsOf(token).length);

export const isAboutHours = ({ tokens, is }: Question) =>
  is('length') ||
  says(tokens, 'length') ||
  // "At the end of September"
  (is('end') && !says(tokens, 'month')) ||
  is('when') ||
  is('next') ||
  tokens.some((token) => /^(?:after|before)$/.test(token.case ?? '') && whatsOf(token).length);
