import type { Days, Order } from '../order';
import { says } from '../token';
import { dayNamed } from './once';
import type { Told } from './whatsOf';
import type { Wish } from './wishesOf';

/** "Skip the aquarium, we'd like a free morning in Osaka", "and a rest before dinner": on the day from which something goes. */
export function dayOfGone(
  { deed }: Wish,
  days: Days,
  orders: Order[],
  { message, plan }: Told,
): Days {
  const gone = orders.flatMap((order) =>
    order.do === 'drop' ? { do: 'keep' as const, days: null, what: order.what } : [],
  );
  if (deed !== 'free' || days?.length === 1 || says(message, 'each', 'all')) return null;
  const on = gone.length === orders.length ? dayNamed(plan, gone) : null;
  return on?.length === 1 && (!days || days.includes(on[0]!)) ? on : null;
}
