import { ends, isMark, isSight, isWhat, times, typeOf, type Token } from './token';

const links = ['and', ','];

const isRow = (one: Token | undefined, link: Token, next: Token | undefined, isSwap: boolean) =>
  !!one &&
  !!next &&
  links.includes(link.is) &&
  (next.case ?? (link.is === 'and' ? one.case : undefined)) === one.case &&
  ((isSight(one) && isSight(next)) ||
    (isSwap && isWhat(one) && isWhat(next)) ||
    (one.is === next.is && ['days', 'meal', 'part', 'tables'].includes(one.is)));

const wished = ['put', 'add', 'see', 'move', 'want'];
/** "Let's see the castle, the tower we can skip": more follows on the second, and the first has its verb. */
function isNextWish(made: Token[], link: Token, behind: Token | undefined): boolean {
  const from = made.findLastIndex(({ is }) => ends.includes(is)) + 1;
  const isDone = made.slice(from).some(({ is }) => wished.includes(is));
  // "Sick of museums, the gallery can go"
  const isLeftOut = made.slice(from).some(({ is }) => is === 'no') && behind?.is === 'drop';
  // "Drop the castle and the tower put on Monday"
  const isOther =
    made.slice(from).some(({ is }) => is === 'drop') && /^(?:put|move)$/.test(behind?.is ?? '');
  if (link.is === 'and') return isOther;
  return link.is === ',' && (isDone || isLeftOut) && !!behind && !ends.includes(behind.is);
}

/** "Keep only the castle and dinner", and not "only the castle, and dinner at eight" */
function areKept(made: Token[], link: Token, behind: Token | undefined): boolean {
  const from = made.findLastIndex(({ is }) => ends.includes(is)) + 1;
  const isOnly = made.slice(from).some(({ is }) => is === 'only');
  return isOnly && link.is === 'and' && !['hour', 'later', 'earlier'].includes(behind?.is ?? '');
}

/** "Monday and Tuesday" are one mark, and "the castle and the cathedral" stand side by side. */
function inRows(tokens: Token[]): Token[] {
  const made: Token[] = [];
  // "Swap lunch and the castle"
  const isSwap = tokens.some(({ is }) => is === 'swap');
  let isLinked = false;
  for (const [at, token] of tokens.entries()) {
    const [before, next] = [made.at(-1), tokens[at + 1]];
    // "On Saturday, Sunday we need to pack"
    const isOther = token.is === ',' && /^(?:we|they|is|tell|\?)$/.test(tokens[at + 2]?.is ?? '');
    if (
      links.includes(token.is) &&
      !isOther &&
      !isNextWish(made, token, tokens[at + 2]) &&
      isRow(before, token, next, isSwap || areKept(made, token, tokens[at + 2]))
    ) {
      isLinked = true;
      continue;
    }
    const own = isLinked ? { ...token, case: token.case ?? before!.case } : { ...token };
    if (isLinked && own.is === 'days' && typeOf(own) === typeOf(before!))
      before!.value = [...new Set([...(before!.value as number[]), ...(own.value as number[])])];
    else made.push(own);
    isLinked = false;
  }
  return made;
}

/** "The castle and the tower, change": where verbs come last, two that are named side by side change places. */
function asSwap(token: Token, at: number, all: Token[]): Token {
  const [one, and, other] = all.slice(Math.max(0, at - 3), at);
  const areTwo =
    token.is === 'turn' &&
    and?.is === 'and' &&
    [one, other].every((each) => !!each && isWhat(each) && !each.case);
  return areTwo ? { ...token, is: 'swap' } : token;
}

/** "My sister, she always eats at six": who it is about belongs to what is said of them. */
const withTopics = (tokens: Token[]): Token[] =>
  tokens.filter(({ is }, at) => {
    if (is !== ',') return true;
    const from = tokens.findLastIndex((one, index) => index < at && ends.includes(one.is)) + 1;
    // "Because of the kids, at six"
    const isTime = times.includes(tokens[at + 1]?.is ?? '');
    const isTopic =
      from < at && !isTime && tokens.slice(from, at).every((one) => one.is === 'they');
    // "Dinner later on Monday, by half an hour"
    const clause = tokens.slice(from, at).map((one) => one.is);
    const isShift =
      tokens[at + 1]?.is === 'length' &&
      clause.some((one) => one === 'later' || one === 'earlier') &&
      !clause.includes('length') &&
      ends.includes(tokens.slice(at + 2).find((one) => one.is !== 'more')?.is ?? '.');
    return !(isTopic || isShift);
  });

const verbs = 'put add see move drop no swap turn keep free clear'.split(' ');

const whenever = [...times, 'edge', 'sun'];
const beginning = ['there', 'earlier', 'later'];

/** Where verbs come last, each but the last one of a sentence ends a part. */
function endsBehind(tokens: Token[], at: number): boolean {
  const [own, next] = [tokens[at]!, tokens[at + 1]];
  if (!verbs.includes(own.is) || !next || !(isMark(next) || beginning.includes(next.is)))
    return false;
  const end = tokens.findIndex(({ is }, other) => other > at && ends.includes(is));
  const rest = tokens.slice(at + 1, end < 0 ? undefined : end);
  // "Skip the castle, the tower on Monday"
  const isWhole =
    rest.some((one) => isWhat(one) && !one.case) && rest.some(({ is }) => whenever.includes(is));
  return isWhole || rest.some(({ is }) => verbs.includes(is));
}

const staying = ['because', 'and', 'then'];

const changing = ['turn', 'swap', 'drop', 'clear', 'begin', 'end'];
/** "Skip the castle and take us to the tower": only the first part changes something. */
const withoutTo = (part: Token[]): Token[] =>
  part.some(({ is }) => changing.includes(is))
    ? part
    : part.map((one) => (one.case === 'to' && isSight(one) ? { ...one, case: undefined } : one));

/**
 * The parts of a request that may each be an order. "And", "then" and "because" stay at the beginning of theirs, and
 * "so" and "?" at the end.
 */
export function partsOf(tokens: Token[], areVerbsLast: boolean): Token[][] {
  const parts: Token[][] = [[]];
  const all = inRows(withTopics(tokens.map(asSwap)));
  for (const [at, token] of all.entries()) {
    const isEnd = ends.includes(token.is);
    // "We eat at home, so no table": the reason is what stands before.
    const isLate = token.is === 'so' && !parts.at(-1)!.length && parts.length > 1;
    if (isLate) parts.at(-2)!.push(token);
    else if (!isEnd || token.is === '??' || token.is === 'so') parts.at(-1)!.push(token);
    if (isEnd) parts.push(staying.includes(token.is) ? [token] : []);
    else if (areVerbsLast && endsBehind(all, at)) parts.push([]);
  }
  return parts.map(withoutTo).filter((part) => part.some(({ is }) => !ends.includes(is)));
}
