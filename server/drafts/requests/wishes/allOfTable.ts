import { isTreat } from '../../../planner/guide/treats';
import type { Restaurant } from '../../../planner/guide/places.types';
import {
  eitherOf,
  isOfMood,
  isWaterName,
  isTaste,
  partsOf,
  wholeOf,
} from '../../orders/apply/eating/tablesLike';
import { qualityOf, withoutAside } from '../../orders/making/eatOrder';
import { tablesOf, type Eat } from '../../orders/apply/eating/eatenLike';
import { hasFood } from '../../orders/apply/eating/eatAt';
import { foundOn, guidePlace } from '../../orders/apply/found';
import type { Order, Place, Read } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import { says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import type { Plan } from '../../plan';
import type { Understood } from '../message';
import { dishIn } from './dishIn';
import { isUnwanted } from './tableSaid';

/** How a table can be beside what they eat there. */
const moods = ['view', 'outdoors', 'indoors', 'water', 'quiet', 'local', 'cheap'];

function moodsSaid(tokens: Token[], text: string, language: Language): string[] {
  const own = withoutAside(tokens).filter(({ case: role }) => !role);
  const said = own.flatMap((one) => qualityOf(one) ?? (one.is === 'cheap' ? 'cheap' : []));
  // "Fish on the Bosphorus"
  const isWater = own.some(({ is, said: word }) => is === 'place' && isWaterName(word));
  const told = [
    ...(isWater ? ['water'] : []),
    ...(isAbout(text, 'outdoors', language) ? ['outdoors'] : []),
    ...(isAbout(text, 'hushed', language) ? ['quiet'] : []),
    ...(isAbout(text, 'costly', language) ? ['cheap'] : []),
  ];
  return [...said, ...told].filter((one) => moods.includes(one));
}

/** "Souvlaki, quick and cheap" is one lunch, and "outside on Saturday evening? A garden would be lovely" one dinner. */
function atOneMeal(orders: Order[]): Order[] {
  const [first, next, ...more] = orders;
  const [what] = next?.do === 'put' && !next.days && !next.when && !more.length ? next.what : [];
  const isWhere = typeof what === 'object' && 'kind' in what && places.includes(what.kind);
  if (first?.do === 'eat' && isTaste(first.like) && isWhere) return [first];
  const isOne =
    first?.do === 'eat' &&
    next?.do === 'eat' &&
    !more.length &&
    `${first.days} ${first.meal}` === `${next.days} ${next.meal}`;
  return isOne ? [{ ...next, ...first, like: wholeOf([first.like, next.like]) }] : orders;
}

/** "Cheaper on Friday", and then "with a terrace": that one is still to be cheap. */
function stillLike(order: Eat, last: Read | undefined, tokens: Token[]): string[] {
  const [old, ...more] = last && 'orders' in last ? last.orders : [];
  const isSame =
    old?.do === 'eat' &&
    !more.length &&
    `${old.days} ${old.meal}` === `${order.days} ${order.meal}`;
  if (!isSame || says(tokens, 'no', 'not', 'instead', 'other')) return [];
  const isFood = partsOf(order.like).some((one) => !isTaste(one));
  const isTurned = (one: string) =>
    one === 'other' || (order.like === 'good' && one === 'cheap') || order.like === one;
  return partsOf(old.like).filter((one) => !isTurned(one) && !(isFood && !isTaste(one)));
}

/** "Street food for dinner", where a food hall is called that: they eat there. */
function atHall(order: Eat, tokens: Token[], plan: Plan): Order | null {
  const [hall] = tokens.flatMap(({ is, value }) => {
    const found = is === 'place' ? guidePlace(value as Place) : null;
    return found?.type === 'sight' && hasFood(found.place) ? found.place : [];
  });
  const isMeant =
    hall && order.meal && isTaste(order.like) && !says(tokens, 'no', 'not', 'instead');
  const near = hall && { place: { key: `d:${hall.id}`, name: hall.name } };
  // "The Time Out Market is too loud", where they eat that evening
  if (near && foundOn(plan, near, order.days).length) return null;
  return isMeant ? { do: 'put', what: [{ meal: order.meal! }], days: order.days, near } : null;
}

/** "Risotto or something with fish": what will do as well. */
function orElse(like: string, tokens: Token[]): string | null {
  const at = tokens.findIndex(({ is, value }) => is === 'dish' && value === like);
  const rest = at < 0 ? [] : tokens.slice(at + 1);
  const next = rest.findIndex(({ is }) => is === 'dish' || /^(?:[.!,]|and)$/.test(is));
  return rest[next]?.is === 'dish' && says(rest.slice(0, next), 'or')
    ? (rest[next].value as string)
    : null;
}

/** "A kebab, but nowhere touristy", "street food, by the water if possible": one table that is all of it. */
export function withAllSaid(
  all: Order[],
  tokens: Token[],
  {
    text,
    language,
    last,
    base,
    found,
  }: Pick<Understood, 'text' | 'language' | 'last' | 'base' | 'found'>,
): Order[] {
  const orders = atOneMeal(all);
  const [order, ...more] = orders;
  const isOpen = order?.do === 'eat' && !order.near && !more.length;
  if (!isOpen || says(tokens, 'before', 'after', 'then')) return orders;
  const hall = atHall(order, tokens, base);
  if (hall) return [hall];
  const { like } = order;
  if (like === 'other') return orders;
  const either = orElse(like, tokens);
  if (either) return [{ ...order, like: eitherOf([like, either]) }];
  const dishes = tokens.filter(({ is }) => is === 'dish');
  // "That's still the Indian café. Something Scottish, please"
  const fresh = dishes.filter((one) => !tablesOf({ ...order, like: `${one.value}` }, base).length);
  const dish = dishIn(fresh.length ? fresh : dishes);
  // "Crab is out of our budget. Something cheaper": what they have is none of their wishes.
  const next = tokens[tokens.findIndex(({ value }) => value === dish) + 1]?.is ?? '';
  const isTold = /^(?:is|no|also|more|\?\?)$/.test(next);
  // "The burger place on Tuesday isn't for us"
  const isNoneOf = found.said.some(
    (part) => part.at(-1)?.is === 'no' && part.some(({ value }) => value === dish),
  );
  const isHad =
    !!dish && (isNoneOf || (isTold && tablesOf({ ...order, like: dish }, base).length > 0));
  const isFood = !!dish && isTaste(like) && !isHad && !isUnwanted(dish, tokens);
  const said = [...(isFood ? [dish] : []), ...partsOf(like), ...moodsSaid(tokens, text, language)];
  const old = stillLike({ ...order, like: wholeOf(said) }, last?.read, tokens);
  // "We don't want to sit outside, dinner indoors please"
  const isInside = said.includes('indoors');
  const whole = [...said, ...old].filter((one) => !isInside || one !== 'outdoors');
  return [{ ...order, like: wholeOf(whole) }];
}

/** What one has between two sights: "a beer by the canal", "tea with a view". */
const isHad = (kind: string) => isTreat(kind) || /^(?:bar|rooftop)$/.test(kind);

/** What a café or a bar is to be like, where a message is about one. */
export function likedIn(
  [order, ...more]: Order[],
  tokens: Token[],
  text: string,
  language: Language,
): ((place: Restaurant) => boolean) | undefined {
  const [what] = order?.do === 'put' && !more.length ? order.what : [];
  if (typeof what !== 'object' || !('kind' in what) || !isHad(what.kind)) return undefined;
  const all = moodsSaid(tokens, text, language).flatMap((one) => isOfMood(one) ?? []);
  return all.length ? (place) => all.every((isSo) => isSo(place)) : undefined;
}

/** "Tea with a view of the sea" is tea, and no viewpoint; "a rooftop bar for a drink" is on a roof. */
export function asHad(orders: Order[], tokens: Token[]): Order[] {
  const [order, ...more] = orders;
  const named = tokens.filter(({ is, case: role }) => is === 'kind' && !role);
  const kinds = named.map(({ value }) => value as string);
  const [what, ...others] = order?.do === 'put' && !order.instead ? order.what : [];
  if (order?.do !== 'put' || typeof what !== 'object' || !('kind' in what)) return orders;
  if (more.length || others.length || says(tokens, 'and', 'then', 'or', 'instead')) return orders;
  const isRoof = what.kind === 'bar' && named.some(({ said }) => /roof/.test(said));
  // "A garden to sit in with a coffee" is a garden.
  const had = isRoof ? 'rooftop' : isHad(what.kind) ? undefined : kinds.slice(0, 1).find(isHad);
  return had && (isRoof || places.includes(what.kind))
    ? [{ ...order, what: [{ kind: had }] }]
    : orders;
}
/** From where, or in which, people have a coffee. */
const places = ['viewpoint', 'river', 'harbour', 'beach', 'garden', 'park', 'lake', 'square'];

/** "We're meeting Tom at The George Inn for a pint" is no dinner. */
export const isOnlyDrink = (tokens: Token[]): boolean =>
  tokens.some(({ is, value }) => is === 'kind' && value === 'bar') &&
  !says(tokens, 'meal', 'tables', 'dish');
