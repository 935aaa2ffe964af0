import { guidePlace } from '../../../orders/apply/found';
import type { Order, What } from '../../../orders/order';
import type { Fact } from './fact';
import { isHeardAs, isOfMeal, isOn, isThen } from './heardAs';

const EVENING = 1080;

/** So long before a show they are on the way to their seats, and before that at dinner; nobody has it before five. */
const [SEATED, BEFORE, EARLIEST] = [30, 120, 1020];

/** So long a show lasts. */
export const PLAYED = 150;

const A_DINNER = 90;

const isTheatre = (what: What, { place }: Fact): boolean =>
  typeof what === 'object' &&
  (('kind' in what && what.kind === 'theatre') ||
    ('place' in what && what.place.key === place?.key));

/** Whether an order is a way to say that a show is then, or that they eat before it. */
function isOfShow(order: Order, fact: Fact): boolean {
  if (!isOn(order, fact)) return false;
  if (order.do === 'free') return order.part === 'evening' || isThen(order.from, fact);
  // "Finish a bit earlier, we have theatre tickets": with dinner, and not without a sight.
  if (order.do === 'day') return order.edge === 'end' || isThen(order.begins, fact);
  if (order.do !== 'put') return false;
  const { when } = order;
  // "The concert begins on 7 May at eight" asks for no other one.
  const isSame = !when && !order.instead && order.what.every((what) => isTheatre(what, fact));
  const isOpen = isSame || (isOfMeal(order, 'dinner') && when?.at === undefined);
  return isOpen || isHeardAs(order, fact) || (!!when?.beside && isTheatre(when.beside.what, fact));
}

/** "The opera at eight": dinner is over by then, unless they have it later, and nothing else comes after. */
export function toShow(orders: Order[], fact: Fact): Order[] {
  const { on, said, place, isThere, isSeated, isBooked } = fact;
  const found = place && isThere ? guidePlace(place) : null;
  const lasts = fact.lasts ?? (found?.type === 'sight' ? found.place.minutes : PLAYED);
  // What begins at six is over when others have dinner.
  const isFirst = fact.isFirst || (said >= EVENING && said - BEFORE < EARLIEST);
  const at = isFirst ? said + lasts : said - BEFORE;
  const rest = orders
    .filter((order) => !isOfShow(order, fact))
    // "Dinner before six, the show's at half past seven"
    .map((order): Order =>
      order.do === 'put' &&
      order.when?.limit === 'latest' &&
      !isFirst &&
      isOfMeal(order, 'dinner') &&
      isOn(order, fact)
        ? { ...order, when: { ...order.when, at: Math.min(order.when.at!, at) } }
        : order,
    );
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
    ...(place && !isSeated && { near: { place } }),
  };
  // "Dinner at half six, we've got tickets at eight": they have it, and what is to be free comes after that.
  const eaten = rest.flatMap((one) => {
    const hour = one.do === 'put' && isOn(one, fact) && isOfMeal(one, 'dinner') && one.when?.at;
    return hour && hour < said && !one.when?.limit ? hour + A_DINNER : [];
  });
  const isOver = isFirst || said < EVENING;
  const show: Order =
    place && isThere
      ? {
          do: 'put',
          days: [on],
          what: [{ place }],
          when: { at: said, ...(isBooked && { isBooked }) },
        }
      : {
          do: 'free',
          days: [on],
          from: Math.max(said - SEATED, ...eaten),
          ...(isOver && { to: said + lasts }),
        };
  return [...rest, ...(isEaten ? [] : [dinner]), show];
}

/** "In bed by eight": dinner is over by then on each day, and nothing comes after it. */
export function toBed(orders: Order[], fact: Fact): Order[] {
  const at = fact.said - BEFORE;
  const rest = orders
    // "No late dinners" wants early ones, and no "little one" is an hour.
    .filter((order) => !isHeardAs(order, fact) && (order.days || !/^(?:drop|day)$/.test(order.do)))
    // "So can we eat early?" is as early as that.
    .filter((order) => order.do !== 'put' || order.when?.by === undefined || !!order.days)
    // "So dinner at six": no later than that, wherever it is.
    .map((order): Order => {
      const isHour =
        order.do === 'put' && isOfMeal(order, 'dinner') && order.when?.at !== undefined;
      return isHour ? { ...order, when: { ...order.when, limit: 'latest' } } : order;
    });
  const dined = rest.find((order) => isOfMeal(order, 'dinner'));
  const isSaid = at < EARLIEST || !!dined;
  // "Dinner at six from Sunday on" leaves Saturday as it is.
  const days = dined?.days ?? null;
  const dinner: Order = {
    do: 'put',
    days,
    what: [{ meal: 'dinner' }],
    when: { at, limit: 'latest' },
  };
  return [...rest, ...(isSaid ? [] : [dinner]), { do: 'day', days, ends: fact.said }];
}
