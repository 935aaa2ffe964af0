import { says } from './asides';
import { orElse } from './kindsOf';
import type { Days, Order } from './order';
import type { Made } from './orderOf';
import type { NamedPlace } from './placeNames';
import type { Token } from './token';

const asking = 'ease cheap less drop turn rather other want can put more'.split(' ');

/** "Tuesday is too full" may ask for a calmer day, or only tell why something else is asked for. */
const isComplaint = ({ order, tokens }: Made) =>
  (order.do === 'ease' || order.do === 'drop' || (order.do === 'eat' && !order.instead)) &&
  says(tokens, 'busy', 'dear') &&
  !says(tokens, ...asking);

const meet = (one: Days, other: Days) => !one || !other || one.some((day) => other.includes(day));

function isAnswer(order: Order, { order: { days }, tokens }: Made): boolean {
  // "Rome is dear, so eat cheaper in Florence"
  if ('like' in order && order.like === 'cheap' && says(tokens, 'dear')) return true;
  if (order.do === 'put') return !!order.days && !!days && !meet(order.days, days);
  return (
    ['drop', 'free', 'day', 'ease', 'eat', 'swap'].includes(order.do) && meet(order.days, days)
  );
}

const kindsIn = (tokens: Token[]) =>
  tokens.flatMap(({ is, value }) =>
    is === 'place'
      ? (value as NamedPlace).kinds
      : is === 'kind'
        ? [value as string, orElse(value as string)]
        : [],
  );

/** "Enough museums! Skip the Prado", "too many churches, drop the cathedral": the one that is named is meant. */
const isNamedIn = ({ order, tokens }: Made, other: Made): boolean =>
  order.do === 'drop' &&
  other.order.do === 'drop' &&
  says(tokens, 'no', 'less', 'busy') &&
  // "Too many churches, drop one" asks for it.
  !says(tokens, 'drop') &&
  order.what.some(
    (what) =>
      typeof what === 'object' && 'kind' in what && kindsIn(other.tokens).includes(what.kind),
  );

/** "Too many museums, leave only the Prado": nothing but museums goes. */
export const withTheirKind = (made: Made[]): Made[] =>
  made.map((one) => {
    const { order } = one;
    if (order.do !== 'drop' || !order.but || order.what[0] !== 'all') return one;
    const kinds = made.flatMap((other) =>
      other !== one && other.order.do === 'drop' && isNamedIn(other, one) ? other.order.what : [],
    );
    const what = kinds.flatMap((kind) =>
      typeof kind === 'object' && 'kind' in kind ? { kind: kind.kind } : [],
    );
    return what.length ? { ...one, order: { ...order, what } } : one;
  });

/** Which orders only tell why: "lose the palace, that's too much for a Sunday". */
export const areReasons = (made: Made[]): boolean[] =>
  made.map(
    (one) =>
      made.some((other) => other !== one && isNamedIn(one, other)) ||
      (isComplaint(one) && made.some((other) => !isComplaint(other) && isAnswer(other.order, one))),
  );
