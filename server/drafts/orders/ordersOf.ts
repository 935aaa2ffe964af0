import { dayNamed } from './once';
import type { Days, Meal, Order, Part, Refused, What, When } from './order';
import type { NamedPlace } from './placeNames';
import { stopsOn } from './seenPlan';
import { hourAt, mealAt, type Hour, type Use } from './when';
import { says } from './token';
import { whatsOf, type Told } from './whatsOf';
import type { Step } from './net/listen';
import type { Wish } from './wishesOf';

const parts: Part[] = ['forenoon', 'afternoon', 'evening'];
const HOUR = 60;

/** The orders so far: "that day" is the one that the last of them was about. */
interface Around {
  orders: Order[];
  before: Days;
}

/** The day on which something stands. */
function dayOf(steps: Step[] = [], told: Told): number[] {
  const [what] = whatsOf(steps, { ...told, unclear: [] }, { on: null });
  const key = typeof what === 'object' && 'place' in what ? what.place.key : '';
  const at = told.plan.days.findIndex(({ stops }) => stops.some((stop) => stop.key === key));
  return at < 0 ? [] : [at];
}

function daysOf({ has }: Wish, told: Told, { orders, before }: Around): Days {
  const { message, plan } = told;
  const all = [...plan.days.keys()];
  const days = (has.on ?? [])
    .flatMap((step, at, steps): number[] => {
      if (step === 'next') return dayOf(has.what, told).map((day) => day + 1);
      if (step === 'previous') return dayOf(has.what, told).map((day) => day - 1);
      if (step === 'there') return orders.at(-1)?.days ?? dayNamed(plan, orders) ?? before ?? [];
      if (step === 'rest') {
        const named = orders.flatMap((order) => order.days ?? []);
        return all.filter((at) => !named.includes(at));
      }
      const { is, value } = (typeof step === 'number' && message[step]) || { is: '' };
      if (is === 'town') return all.filter((at) => plan.days[at]!.town === value);
      // "On the first day, I mean the last"
      if (is === 'edge') return [value === 'first' ? 0 : all.length - 1];
      if (!Array.isArray(value)) return [];
      const named = value as number[];
      if (steps[at - 1] === 'not') return all.filter((day) => !named.includes(day));
      return steps[at - 1] === 'since' ? all.filter((day) => day >= named[0]!) : named;
    })
    .filter((day) => day in plan.days);
  return days.length ? [...new Set(days)].sort((one, other) => one - other) : null;
}

const valueAt = <T>({ has }: Wish, place: string, { message }: Told): T | undefined =>
  has[place]?.flatMap((step) => (typeof step === 'number' ? [message[step]?.value as T] : []))[0];

function hourOf(wish: Wish, place: string, told: Told): Hour | undefined {
  const hour = valueAt<Hour>(wish, place, told);
  return typeof hour === 'object' && 'at' in hour ? hour : undefined;
}

const partOf = ({ is }: Wish) => parts.find((part) => is.includes(part));
const mealIn = (whats: What[]): Meal | undefined =>
  whats.flatMap((one) => (typeof one === 'object' && 'meal' in one ? [one.meal] : []))[0];

/** Minutes later than planned, or earlier. */
function shiftOf(wish: Wish, told: Told, place = 'for'): number {
  const minutes = valueAt<number>(wish, place, told) ?? HOUR;
  return [...wish.is, wish.deed].some((one) => /earlier$/.test(one)) ? -minutes : minutes;
}

/** "Ramiro at eight" is dinner, and so is what stands in the evening. */
function usageOf(wish: Wish, what: What[], hour: Hour, { message, plan }: Told): Use {
  const spoken = message.find(({ is }) => is === 'part')?.value as Part | undefined;
  const part = partOf(wish) ?? (mealIn(what) ? undefined : spoken);
  if (part) return part === 'forenoon' ? 'begin' : 'end';
  const isTable = (wish.has.what ?? []).some((step) => {
    const value = typeof step === 'number' ? message[step]?.value : undefined;
    return !!(value as NamedPlace | undefined)?.kinds?.includes('table');
  });
  const keys = what.flatMap((one) =>
    typeof one === 'object' && 'place' in one ? [one.place.key] : [],
  );
  const isLate = plan.days.some(({ stops }) =>
    stops.some(({ key, at }) => keys.includes(key) && (at ?? 0) >= EVENING),
  );
  const isNightly = what.some(
    (one) => typeof one === 'object' && 'kind' in one && /^(?:theatre|bar)$/.test(one.kind),
  );
  if (isNightly) return 'end';
  return mealIn(what) ?? (isTable ? mealAt(hour) : isLate ? 'end' : 'visit');
}
const EVENING = 18 * 60;

function whenOf(wish: Wish, what: What[], days: Days, told: Told): When | undefined {
  const { is, has } = wish;
  const hour = hourOf(wish, 'at', told);
  const [before] = whatsOf(has.before, told, { on: days });
  const [after] = whatsOf(has.after, told, { on: days });
  const beside = before ?? after;
  const part = partOf(wish);
  const when: When = {
    ...(hour && { at: hourAt(hour, usageOf(wish, what, hour, told)) }),
    ...(hour && is.includes('latest') && { limit: 'latest' as const }),
    ...(hour && is.includes('earliest') && { limit: 'earliest' as const }),
    ...((is.includes('later') || is.includes('earlier')) && { by: shiftOf(wish, told) }),
    ...(part && !hour && !mealIn(what) && { part }),
    ...(is.includes('sunset') && { sun: 'set' as const }),
    ...(is.includes('sunrise') && { sun: 'rise' as const }),
    ...(beside && { beside: { side: before ? 'before' : 'after', what: beside } as const }),
    ...(is.includes('first') && { edge: 'first' as const }),
    ...(is.includes('last') && { edge: 'last' as const }),
  };
  return Object.keys(when).length ? when : undefined;
}

type Making = (wish: Wish, days: Days, told: Told) => Order | null;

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
  const isAnywhere = what.length === 1 && JSON.stringify(what) === '[{"kind":"stop"}]';
  if (when?.sun && (!what.length || isAnywhere)) what.splice(0, 1, { kind: 'viewpoint' });
  if (!what.length) return null;
  const isStanding = what.some(
    (one) =>
      typeof one === 'object' &&
      'place' in one &&
      told.plan.days.some(({ stops }) => stops.some(({ key }) => key === one.place.key)),
  );
  // "Move the castle"
  const isMoved = told.message.some(({ is }) => is === 'anew' || is === 'move');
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
  const count = told.message.find(({ is, value }) => is === 'less' && !!value)?.value as number;
  const nth = nthOf(wish, told);
  const what = whatsOf(wish.has.what, told, { on: days }).map((one) =>
    typeof one !== 'object' || !('kind' in one)
      ? one
      : {
          ...one,
          ...(count > 1 && { count }),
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
  };
};

/** When something stands in the plan; null where that is on several days, or on none. */
function hourIn(what: What, days: Days, { plan }: Told): number | null {
  const on = plan.days.filter((_, day) => !days || days.includes(day));
  const hours = on.flatMap(({ stops, meals }) => {
    if (typeof what !== 'object') return [];
    if ('meal' in what)
      return meals.flatMap(({ meal, at }) => (meal === what.meal ? (at ?? []) : []));
    return 'place' in what
      ? stops.flatMap(({ key, at }) => (key === what.place.key ? (at ?? []) : []))
      : [];
  });
  return hours.length === 1 ? hours[0]! : null;
}

const free: Making = (wish, days, told) => {
  const part = partOf(wish);
  const minutes = valueAt<number>(wish, 'for', told);
  const [from, to] = [hourOf(wish, 'from', told), hourOf(wish, 'to', told)];
  const [after] = whatsOf(wish.has.after, told, { on: days });
  const [before] = whatsOf(wish.has.before, told, { on: days });
  const since = from && hourAt(from, 'visit');
  const until = to && hourAt(to, 'visit');
  if (before) {
    const length = minutes ?? HOUR;
    const at = hourIn(before, days, told);
    const meal = mealIn([before]);
    if (at !== null) return { do: 'free', days, from: at - length, to: at };
    return meal
      ? { do: 'free', days, part: meal === 'dinner' ? 'afternoon' : 'forenoon', minutes: length }
      : null;
  }
  return {
    do: 'free',
    days,
    ...(part && { part }),
    ...(minutes && { minutes }),
    ...(since !== undefined && { from: since }),
    ...(until !== undefined && { to: since && until < since ? until + 720 : until }),
    ...(after && { after }),
  };
};

const eat: Making = (wish, days, told) => {
  const named = whatsOf(wish.has.instead, told, { on: days });
  const hour = hourOf(wish, 'at', told);
  const like = (['cheap', 'good', 'other'] as const).find((one) => wish.is.includes(one));
  const dish = (wish.has.what ?? []).flatMap((step) => {
    const { is, value, said } = (typeof step === 'number' && told.message[step]) || {};
    return is === 'dish' ? [value as string] : said ? [said] : [];
  })[0];
  const own = (wish.has.what ?? []).find((step) => step === 'lunch' || step === 'dinner') as Meal;
  const part = partOf(wish);
  const usual = part ? (part === 'evening' ? 'dinner' : 'lunch') : hour && mealAt(hour);
  const meal = own ?? usual;
  return {
    do: 'eat',
    days,
    like: dish ?? like ?? 'other',
    ...(meal && { meal }),
    ...(hour && { at: hourAt(hour, meal ?? 'dinner') }),
    ...(named.length && { instead: named }),
  };
};

/** A day's beginning or end, at an hour or by so much. */
const day: Making = (wish, days, told) => {
  const [edge, how] = wish.deed.split(' ') as ['begin' | 'end', string | undefined];
  if (how) {
    const isOpen = how === 'later' && edge === 'begin' && valueAt(wish, 'what', told) === undefined;
    return { do: 'day', days, edge, ...(!isOpen && { by: shiftOf(wish, told, 'what') }) };
  }
  const hour = hourOf(wish, 'what', told);
  if (!hour) return null;
  const isGoing = days?.length === 1 && days[0] === told.plan.days.length - 1;
  // "Our train to Prague gets in at noon, so nothing before one"
  const town = told.message.find(({ is }) => is === 'town')?.value;
  const there = told.plan.days.findIndex((one) => one.town === town);
  const isThere = !days && there >= 0;
  return wish.deed === 'begins'
    ? { do: 'day', days: isThere ? [there] : days, begins: hourAt(hour, 'begin') }
    : { do: 'day', days, ends: hourAt(hour, isGoing ? 'visit' : 'end') };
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
  trip,
  begin: day,
  end: day,
  begins: day,
  ends: day,
};

function orderOf(wish: Wish, days: Days, told: Told): Order | null {
  const [deed = '', like = ''] = wish.deed.split(' ');
  if (deed === 'undo') return { do: 'undo', days: null };
  if (deed === 'refuse') return { do: 'refuse', days: null, why: like as Refused };
  if (deed === 'ease') {
    const part = partOf(wish);
    return { do: 'ease', days, like: like as 'calm', ...(part && { part }) };
  }
  return makers[deed]?.(wish, days, told) ?? null;
}

/** Nothing stands before itself, or takes its own place. */
const isSound = ({ has: { what = [], from, to, ...more } }: Wish): boolean =>
  (!from || !to || from[0] !== to[0]) &&
  ['instead', 'before', 'after', 'near', 'but'].every(
    (place) => !more[place]?.some((step) => typeof step === 'number' && what.includes(step)),
  );

/** Every day has a lunch, and a beginning: who names no day goes on with the one that was spoken of. */
const isOfEachDay = (order: Order): boolean =>
  order.do === 'day' ||
  order.do === 'free' ||
  (order.do === 'eat' && !!order.meal) ||
  (order.do === 'put' && !!mealIn(order.what));

/** "Take out the churches, except St Peter's" */
function withoutKept(orders: Order[], { plan }: Told): Order[] {
  const kept = orders.flatMap((order) => (order.do === 'keep' ? (order.what ?? []) : []));
  const keys = kept.flatMap((what) =>
    typeof what === 'object' && 'place' in what ? [what.place.key] : [],
  );
  return orders.map((order) => {
    if (order.do !== 'drop' || !keys.length) return order;
    const what = order.what.flatMap((one): What[] => {
      if (typeof one !== 'object' || !('kind' in one) || one.count || one.nth) return [one];
      const stops = stopsOn(plan, order.days).filter(({ stop }) => stop.kinds.includes(one.kind));
      const isKept = stops.some(({ stop }) => keys.includes(stop.key));
      const others = stops.filter(({ stop }) => !keys.includes(stop.key));
      return isKept && others.length
        ? others.map(({ stop: { key, name } }) => ({ place: { key, name } }))
        : [one];
    });
    return { ...order, what };
  });
}

/** Nobody means the whole trip by "some time to relax". */
const isAllOfIt = (order: Order): boolean =>
  !order.days &&
  ((order.do === 'free' && Object.keys(order).length === 2) ||
    (order.do === 'drop' && order.what.includes('all') && !order.but));

/**
 * The orders of all wishes; null where one of them can't be made. `before` is the day that the last message was
 * about, where this one goes on from it.
 */
export function ordersOf(wishes: Wish[], told: Told, before: Days): Order[] | null {
  const orders: Order[] = [];
  for (const wish of wishes) {
    const order = isSound(wish)
      ? orderOf(wish, daysOf(wish, told, { orders, before }), told)
      : null;
    if (!order) return null;
    const spoken = orders.at(-1)?.days ?? dayNamed(told.plan, orders) ?? before;
    orders.push(!order.days && spoken && isOfEachDay(order) ? { ...order, days: spoken } : order);
  }
  // "Monday is perfect, but dinner at eight"
  const isOtherDay = orders.some((order) => !order.days && isOfEachDay(order));
  if (
    orders.some(isAllOfIt) ||
    (isOtherDay && says(told.message, 'praise') && says(told.message, 'days'))
  )
    told.unclear.push({ about: 'day' });
  return withoutKept(orders, told);
}
