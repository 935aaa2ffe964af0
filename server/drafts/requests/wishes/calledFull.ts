import { foundOn } from '../../orders/apply/found';
import type { Order, Read } from '../../orders/order';
import { says } from '../../orders/token';
import type { Plan } from '../../plan';

/** "Friday calmer", "less walking on Monday", "nothing more on Thursday", "just the beach on Sunday" */
function calmedBy(order: Order): number[] {
  const isEased = order.do === 'ease' && (order.like === 'calm' || order.like === 'walk');
  const isKept = order.do === 'keep' && !order.what && !order.part;
  const isOnly = order.do === 'drop' && order.what.includes('all') && !order.part;
  return isEased || isKept || isOnly ? (order.days ?? []) : [];
}

/** "That's too much for one day, the museum on Sunday please": the day on which that is now. */
const leftBy =
  (plan: Plan) =>
  (order: Order): number[] =>
    order.do === 'put' && order.days
      ? order.what
          .flatMap((what) => foundOn(plan, what, null).map(({ at }) => at))
          .filter((at) => !order.days!.includes(at))
      : [];

/** "Drop the zoo, we'd rather have a slow afternoon": the day on which that is now. */
const dropOn =
  (plan: Plan) =>
  (order: Order): number[] =>
    order.do === 'drop'
      ? order.what.flatMap((what) => foundOn(plan, what, order.days).map(({ at }) => at))
      : [];

/** "Thursday is too much, can the Uffizi go to another day?": then nothing else comes to Thursday either. */
export function withCalledFull(plan: Plan, { said }: Read, orders: Order[]): Plan {
  const isLeft = (day: number) =>
    orders.some(({ do: deed, days }) => deed === 'put' && !!days?.[1] && !days.includes(day));
  const named = said
    .filter((part) => says(part, 'busy', 'pick', 'ease') && !says(part, 'not'))
    .flatMap((part) => {
      const days = part.flatMap(({ is, value }) => (is === 'days' ? (value as number[]) : []));
      if (says(part, 'busy')) return [days.length ? days : orders.flatMap(leftBy(plan))];
      if (says(part, 'ease')) return [days.length ? days : orders.flatMap(dropOn(plan))];
      // "Two museums on Thursday, can one go to another day?"
      return days.filter(isLeft).map((day) => [day]);
    });
  const full = [...named, ...orders.map(calmedBy)].flatMap((days) =>
    days.length < plan.days.length ? days : [],
  );
  return {
    ...plan,
    days: plan.days.map((day, at) =>
      full.includes(at)
        ? { ...day, content: { ...day.content, asked: { ...day.content.asked, isFull: true } } }
        : day,
    ),
  };
}
