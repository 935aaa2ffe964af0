import { standingOf } from '../../orders/apply/found';
import type { Meal, Order, Place, Read } from '../../orders/order';
import { isSight, says, type Token } from '../../orders/token';
import type { Heard, Understood } from '../message';
import { offerRead } from '../remarks/offer';

const choosing = ['figure', 'edge', 'other'];

type Choosing = Pick<Understood, 'found' | 'last' | 'plan'>;

/** "The second one" isn't the second of July where there are some to choose from. */
const isFigure = ({ is, by, said }: Token) => is === 'days' && by === 'figure' && !/\d/.test(said);
const tokensIn = ({ found, plan }: Choosing): Token[] =>
  found.said.flat().map((token) => {
    const [at = 0] = isFigure(token) ? (token.value as number[]) : [];
    const date = plan.days[at]?.record.date;
    return isFigure(token) && date
      ? { ...token, is: 'figure', value: Number(date.slice(-2)) }
      : token;
  });

/** "The second one, please", "the other one for dinner", when an answer has named some to choose from. */
export function isOneOfNamed(message: Choosing): boolean {
  const { last } = message;
  const tokens = tokensIn(message);
  return (
    !!last?.named && says(tokens, ...choosing) && !tokens.some(isSight) && !says(tokens, 'dish')
  );
}

/** Which of them that is; "the other one" is another than was spoken of last. */
function chosen(tokens: Token[], named: Place[], last: Place | undefined): Place | undefined {
  const { is, value } = tokens.find((one) => choosing.includes(one.is))!;
  if (is === 'figure') return named[(value as number) - 1];
  if (is === 'edge') return value === 'first' ? named[0] : named.at(-1);
  return named.find(({ key }) => key !== last?.key);
}

const placeIn = (order?: Order): Place | undefined => {
  const [what] = order?.do === 'put' ? order.what : [];
  return typeof what === 'object' && 'place' in what ? what.place : undefined;
};

const mealIn = (order: Order): Meal | undefined => {
  if (order.do === 'eat') return order.meal;
  const [what] = order.do === 'put' ? order.what : [];
  return typeof what === 'object' && 'meal' in what ? what.meal : undefined;
};

/** An order about a table or a sight as one about the place that was chosen. */
function about(place: Place, order: Order, old?: Order): Order {
  const what = [{ place }];
  if (order.do === 'put' && placeIn(order)) {
    // Which one it is says nothing of when.
    const { edge: _first, ...own } = order.when ?? {};
    // "Where could we have lunch?", and then "the second one, on Friday"
    const part = old?.do === 'put' && placeIn(old) ? old.when?.part : undefined;
    const when = Object.keys(own).length || !part ? own : { part };
    return { ...order, what, days: order.days ?? old?.days ?? null, when };
  }
  const meal = mealIn(order);
  if (!meal) return order;
  const part = meal === 'lunch' ? 'afternoon' : 'evening';
  return { do: 'put', what, days: order.days, when: { part } };
}

/** What is wanted of one that the last answer has named, also for the next message to go on from. */
export function withOneOfNamed(found: Read, { last, plan }: Heard): Read {
  if (!('orders' in found) || found.orders.length !== 1 || !isOneOfNamed({ found, last, plan }))
    return found;
  const [old] = last && 'orders' in last.read ? last.read.orders : [];
  const named = last!.named!;
  const now = named.find((one) => standingOf(plan, one)) ?? placeIn(old);
  const place = chosen(tokensIn({ found, last, plan }), named, now);
  const [said] = found.orders;
  const own = found.said.flat().some(isFigure) ? { ...said!, days: null } : said!;
  const order = place && about(place, own, old);
  return order ? { ...found, orders: [order], goesOn: offerRead(order).goesOn } : found;
}
