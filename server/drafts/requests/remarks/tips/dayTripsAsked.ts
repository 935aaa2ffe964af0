import { dayTripsOf } from '../../../../planner/guide/places';
import { suitsKind } from '../../../orders/apply/suits';
import { says, type Token } from '../../../orders/token';
import { isInPlan } from '../../../plan';
import { dishIn } from '../../wishes/dishIn';
import type { Question } from '../asked';
import type { Reply } from '../offer';
import { offerOf } from './offerOf';
import { isOfUnknown } from './soughtIn';
import { citiesAsked, praised, tipsAsked } from './tipsAsked';

/** So many are named at once. */
const MOST = 3;
const isNear = (token: Token) => token.case === 'near' && token.is === 'place';
const isOuting = (kind: unknown) => kind === 'tour' || kind === 'outing';

/** "Where could we go for a day trip?", "what's the best island for a day out?" */
export function dayTripsAsked(question: Question): Reply | null {
  const kinds = question.tokens.flatMap(({ is, value }) =>
    /^kinds?$/.test(is) && !isOuting(value) ? String(value) : [],
  );
  const trips = citiesAsked(question)
    .flatMap(dayTripsOf)
    .filter((trip) => !isInPlan(question.plan, trip.id));
  const own = trips.filter((trip) => kinds.every((kind) => suitsKind(kind)(trip)));
  // "Is there a beach?" asks for no other day out.
  const isAny = question.tokens.some(({ value }) => isOuting(value));
  // "Are there any ghost tours?"
  if (isAny && isOfUnknown(question)) return null;
  const all = (own.length || !isAny ? own : trips).slice(0, MOST);
  if (!all.length) return null;
  const told = praised(all, question).join('\n');
  const offer = offerOf(question, all, { suits: () => true }, null);
  return offer ? { reply: `${told}\n${offer.says}`, order: offer.order } : told;
}

/** "Is there a beach nearby?" It may be out of town, but nothing out there is near the museum. */
export function sightOrTrip(question: Question): Reply | null {
  const isOut = says(question.tokens, 'kind', 'kinds') && !question.tokens.some(isNear);
  // "Are there any vegetarian places near the square?"
  const isTable = !isOut && !!dishIn(question.tokens);
  const none = isTable ? question.words.say('no_house_known', {}) : null;
  return tipsAsked(question) ?? (isOut ? dayTripsAsked(question) : none);
}
