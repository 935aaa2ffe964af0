import { DINNER } from '../../../hours/askedHours';
import type { Order } from '../../../orders/order';
import { atTheirTable, isAtTable, seated } from './atThatTable';
import { toBed, toShow } from './evenings';
import type { Fact } from './fact';
import { isHeardAs, isOfMeal, isOn, isThen, isWholeDay, withoutHeard } from './heardAs';
import { away, stayingThere } from './staying';

const [MORNING, HALF_A_DAY, EVENING, NIGHT] = [540, 720, 1080, 1260];

/** Who comes after that has eaten on the way. */
const LAST_LUNCH = 870;

const isOnlyDinner = ({ what, but }: Extract<Order, { do: 'drop' }>): boolean =>
  what.includes('all') && !!but?.length;

/** "We land at two, so the Colosseum in the morning won't work": nothing is to be then. */
function isMissed(order: Order, { said, at }: Fact): boolean {
  if (order.do === 'day') return order.edge === 'begin';
  if (order.do === 'eat') return order.meal === 'lunch' && at > LAST_LUNCH;
  // "We land at seven, so just dinner": whoever comes then has no time for more.
  if (order.do === 'drop') return at >= EVENING && isOnlyDinner(order);
  if (order.do !== 'put') return order.do === 'trip';
  const { part, at: hour, by } = order.when ?? {};
  // "The Colosseum later, we're only in town at one": it is, then.
  if (by !== undefined && by > 0) return true;
  return (part === 'forenoon' && said >= HALF_A_DAY) || (hour !== undefined && hour < at);
}

/** The day begins when they are in town, unless they have said another hour for that. */
function arriving(orders: Order[], fact: Fact): Order[] {
  // "We're not in Porto before two" is heard of all days there.
  const own = (order: Order) =>
    order.days?.includes(fact.on) ? { ...order, days: [fact.on] } : order;
  const rest = orders.filter(
    (order) => !isHeardAs(own(order), fact) && !(isOn(order, fact) && isMissed(order, fact)),
  );
  const isSaid = rest.some(
    (order) =>
      isOn(order, fact) &&
      (isWholeDay(order) || (order.do === 'day' && order.begins !== undefined)),
  );
  const begins: Order = fact.isEarly
    ? { do: 'day', days: [fact.on], begins: Math.max(fact.at, MORNING) }
    : { do: 'day', days: [fact.on], begins: fact.at, isNotBefore: true };
  if (!isSaid) return [...rest, begins];
  // "We land at nine, so nothing that day": what they would have seen then may be on another one.
  const isGone = (order: Order) =>
    isOn(order, fact) && isWholeDay(order) && fact.at >= EVENING && !!order.days;
  const late: Order = { do: 'day', days: [fact.on], begins: Math.max(fact.at, NIGHT) };
  return rest.map((order) => (isGone(order) ? late : order));
}

/** Who leaves before that sees nothing more. */
const WORTH = 630;

/** "So we need to set off at three" begins nothing but the way home. */
const endSaid = ({ begins, ends }: Extract<Order, { do: 'day' }>): number | undefined =>
  ends ?? (begins !== undefined && begins >= HALF_A_DAY ? begins : undefined);

/** The day is over early enough to get away, and has no dinner after that. */
function leaving(orders: Order[], fact: Fact): Order[] {
  // "At the station by two, so make Saturday shorter": it is.
  const isShorter = (order: Order) =>
    !!order.days &&
    isOn(order, fact) &&
    ((order.do === 'ease' && order.like === 'calm') ||
      (order.do === 'day' && order.edge === 'end'));
  const rest = orders
    // "No late dinners" wants early ones, and no "little one" is an hour.
    .filter((order) => !isHeardAs(order, fact) && (order.days || !/^(?:drop|day)$/.test(order.do)))
    .filter((order) => !isShorter(order))
    .map((order): Order => {
      const ends = order.do === 'day' && isOn(order, fact) ? endSaid(order) : undefined;
      return ends === undefined ? order : { do: 'day', days: [fact.on], ends, isLeaving: true };
    });
  const isSaid = rest.some((order) => isOn(order, fact) && order.do === 'day' && order.isLeaving);
  // "Our plane's at eleven, so nothing that day": what they would have seen then may be on another one.
  const isGone = rest.some((order) => isOn(order, fact) && isWholeDay(order));
  const others = rest.filter((order) => !(isOn(order, fact) && isWholeDay(order)));
  const ends = isGone || fact.at < WORTH ? 0 : fact.at;
  if (isSaid) return rest;
  const more: Order[] = fact.isMore ? [{ do: 'ease', days: [fact.on], like: 'full' }] : [];
  return [...others, { do: 'day', days: [fact.on], ends, isLeaving: true }, ...more];
}

/** So long it takes to fetch somebody from the station. */
const FETCHED = 90;

/** "My sister's train gets in at eight": dinner waits for her, and who fetches her is back by then. */
function joining(orders: Order[], fact: Fact): Order[] {
  const { on, at, meal } = fact;
  const rest = orders.flatMap((order): Order[] => {
    const isShift = order.do === 'put' && order.when?.by !== undefined;
    if (meal && isShift && isOn(order, fact) && isOfMeal(order, meal)) return [];
    // "She gets in at eleven, can the museum wait for her?"
    const isWaiting =
      order.do === 'put' &&
      !order.when &&
      !order.instead &&
      !!order.days &&
      !order.days.includes(on);
    if (isWaiting) return [{ ...order, days: [on], when: { at, limit: 'earliest' } }];
    if (!isHeardAs(order, fact) || isAtTable(order)) return [order];
    const isFetched = order.do === 'free' && order.to === undefined && at > fact.said;
    if (isFetched) return [{ ...order, to: order.from! + FETCHED }];
    return meal || order.do === 'day' ? [] : [order];
  });
  // "Dinner with Grandad on Wednesday" says no hour of its own.
  const isOpen = (order: Order) => order.do === 'put' && !order.when && !order.near;
  const isOwn = (order: Order) => !!meal && isOn(order, fact) && isOfMeal(order, meal);
  const isSaid =
    !meal || rest.some((order) => isAtTable(order) || (isOwn(order) && !isOpen(order)));
  const waits: Order = {
    do: 'put',
    days: [on],
    what: [{ meal: meal! }],
    when: { at, limit: 'earliest' },
  };
  const others = rest.filter((order) => !(isOwn(order) && isOpen(order)));
  return isSaid ? rest : [...others, waits];
}

/** Who is at a wedding that afternoon has dinner there. */
function celebrating(orders: Order[], fact: Fact): Order[] {
  const { on, at, to } = fact;
  const rest = orders.filter((order) => !isHeardAs(order, fact));
  const isFree = rest.some((order) => order.do === 'free' && isOn(order, fact));
  const free: Order = { do: 'free', days: [on], from: at, ...(to && { to }) };
  const dinner: Order = { do: 'drop', days: [on], what: [{ meal: 'dinner' }] };
  return [...rest, ...(isFree ? [] : [free]), ...(to ? [] : [dinner])];
}

/** "We get the keys at two", on whichever day that was heard. */
const withoutRoom = (orders: Order[], fact: Fact): Order[] =>
  orders.filter((order) => !isHeardAs(order, { ...fact, on: order.days?.[0] ?? fact.on }));

/** "At the station at three, so finish before": early enough to get there. */
const getting = (orders: Order[], fact: Fact): Order[] =>
  orders.map((order): Order => {
    if (order.do === 'day' && isThen(order.ends, fact))
      return { ...order, ends: fact.at, ...(fact.place && { days: [fact.on] }) };
    const isOpenEnd = order.do === 'free' && order.to === undefined && !order.minutes;
    return isOpenEnd && isThen(order.from, fact) ? { ...order, from: fact.at } : order;
  });

/** "Done with lunch by one": so it begins early enough, whatever comes after it. */
function eating(orders: Order[], fact: Fact): Order[] {
  const { on, at, meal } = fact;
  const isSo = (order: Order) => isOn(order, fact) && isOfMeal(order, meal!);
  const rest = orders.filter((order) => !isSo(order) && !isHeardAs(order, fact));
  const when = { at, limit: 'latest' } as const;
  return [{ do: 'put', days: [on], what: [{ meal: meal! }], when }, ...rest];
}

/** "The dentist at eleven": those hours are free, and the way there as well. */
function keptFree(orders: Order[], fact: Fact): Order[] {
  // "Meeting friends at Cul de Sac at six": that is where they are.
  if (orders.some((order) => isAtTable(order) && isHeardAs(order, fact))) return orders;
  const rest = withoutHeard(orders, fact);
  // "Dinner after eight, we have a call at seven": it is over by then.
  const next = rest.flatMap((order) => {
    const hour = order.do === 'put' && isOn(order, fact) ? order.when?.at : undefined;
    return hour !== undefined && hour > fact.said ? hour : [];
  });
  const to = Math.min(fact.to!, ...next);
  return [...rest, { do: 'free', days: [fact.on], from: fact.at, to }];
}

/** "Nobody is up before ten": the day begins when they have had their coffee. */
const rising = (orders: Order[], fact: Fact): Order[] =>
  orders.map((order) =>
    order.do === 'day' && isThen(order.begins, fact) ? { ...order, begins: fact.at } : order,
  );

/** "The wedding's at noon, we're back around six": what they are away for lasts until then. */
function comingBack(orders: Order[], fact: Fact): Order[] {
  const rest = withoutHeard(orders, fact);
  const isAway = (order: Order) => order.do === 'free' && isOn(order, fact);
  return rest.some(isAway)
    ? rest.map((order) =>
        order.do === 'free' && isAway(order)
          ? { do: 'free', days: [fact.on], from: order.from ?? 0, to: fact.at }
          : order,
      )
    : orders;
}

const meaning = {
  arrival: arriving,
  leaving,
  show: toShow,
  guest: joining,
  errand: getting,
  party: celebrating,
  meal: eating,
  busy: keptFree,
  rising,
  table: atTheirTable,
  seat: seated,
  back: comingBack,
  staying: stayingThere,
  away,
  bedtime: toBed,
  room: withoutRoom,
  others: withoutHeard,
};

/** "At the pool from four": the sights are over by then, and they have dinner all the same. */
export const withDinner = (orders: Order[]): Order[] =>
  orders.map((order): Order => {
    const { from } = order.do === 'free' ? order : {};
    const isOpen = order.do === 'free' && Object.keys(order).length === 3;
    const isDined = orders.some((one) => isOfMeal(one, 'dinner') || one.do === 'drop');
    return isOpen && !isDined && from !== undefined && from <= DINNER
      ? { do: 'day', days: order.days, ends: from }
      : order;
  });

/** "They moved it to Friday": what was heard of its old day goes as well. */
const withoutOld = (orders: Order[], { before }: Fact): Order[] =>
  before ? withoutHeard(orders, before) : orders;

/** The orders of a message with what its facts mean for the plan, whatever their hours were heard as. */
export const withFacts = (orders: Order[], facts: Fact[]): Order[] =>
  facts
    // "Our train is at two, we should be done with lunch by one": nothing else is over by one.
    .toSorted((one, other) => +(other.is === 'meal') - +(one.is === 'meal'))
    .reduce((now, fact) => meaning[fact.is](withoutOld(now, fact), fact), orders);
