import type { Hour } from '../../../orders/making/when';
import type { Read } from '../../../orders/order';
import { says, type Token } from '../../../orders/token';
import type { Fact } from './fact';

const HALF_A_DAY = 720;

/** Beside a day or an hour, these name nothing else that they could be of. */
const light = 'correct days hour part not no it is we they to begin only tell put ? , .'.split(' ');

/** What is named, without the Friday of "Thursday, not Friday", and the one of "the 11.15 one". */
const named = (tokens: Token[], mark: string): Token[] =>
  tokens.filter(({ is }, at) => {
    const before = tokens[at - 1]?.is;
    return is === mark && before !== 'not' && (mark !== 'hour' || before !== 'hour');
  });

/** "At two" instead of four is in the afternoon. */
const hourLike = ({ at, isExact }: Hour, said: number): number => {
  const later = at + HALF_A_DAY;
  return isExact || Math.abs(at - said) <= Math.abs(later - said) ? at : later;
};

/** "Oops, it's Thursday", "actually at two": what the last message has told, on its new day or at its new hour. */
export function corrected(read: Read, earlier: Fact[]): Fact[] {
  const tokens = read.said.flat();
  // "It's been moved to Tuesday" is nothing else either.
  const isOpen = 'ask' in read && read.ask.about === 'what';
  const isMeant = !!read.isInstead || isOpen || says(tokens, 'correct');
  const [fact, ...more] = earlier;
  if (!fact || more.length || !isMeant) return [];
  if (!tokens.every(({ is }) => light.includes(is))) return [];
  const days = named(tokens, 'days').map(({ value }) => value as number[]);
  const hours = named(tokens, 'hour').map(({ value }) => hourLike(value as Hour, fact.said));
  const [[on = fact.on] = [], at = fact.said] = [days[0], hours[0]];
  // "At three", and then "no, in the afternoon": that is so already.
  if (!days.length && !hours.length) return says(tokens, 'part') ? [fact] : [];
  if (days.length > 1 || hours.length > 1) return [];
  const by = at - fact.said;
  const { before: _old, ...before } = fact;
  return [
    { ...fact, before, on, said: at, at: fact.at + by, ...(fact.to && { to: fact.to + by }) },
  ];
}

/** The same told anew: the flight lands at five now, and not at three. */
export const isToldAnew = (facts: Fact[], earlier: Fact[]): boolean =>
  facts.some(({ is, on, said }) =>
    earlier.some((fact) => fact.is === is && (fact.on !== on || fact.said !== said)),
  );
