import { kilometres } from '../../../planner/guide/distance';
import { cityOf, restaurantsOf } from '../../../planner/guide/places';
import { guidePlace } from '../../orders/apply/found';
import type { Order, What } from '../../orders/order';
import type { Token } from '../../orders/token';

function isQuarter(what: What): boolean {
  const found = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  return found?.type === 'area' || (found?.type === 'sight' && found.place.kind === 'neighborhood');
}

/** So far, in kilometres, a table is still in the same quarter. */
const NEAR = 1.2;
function hasTables(what: What): boolean {
  const found = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  const place = found?.type === 'restaurant' ? undefined : found?.place;
  const city = place && cityOf(place.id);
  return !!city && restaurantsOf(city).some((table) => kilometres(table, place) < NEAR);
}

const isAboutTables = (order: Order) =>
  order.do === 'eat' ||
  ('what' in order && !!order.what?.some((one) => typeof one === 'object' && 'meal' in one));

/** "An evening in Trastevere", "Montmartre in the evening, with dinner up there": that is where they eat, too. */
export const withDinnerThere = (orders: Order[], said: Token[]): Order[] => {
  const isSaid = said.some(
    ({ is, value, case: role }) => is === 'meal' && value === 'dinner' && !role,
  );
  if (orders.some(isAboutTables)) return orders;
  return orders.flatMap((order) => {
    if (order.do !== 'put' || order.when?.part !== 'evening' || order.what.length > 1) return order;
    const [what] = order.what;
    const isThere = typeof what === 'object' && 'place' in what && (isSaid || isQuarter(what));
    if (!isThere || !hasTables(what)) return order;
    return [order, { do: 'put', what: [{ meal: 'dinner' }], days: order.days, near: what }];
  });
};
