import { ends, endsAt, isSight, isWhat, sights, times, whats, type Token } from './token';

/** What small words can belong to: "before lunch", "until Monday". */
const binds: Record<string, string[]> = {
  before: [...whats, ...times],
  after: [...whats, ...times],
  instead: [...whats, ...times, 'town'],
  not: [...whats, ...times, 'town'],
  except: [...whats, 'days', 'part'],
  from: [...times, ...sights],
  until: times,
  latest: ['hour'],
  near: [...sights, 'hotel', 'sun'],
  with: sights,
  to: [...sights, 'days', 'tables'],
  for: [...sights, 'days', 'tables'],
};
/** These mean something by themselves, too. */
const ownWords = ['not', 'near', 'except'];
/** "Before seeing the castle" */
const between = ['put', 'add', 'see', 'move', 'want', 'we'];

/** "First the castle, then the cathedral": the castle before the cathedral. */
function inTurn(tokens: Token[]): Token[] {
  const first = tokens.findIndex(({ is, value }) => is === 'edge' && value === 'first');
  const then = tokens.findIndex(({ is }, at) => is === 'then' && at > first);
  const verb = between.includes(tokens[then + 1]?.is ?? '') ? 1 : 0;
  const next = tokens[then + 1 + verb];
  if (first < 0 || then < 0 || !next || !isWhat(next)) return tokens;
  const middle = tokens.slice(first + 1, then).filter((one) => !ends.includes(one.is));
  const before = { is: 'before', said: 'then' };
  return [...tokens.slice(0, first), ...middle, before, ...tokens.slice(then + 1 + verb)];
}

/** "Can't we see it on Monday?" wants to. */
const withoutPoliteNot = (tokens: Token[]): Token[] => {
  const isPolite = tokens.some(({ is }) => is === 'can') && tokens.some(({ is }) => is === '??');
  return isPolite ? tokens.filter(({ is }) => is !== 'not') : tokens;
};

/** "Everything but the castle" */
const withExceptions = (tokens: Token[]): Token[] =>
  tokens.map((token, at) => {
    const isAll = tokens.slice(0, at).some(({ is }) => is === 'all' || is === 'rest');
    const next = tokens[at + 1];
    const isLast =
      next && isWhat(next) && (endsAt(tokens, at + 2) || tokens[at + 2]!.is === 'days');
    return token.is === 'but' && isAll && isLast ? { ...token, is: 'except' } : token;
  });

/** What a small word makes of its mark, which depends on the verb; null, where it changes nothing. */
function caseBy(message: Token[]) {
  const says = (...codes: string[]) => message.some(({ is }) => codes.includes(is));
  const isEdge = says('begin', 'end');
  const isChanged = says('turn', 'swap', 'drop', 'clear');
  const isMoved = message.filter(({ is }) => is === 'days').length > 1;
  // "Replace it with the castle", "swap it for the castle", "from Monday to Tuesday"
  const goal = (mark: Token) =>
    (mark.is === 'days' ? isMoved : isChanged && isSight(mark)) ? 'to' : null;
  return (word: string, mark: Token): string | null => {
    if (mark.is === 'sun') return null;
    if (word === 'to' || word === 'for') return goal(mark);
    // "Start with the castle", "swap the castle with the tower"
    if (word === 'with') return isEdge ? word : says('swap') ? null : goal(mark);
    if (word === 'from' && isSight(mark)) return isEdge ? word : null;
    return word;
  };
}

/** "Before", "instead of" and their like as cases of the mark beside them; "<after" stands behind it. */
export function bound(message: Token[]): Token[] {
  const caseOf = caseBy(message);
  const left = withExceptions(inTurn(withoutPoliteNot(message)));
  const made: Token[] = [];
  for (let at = 0; at < left.length; at += 1) {
    const token = left[at]!;
    const word = token.is.replace('<', '');
    const can = binds[word];
    const last = made.at(-1);
    if (!can) {
      made.push(token);
      continue;
    }
    const isFree = (mark: Token | undefined) => !!mark && !mark.case && can.includes(mark.is);
    const skipped = between.includes(left[at + 1]?.is ?? '') ? 1 : 0;
    const next = left[at + 1 + skipped];
    // "The guided tour not" stands behind it, too.
    const isBehind =
      token.is !== word || (word === 'not' && last && isWhat(last) && endsAt(left, at + 1));
    if (isBehind && isFree(last)) last!.case = caseOf(word, last!) ?? undefined;
    // "Don't move lunch" is about what one does.
    else if (!isBehind && isFree(next) && !(word === 'not' && skipped)) {
      made.push({ ...next!, case: caseOf(word, next!) ?? undefined });
      at += 1 + skipped;
    } else if (ownWords.includes(word)) made.push({ ...token, is: word });
    // "Clear for packing" only says why.
    else if (word === 'for' && next?.is === 'tell') at += 1;
  }
  return made;
}
