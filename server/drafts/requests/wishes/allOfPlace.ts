import { plainText } from '../../../planner/words/plainText';
import { entriesOf, isSame } from '../../../trips/hours/dayEntries';
import { isClosedOn } from '../../hours/whyNot';
import { foundOn, guidePlace } from '../../orders/apply/found';
import type { Order, Place, What } from '../../orders/order';
import type { Token } from '../../orders/token';
import type { Plan, Work } from '../../plan';

const wordsOf = (text: string) => plainText(text).split(/[^\p{L}]+/u);

/** A town or a quarter has so many letters, of which the first ones are the same in most languages: "Vatikan". */
const [LONG, STEM] = [5, 4];

/** The one word of a place's name that was said of it. */
function wordSaid(place: Place, tokens: Token[]): string | undefined {
  const own = tokens.find(({ is, value }) => is === 'place' && (value as Place).key === place.key);
  const [word, ...more] = wordsOf(own?.said ?? '').filter(({ length }) => length >= STEM);
  return word && !more.length
    ? wordsOf(place.name).find((one) => one.length >= LONG && word.startsWith(one.slice(0, STEM)))
    : undefined;
}

/** "The Vatican on Saturday" is all that they see there: the museums, and the church whose address that is. */
export const allOfPlace = (
  orders: Order[],
  tokens: Token[],
  plan: Plan,
  telling: Work['telling'],
): Order[] =>
  orders.flatMap((order): Order[] => {
    const [what, ...more] = order.do === 'put' && !order.when && !order.instead ? order.what : [];
    if (order.do !== 'put' || typeof what !== 'object' || !('place' in what) || more.length)
      return [order];
    const [word, [own]] = [wordSaid(what.place, tokens), foundOn(plan, what, null)];
    const [to, ...later] = order.days ?? [];
    const day = to === undefined || later.length ? undefined : plan.days[to];
    // Where the museums are closed that day, the church needn't be on it.
    const isMoved = !!own && !!day && to !== own.at && !isClosedOn(day, own.entry, telling);
    if (!word || !isMoved) return [order];
    const others = entriesOf(plan.days[own.at]!).flatMap((one): What[] => {
      const { stop_key: key = '', name = '' } = one.stop ?? {};
      const found = isSame(one, own.entry)
        ? null
        : guidePlace({ key: key ?? '', name: name ?? '' });
      const town = found?.type === 'sight' ? found.place.address.split(',').at(-1)! : '';
      return wordsOf(town).includes(word) ? [{ place: { key: key!, name: name! } }] : [];
    });
    return [what, ...others].map((one) => ({ ...order, what: [one] }));
  });
