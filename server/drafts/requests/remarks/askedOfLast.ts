import type { Read, What } from '../../orders/order';
import type { Topic } from '../../orders/questionTopics';
import { isWhat, says, type Token } from '../../orders/token';
import type { Question } from './asked';

const open = 'ask askFirst is it then and add free we date days ?? , .'.split(' ');
/** What one can ask about something without naming it again. */
const topics: Topic[] = [
  'when',
  'where',
  'way',
  'open',
  'price',
  'worth',
  'length',
  'booking',
  'next',
];
/** In these, a word that says nothing elsewhere is what is asked: "is it worth it?" */
const telling: Topic[] = ['open', 'worth', 'way'];

function tokenOf(what: What): Token[] {
  if (typeof what === 'string') return [];
  if ('place' in what) return [{ is: 'place', value: what.place, said: '' }];
  if ('meal' in what) return [{ is: 'meal', value: what.meal, said: '' }];
  return [{ is: 'kind', value: what.kind, said: '' }];
}

function isOfLast({ tokens, is }: Question): boolean {
  const known = telling.some(is) ? [...open, 'tell'] : open;
  return topics.some(is) && tokens.every((token) => known.includes(token.is));
}

const isNamed = (token: Token) => token.is === 'days' || (isWhat(token) && token.is !== 'tables');

/** "When is dinner on Sunday?": that is what "make it an hour later" is about then. */
export const isOfItsOwn = (question: Question): boolean =>
  question.tokens.some(isNamed) && !isOfLast(question);

/** "What time is that then?" is about what has just been asked for. */
export function withLast(question: Question, last?: Read): Token[] {
  const { tokens } = question;
  const isOpen = isOfLast(question);
  const [order] = last && 'orders' in last ? last.orders : [];
  const hasDay = tokens.some((token) => token.is === 'date' || token.is === 'days');
  // "When are we at the Louvre?", and then "is it open then?"
  if (isOpen && last && !order) return [...tokens, ...last.said.flat().filter(isNamed)];
  if (!isOpen || !order || !('what' in order) || !order.what) {
    const there = last && 'orders' in last ? (last.orders.at(-1)?.days ?? last.on) : null;
    // "And what's for dinner that day?", "and lunch?", "is that before dinner?"
    const isMore =
      tokens[0]?.is === 'and' ||
      says(tokens, 'there', 'then') ||
      (says(tokens, 'it') && says(tokens, 'meal'));
    return there && !hasDay && isMore
      ? [...tokens, { is: 'days', value: there, said: '' }]
      : tokens;
  }
  const days =
    order.do === 'put' && order.days && !hasDay
      ? [{ is: 'days', value: order.days, said: '' }]
      : [];
  return [...tokens, ...[order.what].flat().flatMap(tokenOf), ...days];
}
