import { countLess, fewerOf } from './howMany';
import { dayNamed } from './once';
import type { What } from '../order';
import { says } from '../token';
import { keepsFree } from './freeOrder';
import { whatsOf, type Told } from './whatsOf';
import { partOf, type Making } from './wishMarks';
import type { Wish } from './wishesOf';

/** "The last stop on Friday" */
function nthOf({ is }: Wish, { message }: Told): number | undefined {
  if (is.includes('first')) return 1;
  if (is.includes('last')) return -1;
  const { is: own, value } = message.find((one) => /^(?:edge|ordinal|figure)$/.test(one.is)) ?? {};
  return own === 'edge' ? (value === 'first' ? 1 : -1) : (value as number | undefined);
}

/** Something shall go, or all but what is named. */
export const dropOrder: Making = (wish, days, told) => {
  const but = whatsOf(wish.has.but, told, { on: days });
  // "Too many museums on Friday! Bin two of them"
  const count = countLess(told.message);
  const nth = nthOf(wish, told);
  const what = whatsOf(wish.has.what, told, { on: days }).map((one): What =>
    typeof one !== 'object' || !('kind' in one)
      ? one
      : {
          ...fewerOf(one, told.message),
          ...(count && { count }),
          ...(nth && !one.count && one.kind === 'stop' && { nth }),
        },
  );
  const part = partOf(wish);
  if (!what.length && !but.length) return null;
  // "Only the Colosseum": that day
  const isOnly = !days && but.length > 0 && says(told.message, 'only');
  return {
    do: 'drop',
    days: isOnly ? dayNamed(told.plan, [{ do: 'keep', days, what: but }]) : days,
    what: what.length ? what : ['all'],
    ...(part && { part }),
    ...(but.length && { but }),
    ...(keepsFree(told.message) && { isFree: true as const }),
  };
};
