import { eatOrder as eat } from './eatOrder';
import { freeOrder as free, isOnce, keepsFree } from './freeOrder';
import { countLess, fewerOf } from './howMany';
import { dayNamed } from './once';
import type { Days, Order, Part, Refused, What } from './order';
import { stopsOn } from './seenPlan';
import { says } from './token';
import { whatsOf, type Told } from './whatsOf';
import { hourAt, mealAt } from './when';
import { whenOf } from './whenOf';
import {
  A_BIT,
  hourOf,
  lengthOf,
  mealIn,
  partOf,
  shiftOf,
  valueAt,
  type Making,
} from './wishMarks';
import type { Wish } from './wishesOf';

/** "Add one market" is any. */
const anyOne = (what: What): What =>
  typeof what === 'object' && 'kind' in what && what.count === 1 ? { kind: what.kind } : what;

const put: Making = (wish, days, told) => {
  const { has } = wish;
  const instead = whatsOf(has.instead, told, { on: days });
  const what = whatsOf(has.what, told, { on: null, isNew: true }).map(anyOne);
  const isHotel = has.near?.some(
    (step) => typeof step === 'number' && told.message[step]?.is === 'hotel',
  );
  const [near] = isHotel ? [] : whatsOf(has.near, told, { on: null });
  const hour = hourOf(wish, 'at', told);
  if (what.length === 1 && what[0] === 'tables' && (hour ?? partOf(wish) === 'evening'))
    what[0] = { meal: hour ? mealAt(hour) : 'dinner' };
  const when = whenOf(wish, what, days, told);
  // "The Forum? Do it first, and then the Colosseum": it doesn't come after itself.
  const beside = when?.beside && JSON.stringify(when.beside.what);
  if (what.some((one) => JSON.stringify(one) === beside)) return null;
  const isAnywhere = what.length === 1 && JSON.stringify(what) === '[{"kind":"stop"}]';
  if (when?.sun && (!what.length || isAnywhere)) what.splice(0, 1, { kind: 'viewpoint' });
  if (!what.length) return null;
  const isStanding = what.some(
    (one) =>
      typeof one === 'object' &&
      'place' in one &&
      told.plan.days.some(({ stops }) => stops.some(({ key }) => key === one.place.key)),
  );
  const isMoved = says(told.message, 'anew', 'move', 'turn', 'other');
  const isOpen = !when && !days && !near && !isHotel && !instead.length;
  // "Move the castle", "change the time of lunch"
  if (isOpen && (mealIn(what) || (isMoved && (isStanding || has.what?.includes('own')))))
    told.unclear.push({ about: 'when' });
  return {
    do: 'put',
    days,
    what,
    ...(when && { when }),
    ...(instead.length && { instead }),
    ...(isHotel ? { near: 'hotel' as const } : near && { near }),
  };
};

/** "The last stop on Friday" */
function nthOf({ is }: Wish, { message }: Told): number | undefined {
  if (is.includes('first')) return 1;
  if (is.includes('last')) return -1;
  const { is: own, value } = message.find((one) => /^(?:edge|ordinal|figure)$/.test(one.is)) ?? {};
  return own === 'edge' ? (value === 'first' ? 1 : -1) : (value as number | undefined);
}

const drop: Making = (wish, days, told) => {
  const but = whatsOf(wish.has.but, told, { on: days });
  // "Too many museums on Friday! Bin two of them"
  const count = countLess(told.message);
  const nth = nthOf(wish, told);
  const what = whatsOf(wish.has.what, told, { on: days }).map((one) =>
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

/** "Nothing before ten", "sleep in till ten": a day that begins later needn't change. */
function isAtLeast({ has }: Wish, { message }: Told): boolean {
  const at = has.what?.find((step) => typeof step === 'number') as number;
  return (
    says(message, 'late') ||
    ['before', 'until', '<before'].some((is) =>
      [message[at - 1], message[at + 1]].some((one) => one?.is === is),
    )
  );
}

/** A day's beginning or end, at an hour or by so much. */
const day: Making = (wish, days, told) => {
  const [edge, how] = wish.deed.split(' ') as ['begin' | 'end', string | undefined];
  if (how) {
    const isOpen = how === 'later' && edge === 'begin' && valueAt(wish, 'what', told) === undefined;
    return {
      do: 'day',
      days,
      edge,
      ...(!isOpen && { by: shiftOf(wish, told, 'what') }),
      ...(!days && isOnce(told) && { isOnce: true }),
    };
  }
  const hour = hourOf(wish, 'what', told);
  if (!hour) return null;
  const isGoing = days?.length === 1 && days[0] === told.plan.days.length - 1;
  // "Our train to Prague gets in at noon, so nothing before one"
  const town = told.message.find(({ is }) => is === 'town')?.value;
  const there = told.plan.days.findIndex((one) => one.town === town);
  const isThere = !days && there >= 0;
  if (wish.deed !== 'begins')
    return { do: 'day', days, ends: hourAt(hour, isGoing ? 'visit' : 'end') };
  const isNotBefore = isAtLeast(wish, told);
  return {
    do: 'day',
    days: isThere ? [there] : days,
    begins: hourAt(hour, 'begin'),
    ...(isNotBefore && { isNotBefore }),
    ...(!days && says(told.message, 'each', 'all') && { isEach: true }),
  };
};

/** "Two hours in the museum", "a bit longer at the market" */
const stay: Making = (wish, days, told) => {
  const what = whatsOf(wish.has.what, told, { on: days });
  const isShift = wish.is.some((one) => one === 'later' || one === 'earlier');
  const minutes = lengthOf(wish, told);
  if (!what.length || !(minutes || isShift)) return null;
  const by = (minutes ?? A_BIT) * (wish.is.includes('earlier') ? -1 : 1);
  return { do: 'stay', days, what, ...(isShift ? { by } : { minutes }) };
};

const trip: Making = (wish, _, told) => {
  if (wish.deed !== 'trip on') return { do: 'trip', days: null, by: shiftOf(wish, told, 'what') };
  const value = valueAt<string | number[]>(wish, 'what', told);
  const begins = Array.isArray(value) ? told.plan.days[value[0]!]?.date : value;
  return begins ? { do: 'trip', days: null, begins } : null;
};

const swap: Making = (wish, days, told) => {
  const named = whatsOf(wish.has.what, told, { on: days });
  // "Swap the two museums"
  const what = named.flatMap((one): What[] => {
    if (typeof one !== 'object' || !('kind' in one)) return [one];
    const stops = stopsOn(told.plan, days).filter(({ stop }) => stop.kinds.includes(one.kind));
    return stops.length === 2
      ? stops.map(({ stop: { key, name } }) => ({ place: { key, name } }))
      : [one];
  });
  if (!what.length && days?.length !== 2) return null;
  return { do: 'swap', days, ...(what.length && { what }) };
};

const keep: Making = (wish, days, told) => {
  const what = whatsOf(wish.has.what, told, { on: days });
  const part = partOf(wish);
  return { do: 'keep', days, ...(what.length && { what }), ...(part && { part }) };
};

const makers: Record<string, Making> = {
  put,
  drop,
  keep,
  swap,
  eat,
  free,
  stay,
  trip,
  begin: day,
  end: day,
  begins: day,
  ends: day,
};

/** "Two sights are enough on Friday", and not "skip two things" */
function mostOf({ message }: Told): number | undefined {
  const picked = message.flatMap(({ is, value }) => (is === 'pick' ? (value as What[]) : []));
  const counts = picked.flatMap((one) =>
    typeof one === 'object' && 'kind' in one && one.kind === 'stop' ? (one.count ?? []) : [],
  );
  return says(message, 'drop', 'less', 'busy') ? undefined : counts[0];
}

/** "Could one thing from Monday go to Tuesday?": the other day that is named, and none where several are. */
function givenTo({ message }: Told, days: Days): number | undefined {
  if (!says(message, 'pick') || !says(message, 'from', 'move')) return undefined;
  const others = message
    .flatMap(({ is, value }) => (is === 'days' ? [value as number[]] : []))
    .filter((one) => one.join() !== days?.join());
  return others.length === 1 && others[0]!.length === 1 ? others[0]![0] : undefined;
}

/** "Wednesday morning", of which only the day was heard. */
function partBeside({ has: { on = [] } }: Wish, { message }: Told): Part | undefined {
  const [day, ...more] = on;
  if (typeof day !== 'number' || more.length) return undefined;
  const beside = [message[day + 1], message[day - 1]].find((one) => one?.is === 'part');
  return beside?.value as Part | undefined;
}

/** The order that a wish makes of what was said; null where it makes none. */
export function makeOrder(wish: Wish, days: Days, told: Told): Order | null {
  const [deed = '', like = ''] = wish.deed.split(' ');
  if (deed === 'undo') return { do: 'undo', days: null };
  if (deed === 'refuse') return { do: 'refuse', days: null, why: like as Refused };
  if (deed === 'ease') {
    const isNew = like === 'full' || like === 'indoors';
    const part = partOf(wish) ?? (isNew ? partBeside(wish, told) : undefined);
    const to = like === 'calm' ? givenTo(told, days) : undefined;
    const most = like === 'calm' && to === undefined ? mostOf(told) : undefined;
    const own = { ...(part && { part }), ...(most && { most }), ...(to !== undefined && { to }) };
    return { do: 'ease', days, like: like as 'calm', ...own };
  }
  return makers[deed]?.(wish, days, told) ?? null;
}
