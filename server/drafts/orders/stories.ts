import { aimOf } from '../../../src/sentences/aims/aimOf';
import { isOrdinaryWord } from '../../planner/words/ordinaryWords';
import { plainText } from '../../planner/words/plainText';
import { says, wishing } from './asides';
import { isMark, isStrange, type Token } from './token';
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

const toldBy = [
  'kind',
  'kinds',
  'is',
  'not',
  'the',
  'a',
  'of',
  'to',
  'for',
  'with',
  'from',
  'in',
  '',
];
const within = ['the', 'a', 'of', ...signs];

/**
 * "Water lilies bore me to tears": a name is one row of strange words, and where they stand apart, a whole
 * sentence is told. Not one that could ask for anything, or that says when.
 */
function isSentence(clause: Token[]): boolean {
  const own = clause.filter(({ is }) => !within.includes(is));
  const rows = own.filter((one, at) => isStrange(one) && !(own[at - 1] && isStrange(own[at - 1]!)));
  return (
    rows.length > 1 &&
    own.every((one) => isStrange(one) || toldBy.includes(one.is)) &&
    isStrange(own.find(({ is }) => is !== '')!)
  );
}

/** "Can't go to Japan and not have sushi" */
function isMust(clause: Token[]): boolean {
  const [not, and] = [clause.findIndex(({ is }) => is === 'not'), clause.findIndex(isAnd)];
  const first = clause.slice(0, and);
  return (
    not >= 0 &&
    not < and &&
    first.some((one) => isStrange(one) || one.is === 'town') &&
    says(clause.slice(and, and + 3), 'not', 'no')
  );
}
const isAnd = ({ is }: Token) => is === 'and';

const whenever = ['weekday', 'part', 'day', 'ordinal', 'ahead', 'month', 'hour'];
/** "The Pergamon on Tuesday" names what nobody knows, and when it shall be. */
const isNamedWhen = (clause: Token[]): boolean =>
  clause.some(({ is }) => whenever.includes(is)) &&
  clause.every((one) => isStrange(one) || [...whenever, ...within, ''].includes(one.is));

const asking = [
  ...wishing,
  ...'put see no not keep free ease less more cheap dear other rather full walk'.split(' '),
];
/** "I'm a student and broke" has nothing that could be wanted, and no word that could be a name. */
const isBesidePoint = (clause: Token[], language: Language): boolean =>
  clause.filter(({ is }) => !within.includes(is)).length > 1 &&
  !says(
    clause,
    ...asking,
    'begin',
    'end',
    'earlier',
    'later',
    'indoors',
    'swap',
    'if',
    'ask',
    'askFirst',
  ) &&
  !clause.some((one) => isMark(one) || /^(?:weekday|number|town)$/.test(one.is)) &&
  clause.every((one) => !isStrange(one) || isOrdinaryWord(one.said, language));

/** "We have to leave for Heathrow at three": where one goes then is no part of the plan. */
function withoutGoal(tokens: Token[]): Token[] {
  const leave = tokens.findIndex(({ is }) => is === 'leave' || is === 'travel');
  const to = tokens.findIndex(
    ({ is }, at) => at > leave && leave >= 0 && /^(?:for|to|toward)$/.test(is),
  );
  const from = tokens[to + 1]?.is === 'the' ? to + 2 : to + 1;
  if (to < 0 || to > leave + 2 || !isStrange(tokens[from] ?? tokens[to]!)) return tokens;
  const end = tokens.findIndex((one, at) => at > from && !isStrange(one));
  return [...tokens.slice(0, to), ...(end < 0 ? [] : tokens.slice(end))];
}

/** What sounds like a story may hold any word: "my son falls asleep at the table". */
export function withStories(given: Token[], text: string, language: Language): Token[] {
  const tokens = withoutGoal(given);
  if (!tokens.some((one) => isStrange(one) || one.is === 'town')) return tokens;
  const clauses = clausesOf(text);
  const all = inClauses(tokens);
  const asTold = (clause: Token[]) =>
    clause.map((one) => (isStrange(one) ? { ...one, is: 'tell' } : one));
  return all.flatMap((clause) => {
    if (isMust(clause))
      return clause.map((one) => (signs.includes(one.is) ? one : { ...one, is: 'tell' }));
    const word = clause.find(isStrange);
    if (!word || says(clause, ...wishing) || isNamedWhen(clause)) return clause;
    if (all.length > 1 && (isSentence(clause) || isBesidePoint(clause, language)))
      return asTold(clause);
    const said = clauses.find((one) => plainText(one).includes(word.said));
    const heard = said ? aimOf(said) : null;
    return heard?.aim === 'told' && heard.certainty > likely ? asTold(clause) : clause;
  });
}
