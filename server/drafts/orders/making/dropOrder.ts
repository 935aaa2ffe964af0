import { partBeside } from './easeOrder';
import { butEnough, countLess, fewerOf } from './howMany';
import { dayNamed } from './once';
import type { Days, Order, What } from '../order';
import { stopsOn } from '../seenPlan';
import { says, ownOf } from '../token';
import { hourIn, keepsFree } from './freeOrder';
import { whatsOf, type Told } from './whatsOf';
import { hourAt, type Hour } from './when';
import { partOf, type Making } from './wishMarks';
import type { Wish } from './wishesOf';

type Drop = Extract<Order, { do: 'drop' }>;

/** "The last stop on Friday" */
function nthOf({ is }: Wish, { message }: Told): number | undefined {
  if (is.includes('first')) return 1;
  if (is.includes('last')) return -1;
  const { is: own, value } = message.find((one) => /^(?:edge|ordinal|figure)$/.test(one.is)) ?? {};
  return own === 'edge' ? (value === 'first' ? 1 : -1) : (value as number | undefined);
}

/** "No museums after five", "no churches after lunch": those before may stay. */
function onlyAfter(what: What[], { message }: Told): Pick<Drop, 'part' | 'from'> {
  const isAny = what.every((one) => typeof one === 'object' && 'kind' in one && !one.nth);
  const own = ownOf(message);
  const { is, value } = own[own.findIndex((token) => token.is === 'after') + 1] ?? {};
  if (!isAny || !says(own, 'after')) return {};
  if (is === 'hour') return { from: hourAt(value as Hour, 'end') };
  return is === 'meal' ? { part: value === 'lunch' ? 'afternoon' : 'evening' } : {};
}

/** "Wednesday is too full", and then "leave out the market": that is on Thursday, and only the last message was about Wednesday. */
function isOfLastDay({ has }: Wish, days: Days, what: What[], { message, plan }: Told): boolean {
  const since = message.findLastIndex(({ is }) => is === '|');
  const isThere = (one: What, on: Days) =>
    typeof one === 'object' &&
    'place' in one &&
    stopsOn(plan, on).some(({ stop }) => stop.key === one.place.key);
  return (
    !!days &&
    !!has.on?.every((step) => typeof step === 'number' && step < since) &&
    what.every((one) => isThere(one, null) && !isThere(one, days))
  );
}

/** "Too many museums", and then "drop the second one": that is said of the last message's museums. */
function isNthOfLast({ has }: Wish, { message }: Told): boolean {
  const since = message.findLastIndex(({ is }) => is === '|');
  const own = message.slice(since + 1);
  const isOld = has.what?.every((step) =>
    typeof step === 'number' ? step < since : step === 'one',
  );
  return !!isOld && says(own, 'figure', 'edge') && !says(own, 'days');
}

/** "No restaurants with long queues" are to be others, and not none. */
function isOfSome(what: What[], { message }: Told): boolean {
  const at = message.findLastIndex(({ is }) => is === 'tables');
  return what.length === 1 && what[0] === 'tables' && message[at + 1]?.is === 'with';
}

/** "Leave out whatever comes after the castle": that of its day, from then on. */
function allBehind(wish: Wish, days: Days, told: Told): Drop | null {
  const [after] = wish.has.what?.includes('all') ? whatsOf(wish.has.after, told, { on: days }) : [];
  const since = after && hourIn(after, days, told);
  if (!after || since == null) return null;
  const on = days ?? dayNamed(told.plan, [{ do: 'keep', days, what: [after] }]);
  const but: What[] = [{ meal: 'lunch' }, { meal: 'dinner' }];
  return { do: 'drop', days: on, what: ['all'], from: since + 1, but };
}

/** Something shall go, or all but what is named. */
export const dropOrder: Making = (wish, said, told) => {
  const behind = allBehind(wish, said, told);
  if (behind) return behind;
  const days = isOfLastDay(
    wish,
    said,
    whatsOf(wish.has.what, { ...told, unclear: [] }, { on: said }),
    told,
  )
    ? null
    : said;
  const left = whatsOf(wish.has.but, told, { on: days });
  const whole = whatsOf(wish.has.what, told, { on: days });
  if (!days && isOfSome(whole, told)) told.unclear.push({ about: 'what' });
  const enough = left.length ? [] : butEnough(whole, told.message);
  const but = [...left, ...enough];
  // "Too many museums on Friday! Bin two of them"
  const count = countLess(told.message);
  const nth = nthOf(wish, told);
  // "Skip something on Thursday"
  const isSome = !!wish.has.what?.includes('stop') && !says(told.message, 'all', 'no');
  const isSecond = isNthOfLast(wish, told);
  // "Two museums are too many, leave only the Prado": how many go is said by what stays.
  const isRest = left.length > 0 && says(told.message, 'only');
  const what = (enough.length ? [] : whole).map((one): What =>
    typeof one !== 'object' || !('kind' in one)
      ? one
      : isRest
        ? { kind: one.kind }
        : {
            ...fewerOf(one, told.message),
            ...(isSome && !one.over && !one.nth && !nth && { count: 1 }),
            ...(count && { count }),
            ...(nth && !one.count && one.kind === 'stop' && { nth }),
            ...(nth && isSecond && { nth, count: undefined }),
          },
  );
  // "No museums on Friday afternoon": one in the morning may stay.
  const isAny = what.every((one) => typeof one === 'object' && 'kind' in one && !one.count);
  const part = partOf(wish) ?? (isAny && what.length ? partBeside(wish, told) : undefined);
  if (!what.length && !but.length) return null;
  // "Only the Colosseum": that day
  const isOfAll = what.every((one) => one === 'all');
  const isOnly = !days && isOfAll && but.length > 0 && says(told.message, 'only');
  return {
    do: 'drop',
    days: isOnly ? dayNamed(told.plan, [{ do: 'keep', days, what: but }]) : days,
    what: what.length ? what : ['all'],
    ...(part ? { part } : onlyAfter(what, told)),
    ...(but.length && { but }),
    ...(keepsFree(told.message) && { isFree: true as const }),
  };
};
