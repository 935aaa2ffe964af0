import type { Read, What } from '../../orders/order';
import { without, type Topic } from '../../orders/questionTopics';
import { isSight, isWhat, says, sights, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import type { Question } from './asked';

const open = 'ask askFirst is it then and add free we date days ?? , .'.split(' ');
/** What one can ask about something without naming it again. */
const topics: Topic[] = [
  'when',
  'whereGone',
  'where',
  'way',
  'open',
  'late',
  'price',
  'worth',
  'length',
  'booking',
  'tickets',
  'next',
];
/** In these, a word that says nothing elsewhere is what is asked: "is it worth it?" */
const telling: Topic[] = ['open', 'worth', 'way'];
/** "Would the kids like it?", "is there a lot of stairs there?" are about it, whatever else they say. */
const ofPlace: Topic[] = [
  'booking',
  'tickets',
  'price',
  'climb',
  'children',
  'crowds',
  'bestTime',
  'late',
  'way',
  'length',
];

function tokenOf(what: What): Token[] {
  if (typeof what === 'string') return [];
  if ('place' in what) return [{ is: 'place', value: what.place, said: '' }];
  if ('meal' in what) return [{ is: 'meal', value: what.meal, said: '' }];
  return [{ is: 'kind', value: what.kind, said: '' }];
}

const isNamed = (token: Token) => token.is === 'days' || (isWhat(token) && token.is !== 'tables');

function isOfLast({ text, tokens, is, words }: Question): boolean {
  // "What's the best time to avoid the crowds?"
  const isMore = tokens[0]?.is === 'and';
  const isPointing = is('pointing') || is('crowds') || is('bestTime') || isMore;
  if (isPointing && !tokens.some(isNamed) && ofPlace.some(is)) return true;
  const known = [
    ...open,
    ...(telling.some(is) ? ['tell'] : []),
    // "What time does it start?"
    ...(says(tokens, 'it') ? ['begin', 'end'] : []),
    // "Which day would be best?"
    ...(is('when') ? ['day', 'rather'] : []),
  ];
  // "OK, and how do we get there?"
  const rests = topics.filter(is).map((one) => without(text, [one], words.language as Language));
  const isOpen = (token: Token) =>
    known.includes(token.is) || (!isWhat(token) && rests.some((one) => !one.includes(token.said)));
  return topics.some(is) && tokens.every(isOpen);
}

/** "When is dinner on Sunday?": that is what "make it an hour later" is about then. */
export const isOfItsOwn = (question: Question): boolean =>
  question.tokens.some(isNamed) && !isOfLast(question);

/** What the message before named. */
function namedLast(last?: Read): Token[] {
  const [order] = last && 'orders' in last ? last.orders : [];
  const what = order && 'what' in order && order.what ? [order.what].flat().flatMap(tokenOf) : [];
  return what.length ? what : (last?.said.flat().filter(isWhat) ?? []);
}

/** "What time is that then?" is about what has just been asked for. */
export function withLast(question: Question, last?: Read): Token[] {
  const { tokens } = question;
  // "Anywhere nice for lunch round there?"
  if (question.is('nearThere') && !tokens.some(isSight))
    return [...tokens, ...namedLast(last).map((token) => ({ ...token, case: 'near' }))];
  const isOpen = isOfLast(question);
  const [order] = last && 'orders' in last ? last.orders : [];
  // "A bistro on Tuesday", and then "does it do vegetarian?", "do we need to book?"
  const isOfTable = isOpen || (says(tokens, 'it', 'they') && says(tokens, 'dish'));
  if (order?.do === 'eat' && order.days && isOfTable && !tokens.some(isNamed))
    return [
      ...tokens,
      { is: 'days', value: order.days, said: '' },
      { is: 'meal', value: order.meal ?? 'dinner', said: '' },
    ];
  const hasDay = tokens.some((token) => token.is === 'date' || token.is === 'days');
  // "When are we at the Louvre?", and then "is it open then?"
  if (isOpen && last && !order) return [...tokens, ...last.said.flat().filter(isNamed)];
  if (!isOpen || !order || !('what' in order) || !order.what) {
    const there = last && 'orders' in last ? (last.orders.at(-1)?.days ?? last.on) : null;
    // "And what's for dinner that day?", "and lunch?", "is that before dinner?"
    const isMore =
      tokens[0]?.is === 'and' ||
      says(tokens, 'there', 'then') ||
      // "What time do we finish then?"
      tokens.some(({ is, value }) => is === 'hour' && value === 'that') ||
      (says(tokens, 'it', 'want') && says(tokens, 'meal')) ||
      // "Leave out the castle", and then "what else could we do?"
      (order?.do === 'drop' && question.is('advice'));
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

/** "And lunch?" is about the day of the question before it instead. */
const isOther = ({ is }: Token) => /^(?:days|town)$/.test(is) || sights.includes(is);
const joining = 'and ask is want the to ?? , .'.split(' ');

/** "And the castle?", "what about Friday?": what that asks, only the question before it has said. */
export const isSameOfOther = ({ tokens }: Question): boolean =>
  tokens.some(isOther) &&
  tokens.every(
    (token) =>
      joining.includes(token.is) || (isOther(token) && /^(?:from|until|)$/.test(token.case ?? '')),
  );

/** The question before, about what this one names. */
export function askedOfOther(question: Question, before: Question): Question {
  const own = question.tokens.filter(isOther);
  const [from, to] = before.is('way') ? before.tokens.filter(isSight) : [];
  const isReplaced = (token: Token) =>
    own.some((one) => {
      if (!isSight(one) || !isSight(token)) return one.is === token.is;
      // "Is it far from the Hofburg to the cathedral?", and then "and to the Belvedere?"
      return !to || token !== (one.case === 'from' ? to : from);
    });
  const tokens = [...before.tokens.filter((token) => !isReplaced(token)), ...own];
  return { ...before, whole: question.text, tokens };
}
