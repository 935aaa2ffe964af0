import type { Step } from '../net/listen';
import { isSight, says, type Token } from '../token';
import { isDeed } from './wishesOf';

const others = 'no not instead rather or swap turn with drop than less between'.split(' ');
const isThing = ({ is, isA }: Token) => !!isA && /^(?:kind|place|dish)$/.test(is);

/** "A stadium tour for my husband and a spa for me": both are wanted, where only one of them was heard. */
export function bothWanted(steps: Step[], message: Token[]): Step[] {
  const since = message.findLastIndex(({ is }) => is === '|');
  const own = message.slice(since + 1);
  const [one, other, ...more] = message.flatMap((token, at) =>
    at > since && isThing(token) ? at : [],
  );
  const [deed, what] = steps;
  const isHeard = (deed === 'put' || deed === 'eat') && (what === one || what === other);
  if (other === undefined || more.length || !isHeard || steps.filter(isDeed).length > 1)
    return steps;
  const left = what === one ? other : one!;
  const before = message.slice(0, other).findLast(({ is }) => is !== '-');
  if (before?.is !== 'and' || steps.includes(left) || says(own, ...others)) return steps;
  const on = steps.indexOf('on');
  return [...steps, 'put', left, ...(on < 0 ? [] : steps.slice(on, on + 2))];
}

/** "Take out the Pergamon and put in street art", heard as a place instead of itself. */
export function notItself(steps: Step[], message: Token[]): Step[] {
  const [deed, one, link, other, next, what, ...more] = steps;
  if (deed !== 'put' || link !== 'instead' || one !== other || typeof one !== 'number')
    return steps;
  if (next === 'put' && what !== undefined) return ['put', what, 'instead', one, ...more];
  const since = message.findLastIndex(({ is }) => is === '|');
  const isOther = (token: Token, at: number) => at > since && at !== one && isSight(token);
  const [named, ...others] = message.flatMap((token, at) => (isOther(token, at) ? at : []));
  return ['put', others.length ? one : (named ?? 'stop'), ...steps.slice(2)];
}
