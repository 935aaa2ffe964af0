import { says } from './asides';
import type { Days, Order } from './order';
import type { Made } from './orderOf';

const asking = 'ease cheap less drop turn rather other want can put more'.split(' ');

/** "Tuesday is too full" may ask for a calmer day, or only tell why something else is asked for. */
const isComplaint = ({ order, tokens }: Made) =>
  (order.do === 'ease' || (order.do === 'eat' && !order.instead)) &&
  says(tokens, 'busy', 'dear') &&
  !says(tokens, ...asking);

const meet = (one: Days, other: Days) => !one || !other || one.some((day) => other.includes(day));

function isAnswer(order: Order, { order: { days } }: Made): boolean {
  if (order.do === 'put') return !!order.days && !!days && !meet(order.days, days);
  return (
    ['drop', 'free', 'day', 'ease', 'eat', 'swap'].includes(order.do) && meet(order.days, days)
  );
}

/** Which orders only tell why: "lose the palace, that's too much for a Sunday". */
export const areReasons = (made: Made[]): boolean[] =>
  made.map(
    (one) =>
      isComplaint(one) && made.some((other) => !isComplaint(other) && isAnswer(other.order, one)),
  );
