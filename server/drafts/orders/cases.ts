import { ends, endsAt, isSight, isWhat, sights, times, whats, type Token } from './token';

/** What small words can belong to: "before lunch", "until Monday". */
const binds: Record<string, string[]> = {
  before: [...whats, ...times],
  after: [...whats, ...times],
  instead: [...whats, ...times, 'town', 'dish', 'edge'],
  not: [...whats, ...times, 'town', 'dish'],
  except: [...whats, 'days', 'part', 'dish'],
  from: [...times, ...sights],
  until: times,
  starts: times,
  latest: ['hour'],
  near: [...sights, 'hotel', 'sun'],
  at: [...sights, 'hotel', 'sun'],
  with: sights,
  to: [...sights, 'days', 'tables'],
  toward: [...whats, ...times],
  for: [...sights, 'days', 'tables'],
};
/** These mean something by themselves, too. */
const ownWords = ['not', 'near', 'except'];
/** "Before seeing the castle" */
const between = ['put', 'add', 'see', 'move', 'want', 'we'];

const isBeside = (token: Token | undefined) => /^<(?:before|after)$/.test(token?.is ?? '');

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
    tokens.every(({ is }) => inTurns.includes(is)) &&
    // "The castle on Saturday, then the cathedral on Sunday"
    tokens.filter(({ is }) => is === 'days').length < 2;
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

const polite = ['want', 'can', 'rather', 'praise', 'good', 'it', 'is', 'we', 'put', 'ask', ','];
/** "It would be great if dinner was at eight" doesn't depend on anything. */
function withoutPoliteIf(tokens: Token[]): Token[] {
  const at = tokens.findIndex(({ is }) => is === 'if');
  const from = tokens.findLastIndex(({ is }, index) => index < at && /^[.?]+$/.test(is)) + 1;
  const opening = tokens.slice(from, Math.max(at, from));
  const isPolite =
    opening.some(({ is }) => is === 'want' || is === 'can') &&
    opening.every(({ is }) => polite.includes(is));
  return isPolite ? [...tokens.slice(0, from), ...tokens.slice(at + 1)] : tokens;
}

/** "Everything but the castle" */
const withExceptions = (tokens: Token[]): Token[] =>
  tokens.map((token, at) => {
    const isAll = tokens.slice(0, at).some(({ is }) => is === 'all' || is === 'rest');
    const next = tokens[at + 1];
    const isLast =
      next && isWhat(next) && (endsAt(tokens, at + 2) || tokens[at + 2]!.is === 'days');
    // "Todo menos Piazza Navona"
    const isBut = token.is === 'but' || (token.is === 'less' && next?.is === 'place');
    return isBut && isAll && isLast ? { ...token, is: 'except' } : token;
  });

/** "The castle at nine, the tower after that": what stands before the part in which it is said. */
function lastNamed(tokens: Token[], at: number): Token | undefined {
  const from = tokens.findLastIndex(({ is }, index) => index < at && ends.includes(is)) + 1;
  const end = tokens.findIndex(({ is }, index) => index > at && ends.includes(is));
  const clause = tokens.slice(from, end < 0 ? undefined : end);
  const isNext = clause.some((one) => isWhat(one) && !one.case);
  return isNext ? tokens.slice(0, from).findLast((one) => isWhat(one) && !one.case) : undefined;
}

/** "Our train gets in at one, so nothing before that" */
const withThat = (tokens: Token[]): Token[] =>
  tokens.flatMap((token, at) => {
    const isThen = (token.is === 'then' || token.is === 'after') && endsAt(tokens, at + 1);
    const isThat = token.is === 'hour' && token.value === 'that';
    // "The castle at nine and lunch after it"
    const isIt = token.is === 'it' && /^(?:before|after)$/.test(tokens[at - 1]?.is ?? '');
    const named = isThen || isThat || isIt ? lastNamed(tokens, at) : undefined;
    if (named) return isThen ? [{ is: 'after', said: token.said }, named] : named;
    // "From three on nothing after that" names its hour once.
    const that = tokens.findIndex(({ value }, index) => index > at && value === 'that');
    const isSaid = that > at && !tokens.slice(at, that).some(({ is }) => ends.includes(is));
    if (!isThat) return token.is === 'hour' && isSaid ? [] : token;
    const before = tokens.slice(0, at);
    const known =
      before.findLast(({ is }) => is === 'hour') ??
      before.findLast(({ is }) => is === 'sun' || is === 'part');
    return known ? { ...known, said: token.said } : { is: 'it', said: token.said };
  });

const leavingOut = ['drop', 'no', 'not'];
const telling = ['so', 'because', 'tell', 'busy', 'dear'];
const doing = ['put', 'add', 'move', 'want', 'turn', 'swap', 'keep', 'free', 'can'];
/** "Drop the castle, the tower instead", where "instead" belongs to what stands before it. */
function leftOut(made: Token[]): number {
  const verb = made.findLastIndex(({ is }) => !ends.includes(is) && is !== 'it');
  const what = made[verb - 1];
  const isLeftOut = !!what && leavingOut.includes(made[verb]!.is) && isSight(what) && !what.case;
  if (isLeftOut) return verb - 1;
  // "Drop the castle, in its place the tower"
  const last = made[verb];
  if (what && leavingOut.includes(what.is) && isSight(last!) && !last!.case) return verb;
  // "I've been up the tower, so the garden in its place": why it isn't wanted may stand between.
  const named = made.findLastIndex((one) => isSight(one) && !one.case);
  const reason = made.slice(named + 1).map(({ is }) => is);
  const isTold =
    reason.some((is) => telling.includes(is)) && !reason.some((is) => doing.includes(is));
  return isTold ? named : -1;
}

const than = ['rather', 'more', 'other'];
/** What stands behind "the dinner that we have on Monday" */
const having = ['put', 'add', 'see', 'askFirst', ...times];

/** "Rather the castle than the tower", and in Spanish and French the same word tells why, or says nothing. */
const withThan = (tokens: Token[]): Token[] =>
  tokens.flatMap((token, at) => {
    if (token.is !== 'than') return token;
    const from = tokens.findLastIndex(({ is }, index) => index < at && ends.includes(is)) + 1;
    const before = tokens.slice(from, at);
    if (before.some(({ is }) => than.includes(is))) return { ...token, is: 'instead' };
    const isReason = from === at ? at > 0 : before.some(isWhat);
    const next = tokens[at + 1]?.is ?? '';
    return isReason && (from === at || !having.includes(next))
      ? { ...token, is: 'because', by: 'than' }
      : [];
  });

const changing =
  'want can put add move drop no free clear swap turn keep ease cheap other rather'.split(' ');

/** "Better at noon, que la paella por la noche es pesada": a reason may name anything, and asks for none of it. */
function withoutWhy(tokens: Token[]): Token[] {
  const at = tokens.findIndex(
    (one, index) => one.by === 'than' && one.is === 'because' && tokens[index - 1]?.is === ',',
  );
  if (at < 2) return tokens;
  const end = tokens.findIndex(({ is }, index) => index > at && ['.', ',', '??'].includes(is));
  const to = end < 0 ? tokens.length : end;
  const rest = withoutWhy(tokens.slice(to));
  const isAsked = tokens.slice(at, to).some(({ is }) => changing.includes(is));
  return [...tokens.slice(0, isAsked ? to : at), ...rest];
}

const limits = new Map([
  ['before', 'from'],
  ['after', 'latest'],
  ['toward', 'latest'],
]);
/** "No dinner before nine" is at nine or later, and "not after" at the latest. */
function withNotBefore(tokens: Token[]): Token[] {
  const not = tokens.findIndex(({ is }) => is === 'no' || is === 'not');
  const before = tokens.findIndex(({ is }, at) => limits.has(is) && at > not);
  const between = tokens.slice(not + 1, before);
  // "No dinner before nine", "the castle not before nine"
  const named = between.length ? between : tokens.slice(Math.max(not - 1, 0), not);
  const isSaid = not >= 0 && tokens[before + 1]?.is === 'hour' && named.filter(isWhat).length === 1;
  if (!isSaid || between.some((one) => ends.includes(one.is))) return tokens;
  return tokens.flatMap((one, at) =>
    at === not ? [] : at === before ? { ...one, is: limits.get(one.is)! } : one,
  );
}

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
    if (mark.is === 'sun' || word === 'starts') return null;
    if (word === 'to' || word === 'for') return goal(mark);
    // "Bei Ramiro" in German, and "bei der Kathedrale"
    if (word === 'at') return mark.is === 'place' && isTable(mark) ? null : 'near';
    // "Nach Trastevere", "nach dem Essen"
    if (word === 'toward')
      return mark.is === 'place' && !mark.isThe && !says('free') ? goal(mark) : 'after';
    // "Start with the castle", "swap the castle with the tower"
    if (word === 'with') return says('swap') ? null : isEdge ? word : goal(mark);
    if (word === 'from' && isSight(mark)) return isEdge ? word : null;
    // "Anything but Italian"
    if (word === 'except' && mark.is === 'dish') return 'not';
    // "Drop it from Monday" is about that day.
    const isSpan = isMoved && says('to', 'toward', 'until', '<until', 'move');
    if (word === 'from' && mark.is === 'days' && says('drop') && !isSpan) return null;
    return word;
  };
}

const isTable = (mark: Token) => (mark.value as { kinds: string[] }).kinds.includes('table');
const isDoing = ({ is, value }: Token) =>
  is === 'meal' || is === 'tables' || (is === 'kind' && doings.includes(value as string));
const doings = ['picnic', 'cafe', 'bar', 'walk', 'shopping'];

/** "Dinner in Trastevere" is near it, and "dinner at Ramiro" is Ramiro in the evening. */
const withWhere = (tokens: Token[]): Token[] => {
  const isChanged = tokens.some(({ is }) => is === 'swap' || is === 'turn');
  return tokens.map((token, at) => {
    const last = tokens[at - 1];
    // "Dinner on Wednesday in Trastevere"
    const doing = tokens.findLast(
      ({ is }, index) => index < at && !times.includes(is) && is !== 'dish',
    );
    // "A dinner reservation at Ramiro"
    const next = tokens[tokens[at + 1]?.is === 'tables' ? at + 2 : at + 1];
    // In Japanese, "near" and "not" stand behind it.
    const isWhere = (one?: Token) =>
      one?.is === 'place' &&
      !one.case &&
      !!one.isApart &&
      !tokens[tokens.indexOf(one) + 1]?.is.startsWith('<');
    if (doing && isWhere(token) && isDoing(doing) && !isTable(token))
      return { ...token, case: 'near' };
    // "Ramiro for lunch"
    const of = last?.is === 'for' ? tokens[at - 2] : undefined;
    const isAt = (isWhere(next) && isTable(next!)) || (of?.is === 'place' && !isChanged);
    // "Ramiro on Monday, dinner", where no word stands before the meal
    const table = tokens.findLastIndex((one, index) => index < at && one.is === 'place');
    const isItsMeal =
      !isChanged &&
      table >= 0 &&
      !tokens[table]!.case &&
      isTable(tokens[table]!) &&
      tokens.slice(table + 1, at).every(({ is }) => is === 'to' || times.includes(is));
    const isThere = token.is === 'meal' && !token.case && (isAt || isItsMeal);
    return isThere
      ? { ...token, is: 'part', value: token.value === 'dinner' ? 'evening' : 'afternoon' }
      : token;
  });
};

/** "After eating" is after the meal that was named, or after lunch. */
const asMeal = (mark: Token, word: string | null, before: Token[]): Token =>
  mark.is === 'tables' && /^(?:before|after|toward)$/.test(word ?? '')
    ? { ...mark, is: 'meal', value: before.findLast(({ is }) => is === 'meal')?.value ?? 'lunch' }
    : mark;

/** "20時から" is when dinner is, and from when on an evening is free or a day begins. */
function startOf(tokens: Token[], at: number): string {
  const last = tokens[at - 1];
  // "The castle, from ten": what it is about may stand before a comma.
  const isTopic = (index: number) =>
    tokens[index]!.is === ',' && isWhat(tokens[index - 1] ?? tokens[index]!);
  const from =
    tokens.findLastIndex(({ is }, index) => index < at && ends.includes(is) && !isTopic(index)) + 1;
  const end = tokens.findIndex(({ is }, index) => index > at && ends.includes(is));
  const clause = tokens.slice(from, end < 0 ? undefined : end);
  const says = (...codes: string[]) => clause.some(({ is }) => codes.includes(is));
  // "From ramen to tempura"
  const isTurned =
    last?.is === 'hour'
      ? tokens[at + 1]?.is === 'hour'
      : last?.is === 'dish' || (last && isSight(last));
  if (isTurned && says('turn', 'swap') && tokens[at + 2]?.is !== '<until') return 'instead';
  const isWhen = last?.is === 'hour' && !says('free', 'clear', 'no', 'begin');
  return isWhen && clause.some(isWhat) ? 'starts' : 'from';
}

/** "Change the sushi place on Tuesday" wants no sushi, and "change dinner to the sushi place" does. */
function isOldDish(tokens: Token[], at: number): boolean {
  const from = tokens.findLastIndex(({ is }, index) => index < at && ends.includes(is)) + 1;
  const end = tokens.findIndex(({ is }, index) => index > at && ends.includes(is));
  const before = tokens.slice(from, at).map(({ is }) => is);
  const after = tokens.slice(at + 1, end < 0 ? undefined : end).map(({ is }) => is);
  const isTurned = before.at(-1) === 'turn' || after.some((is) => turning.includes(is));
  return (
    !!tokens[at]!.isThe &&
    isTurned &&
    !before.some((is) => ['meal', 'tables', 'dish', 'to'].includes(is)) &&
    !after.includes('dish')
  );
}
const turning = ['turn', 'swap', 'other'];

/** "Before", "instead of" and their like as cases of the mark beside them; "<after" stands behind it. */
export function bound(all: Token[]): Token[] {
  const message = withWhere(withNotBefore(withoutWhy(withThan(all))));
  const caseOf = caseBy(message);
  const left = withExceptions(inTurn(withoutPoliteNot(withoutPoliteIf(withThat(message)))));
  const isTimeOff = message.some(({ is }) => is === 'free');
  const made: Token[] = [];
  for (let at = 0; at < left.length; at += 1) {
    const token = left[at]!;
    if (token.is === 'dish' && isOldDish(left, at)) {
      made.push({ ...token, case: 'not' });
      continue;
    }
    const word = token.is === '<starts' ? startOf(left, at) : token.is.replace('<', '');
    const can = binds[word];
    // "At seven, at the latest"
    if (word === 'latest' && made.at(-1)?.is === ',' && made.at(-2)?.is === 'hour') made.pop();
    const last = made.at(-1);
    // "Fish, no thanks, something Italian"
    if (token.is === 'no' && last?.is === 'dish' && endsAt(left, at + 1)) {
      made.push({ ...made.pop()!, case: 'not' });
      continue;
    }
    // "No fish, something Italian"
    if (token.is === 'no' && left[at + 1]?.is === 'dish') {
      made.push({ ...left[at + 1]!, case: 'not' });
      at += 1;
      continue;
    }
    // "Before dinner, not after"
    const isOnlyContrast = token.is === 'not' && /^(?:before|after)$/.test(left[at + 1]?.is ?? '');
    if (isOnlyContrast && endsAt(left, at + 2)) {
      at += 1;
      continue;
    }
    // "In the evening rather than after lunch"
    const isWhenBefore =
      word === 'instead' && /^(?:before|after|for)$/.test(left[at + 1]?.is ?? '');
    if (isWhenBefore && left[at + 2]?.is === 'meal' && endsAt(left, at + 3)) {
      at += 2;
      continue;
    }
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
      token.is !== word ||
      // "At ten at the latest"
      (word === 'latest' && !isFree(next)) ||
      (word === 'not' && last && isWhat(last) && endsAt(left, at + 1));
    // "Clear for packing", "Thursday off for shopping" only say why.
    const isPurpose =
      /^(?:tell|they|late|free)$/.test(next?.is ?? '') || (!!next && isSight(next) && isTimeOff);
    if ((word === 'for' || (token.is === 'to' && isTimeOff)) && isPurpose) at += 1 + skipped;
    // "Keep Saturday free for Wimbledon"
    else if (word === 'for' && isTimeOff && left[at + 1]?.is === '?')
      while (left[at + 1]?.is === '?') at += 1;
    else if (isBehind && isFree(last))
      made.push({ ...asMeal(made.pop()!, word, made), case: caseOf(word, last!) ?? undefined });
    else if (token.is === '<instead' && next && isSight(next) && leftOut(made) >= 0) {
      made.length = leftOut(made) + 1;
      made.push({ ...made.pop()!, case: 'instead' });
    }
    // "Don't move lunch" is about what one does.
    // "别在大教堂之前去城堡" isn't about the cathedral alone.
    else if (
      !isBehind &&
      isFree(next) &&
      !(word === 'not' && (skipped || isBeside(left[at + 2])))
    ) {
      made.push({ ...asMeal(next!, word, made), case: caseOf(word, next!) ?? undefined });
      at += 1 + skipped;
    } else if (ownWords.includes(word)) made.push({ ...token, is: word });
    // In Japanese, "because" is the "from" behind a verb.
    else if (/^<(?:from|starts)$/.test(token.is) && last?.case !== 'from')
      made.push({ ...token, is: 'so' });
  }
  return made;
}
