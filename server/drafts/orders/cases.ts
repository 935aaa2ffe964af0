import { ends, endsAt, isSight, isWhat, sights, times, whats, type Token } from './token';

/** What small words can belong to: "before lunch", "until Monday". */
const binds: Record<string, string[]> = {
  before: [...whats, ...times],
  after: [...whats, ...times],
  instead: [...whats, ...times, 'town', 'dish'],
  not: [...whats, ...times, 'town', 'dish'],
  except: [...whats, 'days', 'part'],
  from: [...times, ...sights],
  until: times,
  latest: ['hour'],
  near: [...sights, 'hotel', 'sun'],
  with: sights,
  to: [...sights, 'days', 'tables'],
  toward: [...whats, ...times],
  for: [...sights, 'days', 'tables'],
};
/** These mean something by themselves, too. */
const ownWords = ['not', 'near', 'except'];
/** "Before seeing the castle" */
const between = ['put', 'add', 'see', 'move', 'want', 'we'];

const inTurns = [...ends, ...between, ...sights, 'meal', 'days', 'can'];

/** "First the castle, then the cathedral": the castle before the cathedral. */
function inTurn(tokens: Token[]): Token[] {
  const first = tokens.findIndex(({ is, value }) => is === 'edge' && value === 'first');
  const then = tokens.findIndex(({ is }, at) => is === 'then' && at > first);
  const verb = between.includes(tokens[then + 1]?.is ?? '') ? 1 : 0;
  const next = tokens[then + 1 + verb];
  if (then < 0 || !next || !isWhat(next)) return tokens;
  // "The castle, then the cathedral", and not "lunch at one, then the castle at three"
  const isShort =
    tokens.slice(0, then).filter(isWhat).length === 1 &&
    tokens.every(({ is }) => inTurns.includes(is));
  if (first < 0 && !isShort) return tokens;
  const middle = tokens
    .slice(first + 1, then)
    .filter((one, at) => !ends.includes(one.is) || (first < 0 && at < then - 2));
  const before = { is: 'before', said: 'then' };
  return [
    ...tokens.slice(0, Math.max(first, 0)),
    ...middle,
    before,
    ...tokens.slice(then + 1 + verb),
  ];
}

/** "Can't we see it on Monday?" wants to. */
function withoutPoliteNot(tokens: Token[]): Token[] {
  const from = tokens.findLastIndex(({ is }) => is === 'can');
  const end = tokens.findIndex(({ is }, at) => at > from && ends.includes(is));
  const isPolite = from >= 0 && tokens[end]?.is === '??';
  return isPolite ? tokens.filter(({ is }, at) => is !== 'not' || at < from || at > end) : tokens;
}

/** "Everything but the castle" */
const withExceptions = (tokens: Token[]): Token[] =>
  tokens.map((token, at) => {
    const isAll = tokens.slice(0, at).some(({ is }) => is === 'all' || is === 'rest');
    const next = tokens[at + 1];
    const isLast =
      next && isWhat(next) && (endsAt(tokens, at + 2) || tokens[at + 2]!.is === 'days');
    return token.is === 'but' && isAll && isLast ? { ...token, is: 'except' } : token;
  });

/** "Our train gets in at one, so nothing before that" */
const withThat = (tokens: Token[]): Token[] =>
  tokens.flatMap((token, at) => {
    if (token.is !== 'hour' || token.value !== 'that') return token;
    const known = tokens.slice(0, at).findLast(({ is }) => is === 'hour');
    return known ? { ...known, said: token.said } : { is: 'it', said: token.said };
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
    // "Nach Trastevere", "nach dem Essen"
    if (word === 'toward') return mark.is === 'place' && !mark.isThe ? goal(mark) : 'after';
    // "Start with the castle", "swap the castle with the tower"
    if (word === 'with') return isEdge ? word : says('swap') ? null : goal(mark);
    if (word === 'from' && isSight(mark)) return isEdge ? word : null;
    // "Drop it from Monday" is about that day.
    if (word === 'from' && mark.is === 'days' && says('drop') && !isMoved) return null;
    return word;
  };
}

const isTable = (mark: Token) => (mark.value as { kinds: string[] }).kinds.includes('table');
const isDoing = ({ is, value }: Token) =>
  is === 'meal' || is === 'tables' || (is === 'kind' && doings.includes(value as string));
const doings = ['picnic', 'cafe', 'bar', 'walk', 'shopping'];

/** "Dinner in Trastevere" is near it, and "dinner at Ramiro" is Ramiro in the evening. */
const withWhere = (tokens: Token[]): Token[] =>
  tokens.map((token, at) => {
    const last = tokens[at - 1];
    // "A dinner reservation at Ramiro"
    const next = tokens[tokens[at + 1]?.is === 'tables' ? at + 2 : at + 1];
    const isWhere = (one?: Token) => one?.is === 'place' && !one.case && !!one.isApart;
    if (last && isWhere(token) && isDoing(last) && !isTable(token))
      return { ...token, case: 'near' };
    const isThere = token.is === 'meal' && !token.case && isWhere(next) && isTable(next!);
    return isThere
      ? { ...token, is: 'part', value: token.value === 'dinner' ? 'evening' : 'afternoon' }
      : token;
  });

/** "After eating" is after lunch. */
const asMeal = (mark: Token, word: string | null): Token =>
  mark.is === 'tables' && (word === 'before' || word === 'after')
    ? { ...mark, is: 'meal', value: 'lunch' }
    : mark;

/** "Before", "instead of" and their like as cases of the mark beside them; "<after" stands behind it. */
export function bound(all: Token[]): Token[] {
  const message = withWhere(all);
  const caseOf = caseBy(message);
  const left = withExceptions(inTurn(withoutPoliteNot(withThat(message))));
  const isTimeOff = message.some(({ is }) => is === 'free');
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
    const verb = between.includes(left[at + 1]?.is ?? '') ? 1 : 0;
    // "Rather than go to the castle"
    const skipped = verb && word === 'instead' && left[at + 2]?.is === 'to' ? 2 : verb;
    const next = left[at + 1 + skipped];
    // "The guided tour not" stands behind it, too.
    const isBehind =
      token.is !== word || (word === 'not' && last && isWhat(last) && endsAt(left, at + 1));
    // "Clear for packing", "Thursday off for shopping" only say why.
    const isPurpose =
      next?.is === 'tell' || next?.is === 'they' || (!!next && isSight(next) && isTimeOff);
    if (word === 'for' && isPurpose) at += 1 + skipped;
    else if (isBehind && isFree(last)) last!.case = caseOf(word, last!) ?? undefined;
    // "Don't move lunch" is about what one does.
    else if (!isBehind && isFree(next) && !(word === 'not' && skipped)) {
      made.push({ ...asMeal(next!, word), case: caseOf(word, next!) ?? undefined });
      at += 1 + skipped;
    } else if (ownWords.includes(word)) made.push({ ...token, is: word });
    // In Japanese, "because" is the "from" behind a verb.
    else if (token.is === '<from') made.push({ ...token, is: 'so' });
  }
  return made;
}
