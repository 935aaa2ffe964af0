import type { Order } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import type { Language } from '../../orders/wordsOf';

/** "Too much uphill on Saturday", "less walking", and "nothing too steep", which is no free day. */
function isOfClimbs(order: Order): boolean {
  if (order.do === 'ease') return order.like === 'calm' || order.like === 'walk';
  return (
    order.do === 'free' &&
    !(order.part || order.after || order.minutes) &&
    order.from === undefined &&
    order.to === undefined
  );
}

/** "Saturday is too much uphill for my mother": it is the hills that are to go, and not whatever is missed the least. */
export const onTheFlat = (orders: Order[], text: string, language: Language): Order[] =>
  isAbout(text, 'slopes', language)
    ? orders.map((order) => {
        if (!order.days || !isOfClimbs(order)) return order;
        // "Can something of it move to a quieter day?"
        const isGiven = order.do === 'ease' && order.to;
        return isGiven
          ? { ...order, isFlat: true }
          : { do: 'ease', like: 'walk', days: order.days, isFlat: true };
      })
    : orders;
