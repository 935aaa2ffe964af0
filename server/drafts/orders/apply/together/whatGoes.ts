import { kilometres } from '../../../../planner/guide/distance';
import { needsClimbing } from '../../../../planner/guide/stairs';
import { entriesOf } from '../../../../trips/hours/dayEntries';
import { spotOf } from '../../../../trips/hours/stopEntries';
import { hours } from '../../../doing/freeHours';
import type { Plan } from '../../../plan';
import { sightOf } from '../../../sightOf';
import type { Order, What } from '../../order';
import { foundOn, type Found } from '../found';

type Put = Extract<Order, { do: 'put' }>;

const placeOf = ({ entry: { stop } }: Found): What => ({
  place: { key: stop?.stop_key ?? '', name: stop?.name ?? '' },
});

/** "Some fresh air instead of the museums on Wednesday": all of them go. */
function eachOfKind({ days, when }: Put, what: What, plan: Plan): What[] {
  if (typeof what !== 'object' || !('kind' in what) || what.count === 1 || what.nth || !days)
    return [what];
  const [begins, ends] = when?.part ? hours[when.part] : [0, Infinity];
  const isThen = ({ entry: { from } }: Found) => from === null || (from >= begins && from < ends);
  const all = foundOn(plan, what, days).filter(isThen);
  return all.length > 1 ? all.map(placeOf) : [what];
}

/** In kilometres. */
const SAME_HILL = 0.7;

/** What else of a day stands up the same hill. */
function besideOn({ days }: Plan, { entry: { stop }, at }: Found): What[] {
  const spot = stop && spotOf(stop);
  return entriesOf(days[at]!).flatMap((entry) => {
    const sight = entry.stop === stop ? null : sightOf(entry);
    const isThere = !!spot && !!sight && kilometres(spot, sight) < SAME_HILL;
    return isThere && needsClimbing(sight) ? placeOf({ entry, at }) : [];
  });
}

const isFlat = (what: What) => typeof what === 'object' && 'kind' in what && what.kind === 'flat';

/**
 * All that makes room for something else. Who wants "something flatter than the castle" doesn't climb to the lookout
 * beside it either.
 */
export const withAllThatGoes = (orders: Order[], plan: Plan): Order[] =>
  orders.map((order) => {
    if (order.do !== 'put' || !order.instead) return order;
    const instead = order.instead.flatMap((what) => eachOfKind(order, what, plan));
    const [old] = instead.flatMap((what) => foundOn(plan, what, order.days));
    const hill = old && order.what.some(isFlat) ? besideOn(plan, old) : [];
    return { ...order, instead: [...instead, ...hill] };
  });
