import { aimOf } from '../../../src/sentences/aims/aimOf';
import { plainText } from '../../planner/words/plainText';
import { says, wishing } from './asides';
import { bound } from './cases';
import { withHearsay } from './hearsay';
import { marksIn } from './marksIn';
import { withNames } from './namedLater';
import type { SeenPlan } from './seenPlan';
import { withoutSlips, withSameDay } from './slips';
import { isStrange, type Token } from './token';
import { tokensOf } from './tokensOf';
import type { Language } from './wordsOf';

const signs = ['.', ',', '??'];
const likely = 0.5;

const clausesOf = (text: string) => text.split(/[.,;:!?…—、。！？，；：،؛؟\n]+/).filter(Boolean);

/** Tokens from one sign to the next. */
function inClauses(tokens: Token[]): Token[][] {
  const made: Token[][] = [[]];
  for (const token of tokens) {
    made.at(-1)!.push(token);
    if (signs.includes(token.is)) made.push([]);
  }
  return made;
}

/** "My son falls asleep at the table": what sounds like a story may hold any word. */
function withStories(tokens: Token[], text: string): Token[] {
  if (!tokens.some(isStrange)) return tokens;
  const clauses = clausesOf(text);
  return inClauses(tokens).flatMap((clause) => {
    const word = clause.find(isStrange);
    if (!word || says(clause, ...wishing)) return clause;
    const said = clauses.find((one) => plainText(one).includes(word.said));
    const heard = said ? aimOf(said) : null;
    const isStory = heard?.aim === 'told' && heard.certainty > likely;
    return isStory ? clause.map((one) => (isStrange(one) ? { ...one, is: 'tell' } : one)) : clause;
  });
}

/** What a request says, as marks and codes. */
export const heard = (text: string, plan: SeenPlan, language: Language): Token[] =>
  [bound, withoutSlips, withHearsay, withNames].reduce(
    (tokens, step) => step(tokens),
    marksIn(withSameDay(withStories(tokensOf(text, plan, language), text)), plan),
  );
