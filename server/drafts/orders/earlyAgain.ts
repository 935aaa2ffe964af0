import type { Hour } from './making/when';
import type { Read } from './order';
import { isWhat, says, type Token } from './token';

const [DAWN, NOON] = [300, 720];

/** Whether a message has put something early in the day. */
const isEarly = (before?: Read): boolean =>
  !!before &&
  'orders' in before &&
  before.orders.some(
    (order) =>
      order.do === 'put' &&
      (order.when?.edge === 'first' ||
        order.when?.part === 'forenoon' ||
        order.when?.sun === 'rise'),
  );

/** With these, an hour is of something else. */
const others = ['part', 'sun', 'end', 'tell', 'travel', 'leave', 'they'];

/** "The fountain really early", and then "Tuesday at seven": that is in the morning, too, and "finish by five" or "we fly home at five" isn't. */
export function earlyAgain(own: Token[], before?: Read): Token[] {
  if (!isEarly(before) || own.some(isWhat)) return own;
  // "We only arrive at eleven. Wednesday at seven"
  const sentenceOf = (at: number) => {
    const ends = own.flatMap(({ is }, index) => (is === '.' || is === '??' ? index : []));
    return own.slice(
      (ends.findLast((end) => end < at) ?? -1) + 1,
      ends.find((end) => end > at),
    );
  };
  return own.map((token, index) => {
    if (token.is !== 'hour' || says(sentenceOf(index), ...others)) return token;
    const { at, isExact } = token.value as Hour;
    const isMeant = !isExact && at! >= DAWN && at! < NOON;
    return isMeant ? { ...token, value: { at, isExact: true } } : token;
  });
}
