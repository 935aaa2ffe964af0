import type { NamedPlace } from './placeNames';
import { ends, isWhat, type Token } from './token';

const kindOf = ({ is, value }: Token) =>
  is === 'kind' || is === 'kinds' ? (value as string) : undefined;

/** "Drop one of the churches. San Clemente, I think": who names one behind its kind means that one. */
export function withNames(tokens: Token[]): Token[] {
  const at = tokens.findIndex(
    (token, index) =>
      token.is === 'place' &&
      !token.case &&
      index > 1 &&
      ends.includes(tokens[index - 1]!.is) &&
      tokens[index - 1]!.is !== 'and' &&
      (!tokens[index + 1] || ends.includes(tokens[index + 1]!.is)),
  );
  if (at < 0) return tokens;
  const from = tokens.findLastIndex((one, index) => index < at && isWhat(one));
  const kind = tokens[from] && kindOf(tokens[from]!);
  const place = tokens[at]!.value as NamedPlace;
  if (!kind || !place.kinds.includes(kind)) return tokens;
  const named = { ...tokens[at]!, case: tokens[from]!.case };
  return [...tokens.slice(0, from), named, ...tokens.slice(from + 1, at), ...tokens.slice(at + 1)];
}
