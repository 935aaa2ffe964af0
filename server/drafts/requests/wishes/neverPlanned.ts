import { foundOn } from '../../orders/apply/found';
import type { Order, What } from '../../orders/order';
import type { Understood } from '../message';

type Put = Extract<Order, { do: 'put' }>;
type Told = Pick<Understood, 'base' | 'before' | 'trip'>;

/** What isn't in the plan, and never was. */
const isMissing = (what: What, { base, before, trip }: Told): boolean =>
  typeof what === 'object' &&
  !('meal' in what) &&
  [base, ...(before ? [before] : []), { days: trip }].every(
    (plan) => !foundOn(plan, what, null).length,
  );

const isPlace = (what: What) => typeof what === 'object' && 'place' in what;

/** Whether an order only names what is in the plan already, and says nothing else of it. */
const isSo = ({ what, days, when }: Put, { base }: Told): boolean =>
  !days && !when && what.every((one) => isPlace(one) && foundOn(base, one, null).length > 0);

/** "The Rodin Museum instead of the Orangerie", which isn't planned: nothing has to go for it. */
export const withoutMissing = (orders: Order[], told: Told): Order[] =>
  orders.flatMap((order) => {
    const isForTime = orders.some((one) => one.do === 'free' && !!one.activity);
    if (order.do === 'drop' && isForTime && order.what.every((what) => isMissing(what, told)))
      return [];
    if (order.do !== 'put' || !order.instead?.every((what) => isMissing(what, told))) return order;
    if (order.instead.every(isPlace) && isSo(order, told)) return order;
    const { instead: _missing, ...rest } = order;
    return rest;
  });

/** The names of what was to make room, and wasn't there. */
export const missingIn = (message: Understood): string[] =>
  ('orders' in message.found ? message.found.orders : []).flatMap((order) =>
    (order.do === 'put' ? (order.instead ?? []) : []).flatMap((what) =>
      typeof what === 'object' && 'place' in what && isMissing(what, message)
        ? what.place.name
        : [],
    ),
  );
