import type { Step } from '../net/listen';
import { says, type Token } from '../token';

/** Beside these, something else is said of the day. */
const light =
  /^(?:days|town|part|meal|only|until|after|begin|free|not|no|we|want|see|put|can|to|day|stops?|for|in|is|it|so|and|there|tell|number|[.,])$/;

/**
 * "Nothing until after lunch on Tuesday", "only something in the morning on the last day": what is left of that day is free.
 * Null where no part of a day is all that they want of it.
 */
export function partOnly(message: Token[]): Step[] | null {
  const since = message.findLastIndex(({ is }) => is === '|');
  const own = message.slice(since + 1).filter(({ is }) => is !== '-');
  const at = (mark: string) => message.findIndex(({ is }, nth) => nth > since && is === mark);
  const day = at('days') < 0 ? at('town') : at('days');
  if (day < 0 || !own.every(({ is }) => light.test(is))) return null;
  const parts = own.flatMap(({ is, value }) => (is === 'part' ? (value as string) : []));
  const lunch = own.findIndex(({ is, value }) => is === 'meal' && value === 'lunch');
  const isAfter = own[lunch - 1]?.is === 'after';
  const isLate =
    isAfter && (says(own, 'begin', 'only') || (says(own, 'until') && says(own, 'free')));
  if (isLate || (says(own, 'only') && !says(own, 'free') && parts.join() === 'afternoon'))
    return ['free', 'forenoon', 'on', day];
  // "Only mornings and evenings in Seville, it's forty degrees"
  const isCool = /^(?:forenoon|evening)(?:,(?:forenoon|evening))?$/.test(parts.join());
  const isEarly =
    (isCool && parts.includes('forenoon')) || (own[lunch - 1]?.is === 'until' && !parts.length);
  return isEarly && says(own, 'only') && !says(own, 'free', 'begin')
    ? ['free', 'afternoon', 'on', day]
    : null;
}
