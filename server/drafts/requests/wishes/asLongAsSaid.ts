import { isTreat } from '../../../planner/guide/treats';
import type { Order, Place, Read, What } from '../../orders/order';
import { says, type Token } from '../../orders/token';

type Free = Extract<Order, { do: 'free' }>;

const treatIn = (tokens: Token[]): What | undefined =>
  tokens.flatMap(({ is, value }) =>
    is === 'kind' && isTreat(value as string) ? { kind: value as string } : [],
  )[0];

/** "An hour to sit down with a coffee after the museum": that is a café, and no hour without plans. */
const seatedAfter = ({ days, after }: Free, treat: What): Order => ({
  do: 'put',
  days,
  what: [treat],
  ...(after && { when: { beside: { side: 'after', what: after } } }),
});

/** "Longer" is half an hour where nobody says how much. */
const A_BIT = 30;
/** Of so much, a bit less is an hour. */
const [LONG, HOUR] = [150, 60];

/** "Two hours at the Orsay, and an hour more in Montmartre": so much more, also where only that was heard. */
function asMuchAsSaid(order: Order, { said }: Read): Order {
  if (order.do !== 'stay' || Math.abs(order.by ?? 0) !== A_BIT) return order;
  const keys = order.what.flatMap((one) =>
    typeof one === 'object' && 'place' in one ? one.place.key : [],
  );
  const own = said.filter((part) =>
    part.some(({ is, value }) => is === 'place' && keys.includes((value as Place).key)),
  );
  const [length, ...more] = own.flat().filter(({ is }) => is === 'length');
  // "Three hours at the Louvre are too much": nobody wants three hours less there.
  if (order.by! < 0 && says(own.flat(), 'busy') && length)
    return { ...order, by: lessThan(length.value as number) };
  return length && !more.length
    ? { ...order, by: Math.sign(order.by!) * (length.value as number) }
    : order;
}

const lessThan = (minutes: number): number => (minutes >= LONG ? -HOUR : -A_BIT);

/** "The palace doesn't need two hours", and not "no more than two hours" */
const isTooLong = (part: Token[]): boolean =>
  says(part, 'not') && !says(part, 'more', 'less', 'longer', 'instead', 'only', 'ask', '??');

/** "Two hours isn't enough for the museum" wants more than there is, and not two hours. */
function otherThanSaid(order: Order, isTooShort: boolean, part: Token[] = []): Order {
  if (order.do !== 'stay' || order.minutes === undefined) return order;
  const { days, what, minutes } = order;
  const by = isTooShort ? A_BIT : isTooLong(part) ? lessThan(minutes) : 0;
  return by ? { do: 'stay', days, what, by } : order;
}

/** "The climb is at eight, it takes three hours" */
const isTaking = ({ when, what }: Extract<Order, { do: 'put' }>, part: Token[]): boolean =>
  when?.at !== undefined &&
  typeof what[0] === 'object' &&
  'place' in what[0] &&
  part.every(({ is }) => /^(?:length|is|it|we|to|for|tell|see)$/.test(is));

/** "A coffee for an hour", "the park for two hours": as long as that, also where only the place was heard. */
export function asLongAsSaid(heard: Order[], found: Read, isTooShort: boolean): Order[] {
  const { said } = found;
  const parts = said.filter((part) => says(part, 'length'));
  const lengths = parts.flat().filter(({ is }) => is === 'length');
  const [part] = parts;
  const orders = heard
    .map((order) => asMuchAsSaid(order, found))
    // "An hour is too short, make it two"
    .map((order) => (lengths.length < 2 ? otherThanSaid(order, isTooShort, part) : order));
  if (!part || lengths.length > 1 || orders.some((order) => order.do === 'stay')) return orders;
  const minutes = lengths[0]!.value as number;
  // "A coffee after the museum, half an hour will do"
  const treat = treatIn(orders.length > 1 ? part : said.flat());
  return orders.flatMap((order): Order[] => {
    const isPause = order.do === 'free' && order.minutes === minutes && !!treat;
    const put = isPause ? seatedAfter(order, treat) : order;
    const isThere =
      put.do === 'put' &&
      put.what.length === 1 &&
      (JSON.stringify(put.what[0]) === JSON.stringify(treat) || isTaking(put, part)) &&
      put.when?.by === undefined;
    return isThere ? [put, { do: 'stay', days: put.days, what: put.what, minutes }] : [order];
  });
}
