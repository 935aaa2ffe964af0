import { noticedOn } from '../../../hours/noticed';
import type { Work } from '../../../plan';
import type { Order } from '../../order';
import { apply } from '../apply';

/** "Thursday calmer, Friday fuller", "something of it on another day": where one has room for that, it is all that it takes. */
export function givenOver(orders: Order[], work: Work): Order[] {
  const easing = (like: 'calm' | 'full') =>
    orders.filter((order) => order.do === 'ease' && order.like === like);
  const [[calm, ...others], [full, ...more]] = [easing('calm'), easing('full')];
  if (calm?.do !== 'ease' || calm.days?.length !== 1 || others.length || more.length) return orders;
  const [best] = (full?.days ?? [])
    .filter((to) => to !== calm.days![0])
    .flatMap((to) => {
      const given: Order = { ...calm, to: [to] };
      const done = apply(given, { ...work, at: null });
      return 'plan' in done ? { given, cost: noticedOn(work.plan.days, done.plan.days) } : [];
    })
    .sort((one, other) => one.cost - other.cost);
  return best
    ? orders.flatMap((order) => (order === calm ? best.given : order === full ? [] : order))
    : orders;
}
