import type { Order } from '../../orders/order';
import { pieceWith } from '../replies/pieceWith';

/** "A puppet show" */
const article = /^(?:an?|the|eine?n?|une?|una) /i;

const isDense = (said: string) => /\p{Script=Han}|\p{Script=Katakana}/u.test(said);

/** "Thai cooking class", as the traveller has written it: so it stands in the plan. */
export const asTheyCallIt = (orders: Order[], text: string): Order[] =>
  orders.map((order) => {
    if (order.do !== 'free' || !order.activity) return order;
    const said = order.activity.replace(article, '');
    const name = (!isDense(said) && pieceWith(said.split(' '), text)) || said;
    return { ...order, activity: name[0]!.toUpperCase() + name.slice(1) };
  });
