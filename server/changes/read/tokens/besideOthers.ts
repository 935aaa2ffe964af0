import { namedIn } from '../words/placeNames';
import type { SeenPlan } from '../seenPlan';
import { ends, isMark, type Token } from './token';
import type { Words } from '../words/wordsOf';

const isTime = ({ is }: Token) => /^(?:hour|weekday|day|part|ordinal|number|ahead)$/.test(is);

const named =
  'weekday day dayth dated ordinal number unit month ahead stop stops hotel they ?'.split(' ');
/** "と" is "and" behind what has a name, and "か" is "or" between two; behind a verb they say nothing. */
const isNoun = (token: Token | undefined) => !!token && (isMark(token) || named.includes(token.is));

/** "Flamenco in Seville" is the one there. */
export function ofTown(tokens: Token[], plan: SeenPlan): Token[] {
  const towns = tokens.filter(({ is }) => is === 'town');
  const isWord = ({ is }: Token) => is !== '';
  return tokens.map((token, at) => {
    const next = tokens.slice(at + 1).find(isWord);
    const there = towns.length === 1 ? towns[0] : next?.is === 'town' ? next : undefined;
    if (token.is === 'place' && there)
      return { ...token, value: namedIn(there.value as string, plan, token.said) ?? token.value };
    return token;
  });
}

/** What small words mean beside others, and at the beginning or the end of a part. */
export const besideOthers = (tokens: Token[], words: Words): Token[] =>
  tokens.flatMap((token, at) => {
    if (token.is === '<and') return { ...token, is: isNoun(tokens[at - 1]) ? 'and' : '' };
    const isEither = token.is === '<or' && isNoun(tokens[at - 1]) && isNoun(tokens[at + 1]);
    if (token.is === '<or') return { ...token, is: isEither ? 'or' : '' };
    const isAtEdge = at === 0 || words.closing.has(token.said);
    if (!isAtEdge) return token;
    const next = tokens.slice(at + 1).find(({ is }) => is !== '');
    // "لا الخميس": "no, Thursday", and "don't" before a verb
    const opening = at === 0 && next && isTime(next) ? words.opening.get(token.said) : undefined;
    const isEnd = !next || (at > 0 && ends.includes(next.is));
    const closing = isEnd ? words.closing.get(token.said) : undefined;
    return (opening ?? closing)?.map((one) => ({ ...one, said: token.said })) ?? token;
  });
