import { isMark, isSight, type Token } from './token';

const doings = 'put add move drop no clear free swap turn keep ease cheap other undo'.split(' ');
const wishes = [...doings, 'want', 'can'];
const ofThem = (codes: string[]) => (token: Token) => codes.includes(token.is);

/** From one of these signs to the next. */
function around(tokens: Token[], at: number, signs: string[]): [from: number, to: number] {
  const from = tokens.findLastIndex(({ is }, index) => index < at && signs.includes(is)) + 1;
  // "My colleague says, the fountain …"
  const start = tokens[at + 1]?.is === ',' ? at + 1 : at;
  const to = tokens.findIndex(({ is }, index) => index > start && signs.includes(is));
  return [from, to < 0 ? tokens.length : to];
}

/** "My brother says we should skip the castle, but I'm looking forward to it" */
function contradicted(tokens: Token[], at: number): [from: number, to: number] | null {
  const [from, to] = around(tokens, at, ['.', '??']);
  const but = tokens.findIndex(({ is }, index) => index > at && index < to && is === 'but');
  const answer = tokens.slice(but, to);
  return but > 0 && !answer.some(isMark) && !answer.some(ofThem(doings)) ? [from, to] : null;
}

/**
 * What others say of a sight is told, and asks for nothing: "my colleague says the fountain is prettier at night".
 * Only its name stays, for what follows: "can we go then?" Whoever "says to skip it" has a wish.
 */
export function withHearsay(tokens: Token[]): Token[] {
  const at = tokens.findIndex(ofThem(['saying', 'hearsay']));
  if (at < 0) return tokens;
  const whole = contradicted(tokens, at);
  const [from, to] = whole ?? around(tokens, at, ['.', '??', ',', 'but', 'so', 'because']);
  const clause = tokens.slice(from, to);
  const isWish = !whole && clause.some(ofThem(wishes));
  // "I've heard that one has to pay now"
  const isRumour = tokens[at]!.is === 'hearsay';
  const isTold = clause.some(isSight) ? isRumour || !isWish : isRumour && !isWish;
  const rest = withHearsay(tokens.slice(isTold ? to : at + 1));
  if (!isTold) {
    const isTheirs = tokens[at - 1]?.is === 'they';
    return [...tokens.slice(0, isTheirs ? at - 1 : at), ...rest];
  }
  const names = clause.filter((one) => isSight(one) && !one.case);
  return [...tokens.slice(0, from), { ...tokens[at]!, is: 'hearsay' }, ...names, ...rest];
}
