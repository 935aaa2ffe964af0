import { plainText } from '../../../planner/words/plainText';
import type { Read } from '../../orders/order';
import { planSeen } from '../../orders/planSeen';
import { isAbout, type Topic } from '../../orders/questionTopics';
import { says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import type { Said } from '../message';
import { isAsked, sentenceEnd } from '../wishes/besideQuestions';
import { dietsIn } from '../wishes/eatingSaid';
import { valueOf, whatsOf, type Asked, type Question } from './asked';
import { withLast } from './askedOfLast';
import { wordsAsked } from './wordsAsked';

/** What a traveller has written, and what can be known about it. */
export interface Remark extends Asked {
  text: string;
  language: Language;
  last?: Said;
}

/** A message as a question, whatever else it may be. */
export function heard({ text, language, ...asked }: Remark): Question {
  const { plan, today } = asked;
  const tokens = wordsAsked(text, planSeen(plan.days, today), language);
  // Nobody asks for stairs who names the Spanish Steps, or does without Montserrat who'd go there without a car.
  const rest = tokens
    .flatMap((token) => (token.is === 'place' ? token.said : []))
    .reduce((left, name) => left.replace(name, ' _ '), plainText(text));
  const is = (topic: Topic) => isAbout(rest, topic, language);
  return { ...asked, text, tokens, is };
}

const isNaming = (token: Token) =>
  whatsOf(token).length > 0 || /^(?:days|town|hotel|dish)$/.test(token.is);

/** The sentences that ask something. */
const askedIn = ({ text, language }: Remark): string[] =>
  text.split(sentenceEnd).filter((one) => isAsked(one, language));

/** "How do we get there, and do we need tickets?" asks two things. */
export function askedApart(remark: Remark, asked = askedIn(remark)): string[] {
  return asked.flatMap((text) => {
    const { tokens } = heard({ ...remark, text });
    const at = tokens.findIndex(
      ({ is }, index) => is === 'and' && /^ask/.test(tokens[index + 1]?.is ?? ''),
    );
    const joint = at > 0 ? `${tokens[at]!.said} ${tokens[at + 1]!.said}` : '';
    const end = joint ? plainText(text).indexOf(joint) : -1;
    return end > 0 ? [text.slice(0, end), text.slice(end + tokens[at]!.said.length)] : [text];
  });
}

/**
 * "She's had a new hip since Monday. Is the dome far?" is about the dome alone. Only a question that names nothing, and
 * goes on from no other, is about the story around it.
 */
export function questionIn(remark: Remark, last?: Read, asked = askedIn(remark)): Question {
  const whole = heard(remark);
  const text = asked.join(' ') || remark.text;
  const own = text === remark.text ? whole : heard({ ...remark, text });
  const tokens = withEdge(withTold(withLast(own, last), own, remark.last), own);
  const diets = [...(own.telling.diets ?? []), ...dietsIn(remark.text)];
  return {
    ...own,
    // What is proposed is for people who eat like that.
    telling: { ...own.telling, diets },
    whole: remark.text,
    tokens: tokens.some(isNaming) ? tokens : withLast(whole, last),
  };
}

/** "What do you recommend for our last lunch?", "our flight's at nine, anything good before?": on the last day. */
function withEdge(tokens: Token[], { is, plan: { days } }: Question): Token[] {
  const isHome = is('goingHome') && is('advice');
  const own = isHome ? 'last' : valueOf<string>(tokens, 'edge');
  const edge = says(tokens, 'days') ? undefined : own;
  const at = edge === 'first' ? 0 : days.length - 1;
  return edge && (isHome || says(tokens, 'meal'))
    ? [...tokens, { is: 'days', value: [at], said: '' }]
    : tokens;
}

/** "Where do we eat on Friday?", and then "is it any good?": what the answer to that has named. */
function withTold(tokens: Token[], { is }: Question, last?: Said): Token[] {
  const isNamed = tokens.some((token) => whatsOf(token).length > 0);
  // "What would you do instead?"
  const isInstead = is('opinion') && says(tokens, 'rather');
  if (isNamed || !last?.told || !(is('pointing') || isInstead)) return tokens;
  const place: Token = { is: 'place', value: last.told, said: '' };
  return [...tokens, isInstead ? { ...place, case: 'instead' } : place];
}
