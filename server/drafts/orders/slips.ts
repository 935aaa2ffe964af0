import { ends, isMark, isSameUse, isWhat, type Token } from './token';

/** What may stand between a slip and what was meant: "on Monday, no, make it Tuesday". */
const between = [...ends, 'correct', 'no', 'not', 'rather', 'it', 'put', 'also', 'we'];
const signs = [',', '.'];

/** "Sorry", and a "no" that says nothing about what follows. */
const isTakenBack = (tokens: Token[], at: number) =>
  tokens[at]!.is === 'correct' ||
  (/^(?:no|not)$/.test(tokens[at]!.is) && [at - 1, at + 1].every((each) => isSign(tokens[each])));
const isSign = (token: Token | undefined) => !!token && signs.includes(token.is);

/** What is meant instead stands alone, up to the end of its part: marks, and nothing to do with them. */
function meantFrom(tokens: Token[], from: number): { meant: Token[]; end: number } {
  let at = from;
  while (at < tokens.length && between.includes(tokens[at]!.is)) at += 1;
  const start = at;
  while (at < tokens.length && isMark(tokens[at]!)) at += 1;
  return { meant: tokens.slice(start, at), end: at };
}

/** "On the first day, I mean the last" */
export const withSameDay = (tokens: Token[]): Token[] =>
  tokens.flatMap((token, at) => {
    const isBare =
      token.is === 'ordinal' && (!tokens[at + 1] || signs.includes(tokens[at + 1]!.is));
    if (!isBare) return token;
    const slip = tokens.findLastIndex(({ is }, index) => index < at && is === 'correct');
    const isDay = tokens.some(
      ({ is }, index) => index < slip && is === 'ordinal' && tokens[index + 1]?.is === 'day',
    );
    return isDay ? [token, { is: 'day', said: token.said }] : token;
  });

/** "On Monday, no sorry, Tuesday": who corrects themselves means the later one. */
export function withoutSlips(tokens: Token[]): Token[] {
  const at = tokens.findIndex((_, index) => index > 0 && isTakenBack(tokens, index));
  if (at < 0) return tokens;
  const { meant, end } = meantFrom(tokens, at);
  const said = tokens.slice(0, at);
  const counterpart = (mark: Token) => said.findLastIndex((one) => isSameUse(one, mark));
  // "Drop the castle. Actually, lunch at one" is an order of its own.
  const isOwn = meant.some(isWhat) && meant.some((one) => counterpart(one) < 0);
  const old = meant.length && !isOwn ? counterpart(meant[0]!) : -1;
  if (old < 0) return [...tokens.slice(0, at + 1), ...withoutSlips(tokens.slice(at + 1))];
  while (isSign(said.at(-1))) said.pop();
  const own = meant.map((one) => ({ ...one, case: one.case ?? said[old]!.case }));
  const kept = said.filter(
    (one, index) => index < old || !own.some((other) => isSameUse(one, other)),
  );
  return withoutSlips([...kept.slice(0, old), ...own, ...kept.slice(old), ...tokens.slice(end)]);
}
