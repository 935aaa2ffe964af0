import type { Work } from '../../../plan';
import type { Order } from '../../order';
import { apply } from '../apply';

/** "Thursday calmer, Friday fuller": where the one has something for the other, that is all it takes. */
export function givenOver(orders: Order[], work: Work): Order[] {
  const easing = (like: 'calm' | 'full') =>
    orders.filter((order) => order.do === 'ease' && order.like === like);
  const [[calm, ...others], [full, ...more]] = [easing('calm'), easing('full')];
  const [to, ...rest] = full?.days ?? [];
  if (calm?.do !== 'ease' || calm.days?.length !== 1 || to === undefined) return orders;
  if (others.length || more.length || rest.length || calm.days[0] === to) return orders;
  const given: Order = { ...calm, to };
  return 'plan' in apply(given, { ...work, at: null })
    ? orders.flatMap((order) => (order === calm ? given : order === full ? [] : order))
    : orders;
}
