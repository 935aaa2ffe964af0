import type { Meal, Order, What } from '../../../orders/order';
import type { Fact } from './fact';

const [HALF_A_DAY, EVENING] = [720, 1080];

/** "At three" is heard in the morning as well. */
const isThen = (hour: number | undefined, { said }: Fact): boolean =>
  hour !== undefined && hour % HALF_A_DAY === said % HALF_A_DAY;

const isOn = ({ days }: Order, { on }: Fact): boolean => !days || days.join() === `${on}`;

const isOfMeal = (order: Order, meal: Meal): boolean =>
  order.do === 'eat'
    ? order.meal === meal
    : order.do === 'put' &&
      order.what.some((what) => typeof what === 'object' && 'meal' in what && what.meal === meal);

/** A whole day that goes, or is free, has nothing that could begin or end. */
const isWholeDay = (order: Order): boolean =>
  (order.do === 'drop' && order.what.includes('all')) ||
  (order.do === 'free' && Object.keys(order).length === 2);

/** Whether an order is no more than what the hour of a fact was heard as. */
function isHeardAs(order: Order, fact: Fact): boolean {
  if (!isOn(order, fact)) return false;
  if (order.do === 'day') return isThen(order.begins ?? order.ends, fact);
  if (order.do === 'free') return isThen(order.from ?? order.to, fact);
  return order.do === 'put' && isThen(order.when?.at, fact);
}

/** "We land at two, so the Colosseum in the morning won't work": nothing is to be then. */
function isMissed(order: Order, { said, at }: Fact): boolean {
  if (order.do === 'day') return order.edge === 'begin';
  if (order.do !== 'put') return order.do === 'trip';
  const { part, at: hour } = order.when ?? {};
  return (part === 'forenoon' && said >= HALF_A_DAY) || (hour !== undefined && hour < at);
}

/** The day begins when they are in town, unless they have said another hour for that. */
function arriving(orders: Order[], fact: Fact): Order[] {
  const rest = orders.filter(
    (order) => !isHeardAs(order, fact) && !(isOn(order, fact) && isMissed(order, fact)),
  );
  const isSaid = rest.some(
    (order) =>
      isOn(order, fact) &&
      (isWholeDay(order) || (order.do === 'day' && order.begins !== undefined)),
  );
  const begins: Order = { do: 'day', days: [fact.on], begins: fact.at, isNotBefore: true };
  if (!isSaid) return [...rest, begins];
  // "We're there by ten at night, so scrap that day": nor do they have lunch.
  return rest.map((order) =>
    order.do === 'drop' && isOn(order, fact) && isWholeDay(order) && fact.at >= EVENING
      ? { do: 'free', days: [fact.on] }
      : order,
  );
}

/** Who leaves before that sees nothing more. */
const WORTH = 630;

/** "So we need to set off at three" begins nothing but the way home. */
const endSaid = ({ begins, ends }: Extract<Order, { do: 'day' }>): number | undefined =>
  ends ?? (begins !== undefined && begins >= HALF_A_DAY ? begins : undefined);

/** The day is over early enough to get away, and has no dinner after that. */
function leaving(orders: Order[], fact: Fact): Order[] {
  const rest = orders
    // "No late dinners" wants early ones, and no "little one" is an hour.
    .filter((order) => !isHeardAs(order, fact) && (order.days || !/^(?:drop|day)$/.test(order.do)))
    .map((order): Order => {
      const ends = order.do === 'day' && isOn(order, fact) ? endSaid(order) : undefined;
      return ends === undefined ? order : { do: 'day', days: [fact.on], ends, isLeaving: true };
    });
  const isSaid = rest.some(
    (order) => isOn(order, fact) && (isWholeDay(order) || (order.do === 'day' && order.isLeaving)),
  );
  const ends = fact.at < WORTH ? 0 : fact.at;
  return isSaid ? rest : [...rest, { do: 'day', days: [fact.on], ends, isLeaving: true }];
}

/** So long before a show they are on the way to their seats, and before that at dinner; nobody has it before five. */
const [SEATED, BEFORE, EARLIEST] = [30, 120, 1020];

/** So long a show lasts. */
const PLAYED = 150;

const isTheatre = (what: What, { place }: Fact): boolean =>
  typeof what === 'object' &&
  (('kind' in what && what.kind === 'theatre') ||
    ('place' in what && what.place.key === place?.key));

/** Whether an order is a way to say that a show is then, or that they eat before it. */
function isOfShow(order: Order, fact: Fact): boolean {
  if (!isOn(order, fact)) return false;
  if (order.do === 'free') return order.part === 'evening' || isThen(order.from, fact);
  if (order.do !== 'put') return false;
  const { when } = order;
  const isOpen = isOfMeal(order, 'dinner') && when?.at === undefined;
  return isOpen || isHeardAs(order, fact) || (!!when?.beside && isTheatre(when.beside.what, fact));
}

/** "The opera at eight": dinner is over by then, unless they have it later, and nothing else comes after. */
function showing(orders: Order[], fact: Fact): Order[] {
  const { on, said, place, isThere, isFirst } = fact;
  const rest = orders.filter((order) => !isOfShow(order, fact));
  const at = isFirst ? said + PLAYED : said - BEFORE;
  const isGone = orders.some((one) => one.do === 'drop' && isOn(one, fact));
  const isEaten =
    isGone ||
    at < EARLIEST ||
    rest.some((one) => isOn(one, fact) && isOfMeal(one, 'dinner') && one.do === 'put');
  const dinner: Order = {
    do: 'put',
    days: [on],
    what: [{ meal: 'dinner' }],
    when: { at, limit: isFirst ? 'earliest' : 'latest' },
    ...(place && { near: { place } }),
  };
  const isOver = isFirst || said < EVENING;
  const show: Order =
    place && isThere
      ? { do: 'put', days: [on], what: [{ place }], when: { at: said, isBooked: true } }
      : { do: 'free', days: [on], from: said - SEATED, ...(isOver && { to: said + PLAYED }) };
  return [...rest, ...(isEaten ? [] : [dinner]), show];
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
    if (!isHeardAs(order, fact)) return [order];
    const isOpenEnd = order.do === 'free' && order.to === undefined;
    if (isOpenEnd) return [{ ...order, to: order.from! + FETCHED }];
    return meal || order.do === 'day' ? [] : [order];
  });
  const isSaid = !meal || rest.some((order) => isOn(order, fact) && isOfMeal(order, meal));
  const waits: Order = {
    do: 'put',
    days: [on],
    what: [{ meal: meal! }],
    when: { at, limit: 'earliest' },
  };
  return isSaid ? rest : [...rest, waits];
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

/** "In bed by eight": dinner is over by then on each day, and nothing comes after it. */
function sleeping(orders: Order[], fact: Fact): Order[] {
  const at = fact.said - BEFORE;
  const rest = orders
    // "No late dinners" wants early ones, and no "little one" is an hour.
    .filter((order) => !isHeardAs(order, fact) && (order.days || !/^(?:drop|day)$/.test(order.do)))
    // "So dinner at six": no later than that, wherever it is.
    .map((order): Order => {
      const isHour =
        order.do === 'put' && isOfMeal(order, 'dinner') && order.when?.at !== undefined;
      return isHour ? { ...order, when: { ...order.when, limit: 'latest' } } : order;
    });
  const isSaid = at < EARLIEST || rest.some((order) => isOfMeal(order, 'dinner'));
  const dinner: Order = {
    do: 'put',
    days: null,
    what: [{ meal: 'dinner' }],
    when: { at, limit: 'latest' },
  };
  return [...rest, ...(isSaid ? [] : [dinner]), { do: 'day', days: null, ends: fact.said }];
}

/** What was only heard as the hour of a fact is none of their wishes. */
const withoutHeard = (orders: Order[], fact: Fact): Order[] =>
  orders.filter((order) => !isHeardAs(order, fact));

/** "At the station at three, so finish before": early enough to get there. */
const getting = (orders: Order[], fact: Fact): Order[] =>
  orders.map((order): Order => {
    if (order.do === 'day' && isThen(order.ends, fact)) return { ...order, ends: fact.at };
    const isOpenEnd = order.do === 'free' && order.to === undefined && !order.minutes;
    return isOpenEnd && isThen(order.from, fact) ? { ...order, from: fact.at } : order;
  });

const meaning = {
  arrival: arriving,
  leaving,
  show: showing,
  guest: joining,
  errand: getting,
  party: celebrating,
  bedtime: sleeping,
  room: withoutHeard,
};

/** The orders of a message with what its facts mean for the plan, whatever their hours were heard as. */
export const withFacts = (orders: Order[], facts: Fact[]): Order[] =>
  facts.reduce((now, fact) => meaning[fact.is](now, fact), orders);
