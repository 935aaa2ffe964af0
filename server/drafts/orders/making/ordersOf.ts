import { daySpokenOf } from '../daySpoken';
import { dayOfGone } from './dayOfGone';
import { daysOf } from './daysOf';
import { allBut } from './howMany';
import { isOnlyThere } from './isOnlyThere';
import { makeOrder } from './makeOrder';
import type { Step } from '../net/listen';
import { dayAfter, isNextDay } from './nextDay';
import { dayNamed } from './once';
import type { Days, Order, Place, What } from '../order';
import { stopsOn } from '../seenPlan';
import { isEachTown, says, ownOf } from '../token';
import type { Told } from './whatsOf';
import { mealIn } from './wishMarks';
import type { Wish } from './wishesOf';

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
  (order.do === 'eat' && !!order.meal && !order.instead) ||
  (/^(?:put|drop|stay)$/.test(order.do) && !!mealIn((order as { what: What[] }).what));

/** "And can we eat fish after that?" */
const isEatenThen = (order: Order, { message }: Told): boolean =>
  order.do === 'eat' &&
  !order.instead &&
  says(ownOf(message), 'after', 'then') &&
  says(message, '|');

/** "And then a bar after dinner": that of the same day, unless it stands on another one. */
const isNewAtMeal = (order: Order, { plan }: Told): boolean =>
  order.do === 'put' &&
  !!order.when?.beside &&
  !!mealIn([order.when.beside.what]) &&
  !order.what.some((what) => dayNamed(plan, [{ do: 'keep', days: null, what: [what] }]));

/** "Take out the churches, except St Peter's" */
function withoutKept(orders: Order[], { plan }: Told): Order[] {
  const keysOf = (order: Order) =>
    (order.do === 'keep' ? (order.what ?? []) : []).flatMap((what) =>
      typeof what === 'object' && 'place' in what ? [what.place.key] : [],
    );
  const keys = orders.flatMap(keysOf);
  // "The castle", and then "no, leave Castel Sant'Angelo"
  const inTrip = orders.filter(({ days }) => !days).flatMap(keysOf);
  return orders.flatMap((order) => {
    if (order.do !== 'drop' || !keys.length) return order;
    // "Only one museum, and that's the Vatican"
    const isChosen = !!order.but?.every(
      (one) => typeof one === 'object' && 'count' in one && one.count === keys.length,
    );
    const what = (isChosen ? allBut(order) : order.what).flatMap((one): What[] => {
      if (typeof one === 'object' && 'place' in one && inTrip.includes(one.place.key)) return [];
      if (typeof one !== 'object' || !('kind' in one)) return [one];
      if (one.count || one.nth || one.over) return [one];
      const stops = stopsOn(plan, order.days).filter(({ stop }) => stop.kinds.includes(one.kind));
      const isKept = stops.some(({ stop }) => keys.includes(stop.key));
      const others = stops.filter(({ stop }) => !keys.includes(stop.key));
      return isKept && others.length
        ? others.map(({ stop: { key, name } }) => ({ place: { key, name } }))
        : [one];
    });
    return what.length ? { ...order, what, ...(isChosen && { but: undefined }) } : [];
  });
}

/** "And Camden Market the day after": the day that was spoken of is the one before. */
const isNewThen = (order: Order): boolean =>
  order.do === 'put' && !order.instead && !order.when?.beside && !order.when?.by;

/** "Gelato after the market", and then "the day after as well": there may be no market then. */
const onNextDay = (order: Order, { message }: Told): Order =>
  order.do === 'put' && order.when?.beside && says(message, 'also')
    ? { ...order, when: undefined }
    : order;

/** "Skip the Pantheon and the square after it": nothing is put beside what goes, so both go. */
function withBeside(orders: Order[]): Order[] {
  const gone = orders.flatMap((order) => (order.do === 'drop' ? order.what : []));
  const isGone = (what: What) => gone.some((one) => JSON.stringify(one) === JSON.stringify(what));
  return orders.map((order) =>
    order.do === 'put' && order.when?.beside && isGone(order.when.beside.what)
      ? { do: 'drop', days: order.days, what: order.what }
      : order,
  );
}

/** "The Vatican day", "the day we go to the Uffizi": those on which that stands, if nothing else is wanted of it. */
function daysCalled(wishes: Wish[], { message, plan }: Told): Days {
  // What the last message was about comes before this one.
  const since = message.findLastIndex(({ is }) => is === '|') + 1;
  const own = message.slice(since);
  if (!says(own, 'day') || says(own, 'each')) return null;
  const meant = wishes.flatMap(({ has }) => Object.values(has).flat());
  const found = own.flatMap(({ is, value, isThe }, at) => {
    const isCalled = ({ stop }: ReturnType<typeof stopsOn>[number]) =>
      is === 'place'
        ? stop.key === (value as Place).key
        : is === 'kind' && !!isThe && stop.kinds.includes(value as string);
    // "The day after the Louvre"
    const isNext = own[at - 1]?.is === 'after' && own[at - 2]?.is === 'day';
    return meant.includes(since + at)
      ? []
      : stopsOn(plan, null)
          .filter(isCalled)
          .map(({ day }) => (isNext ? Math.min(day + 1, plan.days.length - 1) : day));
  });
  return found.length ? [...new Set(found)] : null;
}

/** "Leave the museum in, for 45 minutes", "and drop the restaurant": of several, the one on the day that was spoken of. */
function daysOfKind({ deed, has: { what = [] } }: Wish, { message, plan }: Told, before: Days) {
  const own = ownOf(message);
  if (!before || !/^(?:drop|stay)$/.test(deed) || says(own, 'all', 'each')) return null;
  // What has been taken back is over.
  if (says(message, '=undo')) return null;
  const isThere = (step: Step) => {
    const { is, value } = (typeof step === 'number' && message[step]) || { is: step };
    const isSome = ({ stop }: ReturnType<typeof stopsOn>[number]) =>
      stop.kinds.includes(is === 'tables' ? 'table' : `${value as string}`);
    return /^(?:tables|kinds?)$/.test(`${is}`) && stopsOn(plan, before).some(isSome);
  };
  const things = what.filter((step) => step !== 'own' && step !== 'one');
  return things.length && things.every(isThere) ? before : null;
}

/** "Keep the afternoon free": on which day, where that isn't today? Evenings are free for who wants no dinners. */
const isOfSomeDay = (order: Order, { plan, message }: Told): boolean =>
  order.do === 'free' &&
  !order.days &&
  !order.isOnce &&
  (order.part === 'forenoon' || order.part === 'afternoon') &&
  order.from === undefined &&
  order.to === undefined &&
  !says(message, 'each', 'all') &&
  !plan.days.some(({ date }) => date === plan.today);

/** "Ice cream at least once in each city", "a free afternoon per town": one in each of them. */
function inEachTown(orders: Order[], { message, plan }: Told): Order[] {
  if (!message.some(isEachTown)) return orders;
  const towns = [...new Set(plan.days.map(({ town }) => town))].filter(Boolean);
  const isSome = (order: Order) =>
    order.do === 'free' ||
    (order.do === 'put' &&
      !order.instead &&
      order.what.every((one) => typeof one === 'object' && 'kind' in one));
  return orders.flatMap((order) =>
    order.days || !isSome(order)
      ? order
      : towns.map((town): Order => {
          const days = [...plan.days.keys()].filter((at) => plan.days[at]!.town === town);
          return { ...order, days, ...(order.do === 'free' && { isOnce: true }) };
        }),
  );
}

/** "Pitti Palace on the same day as the gardens": those stay there. */
const keptBeside = ({ message }: Told): Order[] =>
  message.flatMap(({ value, keeps }) =>
    keeps
      ? {
          do: 'keep',
          days: value as number[],
          what: [{ place: { key: keeps.key, name: keeps.name } }],
        }
      : [],
  );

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
  let orders: Order[] = [];
  const all = daysCalled(wishes, told);
  const called = all?.length === 1 ? all : null;
  let isLost = false;
  // Once it has been said which one that is, all else is about the same.
  let isNext = isNextDay(told.message);
  for (const wish of wishes) {
    const said = daysOf(wish, told, { orders, before }) ?? daysOfKind(wish, told, before);
    const named = dayOfGone(wish, said, orders, told) ?? said;
    if (wishes.length > 1 && isOnlyThere(wish, named, told)) continue;
    // "Swap the Forum day and the Vatican day"
    const isOfDays = wish.deed === 'swap' && !wish.has.what && !!all;
    const days = isOfDays
      ? [...new Set([...(named ?? []), ...all])].sort((one, other) => one - other)
      : named;
    const made = isSound(wish) ? makeOrder(wish, days, told) : null;
    if (!made) return null;
    const order = isNext && !made.days ? onNextDay(made, told) : made;
    const isOfDay = order.do === 'day' || order.do === 'free' || order.do === 'ease';
    const isOpen = !order.days || wish.has.on?.every((step) => step === 'there');
    if (called && isOfDay && isOpen) {
      // "Versailles will wear me out, so the day after it can start late"
      const after = isNext ? dayAfter(called)!.filter((at) => at < told.plan.days.length) : [];
      orders.push({ ...order, days: after.length ? after : called });
      continue;
    }
    // "The castle at three, and finish every day at six"
    const spoken = says(told.message, 'each')
      ? null
      : (orders.at(-1)?.days ??
        dayNamed(told.plan, orders) ??
        // "We'll be tired after the castle, so nothing else that afternoon"
        (isOfSomeDay(order, told) ? daySpokenOf(told.plan, told.message) : null) ??
        // A class can be on any day, whatever was said of Monday.
        (wish.activity && !says(ownOf(told.message), 'it') ? null : before));
    const isOfAny =
      !order.days &&
      (isOfEachDay(order) ||
        isNewAtMeal(order, told) ||
        isEatenThen(order, told) ||
        (isNext && isNewThen(order)));
    // "Dinner at nine that evening", and nobody has said which
    if (isOfAny && !spoken && wish.has.on?.includes('there')) isLost = true;
    const next = isOfAny && isNext ? dayAfter(spoken) : null;
    const isThere = !!next?.every((at) => at < told.plan.days.length);
    if (isThere) isNext = false;
    orders.push(isOfAny && spoken ? { ...order, days: isThere ? next : spoken } : order);
  }
  orders = inEachTown(orders, told);
  // "Monday is perfect, but dinner at eight"
  const isOtherDay = orders.some((order) => !order.days && isOfEachDay(order));
  if (
    (told.plan.openDay === undefined &&
      (isLost || orders.some((order) => isAllOfIt(order) || isOfSomeDay(order, told)))) ||
    (isOtherDay && says(told.message, 'praise') && says(told.message, 'days'))
  )
    told.unclear.push({ about: 'day' });
  return withoutKept(withBeside([...orders, ...keptBeside(told)]), told);
}
